// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { plainRoomState } from '#shared/rooms/state';
import { testManifest, testPack } from '#shared/rooms/testRoom';
import { testKez } from '../link/testKez';
import { openRoom } from './editorStore';
import { SetupCard } from './SetupCard';
import { hintFor } from './setup';

vi.mock('../link/kez', () => import('../link/testKez'));
vi.mock('./panels', () => ({ PANELS: new Proxy({}, { get: () => () => null }) }));

test('a double click on "Next" leads only one step on', async () => {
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

test('the hint for colours names walls only where they can be recoloured', () => {
  const { slots } = testPack();
  const ground = { ...slots.shell, group: 'room' };
  const outdoors = testManifest({ slots: { ...slots, shell: ground } });
  expect(hintFor('colours', testManifest())).toContain('walls');
  expect(hintFor('colours', outdoors)).not.toContain('walls');
});
