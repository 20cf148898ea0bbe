// @vitest-environment happy-dom
import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import type { SkinResult } from '#shared/minecraft/skin';
import { testKez } from '../../../link/testKez';
import { loadCharacters } from '../../../stores/dataStore';
import { SkinPreparation } from './SkinPreparation';

vi.mock('../../../link/kez', () => import('../../../link/testKez'));

test('a pending skin is made once, and its result shows even if the companion changes', async () => {
  const mira = {
    id: 'mira',
    name: 'Mira',
    metadata: { skin_pending: true },
  } as unknown as Character;
  let finish: (result: SkinResult) => void = () => {};
  const kez = testKez({
    listCharacters: async () => [mira],
    getCharacter: async () => ({ ...mira, metadata: {} }),
    ensureSkin: () => new Promise<SkinResult>((resolve) => (finish = resolve)),
  });
  await loadCharacters();
  render(<SkinPreparation characterId="mira" />);
  expect(screen.getByText("Making Mira's Minecraft skin…")).toBeTruthy();
  await act(async () => kez.push('onCharsArrived', { characterId: 'mira' }));
  await act(async () => finish({ outcome: 'failed', skin: null }));
  expect(screen.getByText(/^Couldn't make Mira's Minecraft skin/)).toBeTruthy();
  expect(kez.ensureSkin).toHaveBeenCalledOnce();
});

test('a finished skin doesn’t hide that another companion’s is being made', async () => {
  const companions = ['Mira', 'Oru'].map(
    (name) => ({ id: name, name, metadata: { skin_pending: true } }) as unknown as Character,
  );
  const finish: ((result: SkinResult) => void)[] = [];
  testKez({
    listCharacters: async () => companions,
    getCharacter: async (id) => companions.find((each) => each.id === id) ?? null,
    ensureSkin: () => new Promise<SkinResult>((resolve) => finish.push(resolve)),
  });
  await loadCharacters();
  const { rerender } = render(<SkinPreparation characterId="Mira" />);
  rerender(<SkinPreparation characterId="Oru" />);
  await act(async () => finish[0]?.({ outcome: 'generated', skin: null }));
  expect(screen.getByText("Making Oru's Minecraft skin…")).toBeTruthy();
});
