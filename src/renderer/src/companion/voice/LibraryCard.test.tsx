// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { LibraryVoice } from '#shared/voice/voices';
import { testKez } from '../../link/testKez';
import { LibraryCard } from './LibraryCard';
import type { Samples } from './useSamples';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const voice = { voiceId: 'Greta12345678', name: 'Greta', hasPreview: false } as LibraryVoice;

const card = (onUse: () => void) => (
  <LibraryCard
    value={null}
    link={null}
    onUse={onUse}
    samples={{ trouble: { voiceId: '', text: '' } } as Samples}
    onKnown={() => {}}
    track={() => {}}
  />
);

test('a voice that is added slowly doesn’t undo newer changes', async () => {
  let add = () => {};
  testKez({
    voiceLibraryLookup: async () => ({ ok: true, voice }),
    voiceLibraryAdd: () =>
      new Promise((resolve) => {
        add = () => resolve({ ok: true, voice, already: false });
      }),
  });
  const [early, late] = [vi.fn(), vi.fn()];
  const { rerender, unmount } = render(card(early));
  const choose = async () => {
    fireEvent.change(screen.getByRole('textbox'), { target: { value: voice.voiceId } });
    fireEvent.click(screen.getByRole('button', { name: 'Look up' }));
    fireEvent.click(await screen.findByRole('button', { name: 'Use this voice' }));
  };
  await choose();
  rerender(card(late));
  await act(async () => add());
  expect([early.mock.calls.length, late.mock.calls.length]).toEqual([0, 1]);

  await choose();
  unmount();
  await act(async () => add());
  expect(late).toHaveBeenCalledTimes(1);
});
