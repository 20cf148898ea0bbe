import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { BotStatus } from '#shared/ipc/games/bots';
import { saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { appendMessage, readRecent } from '../history/transcript';
import { drainScopedWrites } from '../profile/barrier';
import { freshUserData } from '../profile/freshUserData';
import { setActiveScope } from '../profile/scope';
import { endStage } from '../service/endings';
import { pushTo } from '../windows/push';
import { botStatuses, broadcastStatus } from './playSessions';

vi.mock('../windows/push', { spy: true });
vi.mock('../history/transcript', { spy: true });

const characterId = '0f8fad5b-d9cb-469f-a165-70867728950e';
const account = '7c9e6679-7425-40de-944b-e07fc1f90ae7';

freshUserData();
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await saveCharacter(testCompanion({ id: characterId, name: 'Mira' }));
});
afterEach(() => {
  vi.useRealTimers();
  setActiveScope('local');
});

const body = (kind: BotStatus['kind'], more: Partial<BotStatus> = {}) =>
  broadcastStatus({ kind, characterId, game: 'minecraft', ...more });

async function recorded() {
  await drainScopedWrites();
  return (await readRecent(characterId, 10)).map(({ text }) => text);
}

test.each([
  [59_000, 'a few seconds'],
  [60_000, '1 minute'],
  [3_590_000, '60 minutes'],
  [3_600_000, '1 hour'],
])('a game of %d ms is written into the chat once, as %s', async (ms, duration) => {
  body('connecting');
  body('online');
  body('error', { transient: true });
  body('online');
  vi.setSystemTime(Date.now() + ms);
  body('error');
  body('idle');
  expect(await recorded()).toEqual([`You and Mira played Minecraft for ${duration}.`]);
  expect(botStatuses()).toEqual([]);
});

test('a body that never came online leaves no record', async () => {
  body('connecting');
  body('error');
  expect(await recorded()).toEqual([]);
  expect(botStatuses()).toHaveLength(1);
  body('idle');
});

test('what went wrong for one account shows in no other', async () => {
  body('error');
  await endStage('bots', 'account_switch', 1000);
  expect(botStatuses()).toEqual([]);
});

test('a game that ends as the account changes is told in no other profile', async () => {
  await saveCharacter(testCompanion({ id: characterId }), { scope: account });
  const push = vi.mocked(pushTo).mockClear();
  body('online');
  body('idle');
  setActiveScope(account);
  expect(await recorded()).toEqual([]);
  expect(push).not.toHaveBeenCalledWith('main', 'chat:message', expect.anything());
});

test('a game that is written down as the account changes shows in no other chat', async () => {
  const push = vi.mocked(pushTo).mockClear();
  vi.mocked(appendMessage).mockImplementationOnce(async () => setActiveScope(account));
  body('online');
  body('idle');
  await drainScopedWrites();
  expect(push).not.toHaveBeenCalledWith('main', 'chat:message', expect.anything());
});

test('a body that leaves after the account has changed writes into no other profile', async () => {
  body('online');
  await endStage('sessions', 'account_switch', 1000);
  setActiveScope(account);
  body('idle');
  expect(await recorded()).toEqual([]);
  setActiveScope('local');
  expect(await recorded()).toEqual(['You and Mira played Minecraft for a few seconds.']);
});
