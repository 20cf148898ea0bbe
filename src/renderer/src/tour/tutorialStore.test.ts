import { beforeEach, expect, test, vi } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { testKez } from '../link/testKez';
import { useDataStore } from '../stores/dataStore';
import { useUiStore } from '../stores/uiStore';
import {
  advanceTutorial,
  resumeTutorial,
  startTutorial,
  unpauseTutorial,
  useTutorialStore,
} from './tutorialStore';

vi.mock('../link/kez', () => import('../link/testKez'));
const kez = testKez({ getCharacter: async () => null, saveConfig: async () => {} });

const { getState: get } = useTutorialStore;
const place = () => useUiStore.getState().view.kind;
const go = (step: Parameters<typeof advanceTutorial>[0]) => {
  const hasNext = advanceTutorial(step);
  return [hasNext, get().tutorial?.step, place()];
};

beforeEach(() => {
  kez.push('onScopeChanged', { scope: 'b', reason: 'switch' });
  useDataStore.setState({ characters: [{ id: DEFAULT_CHARACTER_UUIDS.juk }] as never });
});

test('nobody is led away from whom they have just met', () => {
  useUiStore.getState().navigate({ kind: 'chat', characterId: 'mira' });
  startTutorial('mira');
  expect(go('meet')).toEqual([true, 'sayhi', 'chat']);
  expect(go('sayhi')).toEqual([true, 'texting', 'chat']);
  expect(get().isWaiting).toBe(false);
  expect(go('texting')).toEqual([true, 'games', 'chat']);
  expect(get().isWaiting).toBe(true);

  useUiStore.getState().navigate({ kind: 'home' });
  unpauseTutorial();
  expect(place()).toBe('chat');
  expect(go('games')).toEqual([true, 'tiles', 'chat']);
  expect(useUiStore.getState().modal).toEqual({ kind: 'games-picker', characterId: 'mira' });
  expect(go('tiles')).toEqual([true, 'backseat', 'chat']);
  expect(useUiStore.getState().modal).toBeNull();
  expect(go('backseat')).toEqual([true, 'terminal', 'home']);
  expect(go('terminal')).toEqual([true, 'settings', 'settings']);
  expect(go('settings')).toEqual([true, 'juk', 'home']);
  // A second click comes too late.
  expect(go('settings')).toEqual([true, 'juk', 'home']);
  expect(go('juk')).toEqual([true, 'bye', 'home']);
  expect(go('bye')).toEqual([false, 'bye', 'home']);
});

test('a tour goes on where it was, or at home once its companion is gone', async () => {
  const resume = (step: string) =>
    resumeTutorial({ tutorial_state: { step, characterId: 'mira' } } as never);
  expect(await resume('texting')).toEqual({ kind: 'home' });
  expect(await resume('games')).toEqual({ kind: 'home' });
  kez.getCharacter.mockResolvedValue({ id: 'mira' } as never);
  expect(await resume('texting')).toEqual({ kind: 'chat', characterId: 'mira' });
  expect(await resume('tiles')).toEqual({ kind: 'chat', characterId: 'mira' });
  expect(get().tutorial?.step).toBe('games');
  expect(await resume('settings')).toEqual({ kind: 'settings' });
  expect(await resume('of another version')).toEqual({
    kind: 'unique-reveal',
    characterId: 'mira',
  });
});
