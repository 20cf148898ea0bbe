// @vitest-environment happy-dom
import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useUiStore } from '../stores/uiStore';
import { App } from './App';

vi.mock('../link/kez', () => import('../link/testKez'));
vi.mock('./screens', () => ({
  ALONE: {},
  WITHOUT_RAIL: {},
  SCREENS: {
    loading: () => 'Loading',
    chat({ characterId }: { characterId: string }) {
      if (characterId === 'ada') throw new Error('Her chat has a hole.');
      return `Chat with ${characterId}`;
    },
  },
}));

test('if one companion’s screen fails, the others still open', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  render(<App />);
  const open = (characterId: string) =>
    act(async () => useUiStore.getState().navigate({ kind: 'chat', characterId }));
  await open('ada');
  await screen.findByRole('button', { name: 'Try again' });
  await open('ben');
  expect(screen.getByRole('main').textContent).toBe('Chat with ben');
});
