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

beforeEach(() => kez.push('onScopeChanged', { scope: 'b', reason: 'switch' }));

const knows = (...companions: { id: string; last_chatted?: string }[]) =>
  useDataStore.setState({ characters: companions as never });
const juk = { id: DEFAULT_CHARACTER_UUIDS.juk };

test('after the first meeting, the tour goes on only once the user accepts it', () => {
  knows(juk, { id: 'mira', last_chatted: '2026-01-01' });
  useUiStore.getState().navigate({ kind: 'chat', characterId: 'mira' });
  startTutorial('mira');
  expect(go('meet')).toEqual([true, 'sayhi', 'chat']);
  expect(go('sayhi')).toEqual([true, 'texting', 'chat']);
  expect(get().isWaiting).toBe(false);
  expect(go('texting')).toEqual([true, 'terminal', 'chat']);
  expect(get().isWaiting).toBe(true);

  useUiStore.getState().navigate({ kind: 'home' });
  unpauseTutorial();
  expect(place()).toBe('home');
  expect(go('terminal')).toEqual([true, 'settings', 'settings']);
  expect(go('settings')).toEqual([true, 'juk', 'home']);
  // A second click on the same step does nothing.
  expect(go('settings')).toEqual([true, 'juk', 'home']);
  expect(go('juk')).toEqual([true, 'games', 'chat']);
  expect(go('games')).toEqual([true, 'tiles', 'chat']);
  expect(useUiStore.getState().modal).toEqual({ kind: 'games-picker', characterId: 'mira' });
  expect(go('tiles')).toEqual([true, 'backseat', 'chat']);
  expect(useUiStore.getState().modal).toBeNull();
  expect(go('backseat')).toEqual([true, 'bye', 'home']);
  expect(go('bye')).toEqual([false, 'bye', 'home']);
});

test('steps in a chat wait until the user has talked there', () => {
  knows(juk, { id: 'mira' });
  useUiStore.getState().navigate({ kind: 'home' });
  startTutorial('mira');
  for (const step of ['meet', 'sayhi', 'texting'] as const) advanceTutorial(step);
  unpauseTutorial();
  for (const step of ['terminal', 'settings'] as const) advanceTutorial(step);
  expect(go('juk')).toEqual([true, 'games', 'home']);
  expect(get().isWaiting).toBe(true);
});

test('without a companion of their own, new users are shown only home and the settings', () => {
  knows(juk);
  startTutorial(null);
  expect(get()).toEqual({ tutorial: { step: 'terminal', characterId: null }, isWaiting: true });
  unpauseTutorial();
  for (const step of ['terminal', 'settings'] as const) advanceTutorial(step);
  expect(go('juk')).toEqual([true, 'bye', 'home']);
});

test('the next start resumes a first meeting on its screen, and otherwise opens home', async () => {
  const resume = (step: string) =>
    resumeTutorial({ tutorial_state: { step, characterId: 'mira' } } as never);
  expect(await resume('texting')).toEqual({ kind: 'home' });
  expect(get().tutorial?.step).toBe('terminal');
  kez.getCharacter.mockResolvedValue({ id: 'mira' } as never);
  expect(await resume('texting')).toEqual({ kind: 'chat', characterId: 'mira' });
  expect(get().isWaiting).toBe(false);
  expect(await resume('tiles')).toEqual({ kind: 'home' });
  expect(get()).toEqual({ tutorial: { step: 'games', characterId: 'mira' }, isWaiting: true });
  expect(await resume('of another version')).toEqual({
    kind: 'unique-reveal',
    characterId: 'mira',
  });
});
