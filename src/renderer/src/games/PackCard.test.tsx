// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { GamePackState } from '#shared/ipc/games/bots';
import { testKez } from '../link/testKez';
import { PackCard } from './PackCard';

vi.mock('../link/kez', () => import('../link/testKez'));

test('offers a game’s download, shows its progress, and disappears when it is done', async () => {
  let settle = (_: GamePackState) => {};
  const kez = testKez({
    gamePackState: async () => ({ kind: 'missing' }),
    gamePackEnsure: () => new Promise((resolve) => (settle = resolve)),
  });
  const push = (state: GamePackState) =>
    act(async () => kez.push('onGamePackProgress', { game: 'minecraft', state }));
  const { container } = render(<PackCard game="minecraft" />);
  fireEvent.click(await screen.findByRole('button', { name: 'Download (50 MB)' }));
  screen.getByText('1 of 50 MB');
  const MB = 1024 * 1024;
  await push({ kind: 'downloading', received: 31 * MB, total: 62 * MB });
  screen.getByText('31 of 62 MB');
  screen.getByRole('progressbar', { name: 'Minecraft support download, 50 percent' });

  const failure = { kind: 'error', error: 'GAME_PACK_DOWNLOAD_FAILED', message: '' } as const;
  await push(failure);
  await act(async () => settle(failure));
  fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
  screen.getByText('1 of 50 MB');
  await push({ kind: 'ready', root: '' });
  await act(async () => settle({ kind: 'ready', root: '' }));
  expect(container.textContent).toBe('');
});
