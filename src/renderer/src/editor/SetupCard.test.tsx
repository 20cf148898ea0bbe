// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { plainRoomState } from '#shared/rooms/state';
import { testManifest } from '#shared/rooms/testRoom';
import { testKez } from '../link/testKez';
import { openRoom } from './editorStore';
import { SetupCard } from './SetupCard';

vi.mock('../link/kez', () => import('../link/testKez'));
vi.mock('./panels', () => ({ PANELS: new Proxy({}, { get: () => () => null }) }));

test('a double click leads one step on, not past the next', async () => {
  const manifest = testManifest();
  const pack = { id: 'cozy', manifest, rev: 1, source: 'bundled' } as const;
  const state = plainRoomState(manifest);
  testKez({
    kezlinkPacks: async () => [pack],
    kezlinkRoomGet: async (characterId) => ({ characterId, state, pack, saved: true }),
    kezlinkRoomSet: async (characterId, state) => ({ characterId, state, pack, saved: true }),
  });
  await openRoom('juk', () => {});
  render(<SetupCard />);
  fireEvent.click(screen.getByRole('button', { name: 'Next' }), { detail: 1 });
  const second = screen.getByRole('heading').textContent;
  expect(second).not.toBe('Pick a room');
  // The focus moves to the heading of the new step.
  expect(document.activeElement).toBe(screen.getByRole('heading'));
  for (const name of ['Skip', 'Back']) {
    fireEvent.click(screen.getByRole('button', { name }), { detail: 2 });
    expect(screen.getByRole('heading').textContent).toBe(second);
  }
});
