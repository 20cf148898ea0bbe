// @vitest-environment happy-dom

import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import type { GameSnapshot } from '#shared/ipc/games/bots';
import { testKez } from '../../link/testKez';
import { useDataStore } from '../../stores/dataStore';
import { useUiStore } from '../../stores/uiStore';
import { StatusStrip } from './StatusStrip';

vi.mock('../../link/kez', () => import('../../link/testKez'));

/**
 * The activity differs from the action name on purpose: for Minecraft, the shown text must come
 * from the action "fish", not from "fish cod 3".
 */
const snapshot = (characterId: string, actionName: string): GameSnapshot => ({
  characterId,
  game: 'minecraft',
  ts: 1,
  activity: `${actionName} cod 3`,
  actionName,
});

test('shows what the others in the game do, and stops watching them when it closes', async () => {
  const kez = testKez({
    gameDashboardSetWatching: async () => {},
    gameDashboardGet: async (id) => (id === 'oru' ? snapshot(id, 'fish') : null),
    getCharacter: async () => null,
  });
  // Empties the record of calls as it reads it, so each check sees only the calls since the
  // previous one.
  const looks = () => kez.gameDashboardSetWatching.mock.calls.splice(0);
  useDataStore.setState({
    characters: [
      { id: 'mira', name: 'Mira' } as Character,
      { id: 'oru', name: 'Oru' } as Character,
    ],
    loading: false,
  });
  // Lee has no character record, so she appears as "Companion". The ids arrive unsorted, while the
  // strip lists lee before oru.
  for (const characterId of ['oru', 'mira', 'lee']) {
    kez.push('onStatus', { kind: 'online', characterId, game: 'minecraft' });
  }
  kez.push('onStatus', { kind: 'online', characterId: 'tom', game: 'stardew' });

  const strip = <StatusStrip characterId="mira" game="minecraft" activity="" />;
  // The asynchronous `act` lets the requested snapshot of Oru arrive before the text is checked.
  // Lee's request yields `null`, hence her "...".
  const shown = await act(async () => render(strip));
  const told = () => shown.container.textContent;
  expect(told()).toBe('MiraIdlingCompanion...OruFishing…');
  expect(looks()).toEqual([
    ['lee', true],
    ['oru', true],
  ]);
  act(() => kez.push('onGameDashboardSnapshot', snapshot('lee', 'get')));
  act(() =>
    kez.push('onStatus', { kind: 'online', characterId: 'oru', game: 'minecraft', paused: true }),
  );
  expect(told()).toBe('MiraIdlingCompanionGathering…OruPaused');

  // The same companion is shown in two places.
  const second = await act(async () => render(strip));
  // The first strip still watches both ids, so neither opening nor closing the second one sends a
  // call.
  second.unmount();
  expect(looks()).toEqual([]);
  fireEvent.click(screen.getByRole('button', { name: "Open Oru's chat" }));
  expect(useUiStore.getState().view).toEqual({ kind: 'chat', characterId: 'oru' });
  await act(async () =>
    kez.push('onStatus', { kind: 'idle', characterId: 'lee', game: 'minecraft' }),
  );
  expect(told()).toBe('MiraIdlingOruPaused');
  shown.unmount();
  // Oru can occur twice here: when lee left, the list of ids changed, which stopped and restarted
  // the watching of oru before the final unmount. The check therefore allows duplicates.
  expect(
    looks()
      .filter(([, isWatched]) => !isWatched)
      .map(([id]) => id),
  ).toEqual(expect.arrayContaining(['lee', 'oru']));
});
