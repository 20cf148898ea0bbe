/*
 * Checks the wording of activities in two steps: `actionVerb` picks the phrase, and
 * `companionActivityText` turns an activity into the dashboard's label.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { useLangStore } from '../../i18n/lang';
import { companionActivityText } from './company';
import { actionVerb } from './doing';

vi.mock('../../link/kez', () => import('../../link/testKez'));

// The count is skipped because no text for "get" mentions it, and " Oak_Log " is trimmed,
// lowercased and freed of its underscore. A blank item falls back to the general text, and an
// unknown tool to "adventuring…".
test.each([
  [{ name: 'get', args: { count: 3, item: ' Oak_Log ' } }, 'gathering oak log…'],
  [{ name: 'get', args: { item: ' ' } }, 'gathering…'],
  [{ name: 'fight', args: { target: 'zombie' } }, 'fighting zombie…'],
  [{ name: 'sing' }, 'adventuring…'],
  [{ name: null }, null],
  [undefined, null],
])('shows what the companion does in Minecraft: %j', (action, words) => {
  expect(actionVerb(action, { game: 'minecraft', activity: 'idle' })).toBe(words);
});

test('names no English items in another language', async () => {
  await useLangStore.getState().setLang('es');
  // The language store is shared by the tests in this file, so English must return even if the
  // check fails.
  onTestFinished(() => useLangStore.getState().setLang('en'));
  const action = { name: 'get', args: { item: 'oak_log' } };
  expect(actionVerb(action, { game: 'minecraft' })).toBe('recolectando…');
});

test('a companion in Minecraft is shown as following only if she does nothing else', () => {
  const following = { game: 'minecraft', activity: 'following' } as const;
  expect(actionVerb({ name: null }, following)).toBe('following you…');
  expect(actionVerb({ name: 'fish' }, following)).toBe('fishing…');
});

// Idling counts only as a whole word at the start, so "idleness" is shown as an activity.
test.each([
  ['Watering the pumpkins...', 'Watering the pumpkins…'],
  ['Idling by the pond', null],
  [' ', null],
  ['idleness is a virtue', 'idleness is a virtue'],
])('shows the activity in other games as the bot words it: "%s"', (activity, words) => {
  expect(actionVerb(undefined, { game: 'stardew', activity })).toBe(words);
});

// `null` means that no report has come yet, whereas an empty activity means idling. Only the first
// letter is changed, so "Ann" keeps its capital.
test.each([
  [{ activity: 'fishing', paused: true }, 'Paused'],
  [{ activity: null, paused: false }, '...'],
  [{ activity: '', paused: false }, 'Idling'],
  [{ activity: 'fishing by Ann', paused: false }, 'Fishing by Ann'],
])('a dashboard shows what each companion does: %j', (peer, words) => {
  expect(companionActivityText(peer, 'Paused')).toBe(words);
});
