import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { BotStatus } from '#shared/ipc/games/bots';
import { saveCharacter } from '../../companions/characters';
import { isPlaying } from '../../companions/playing';
import { testCompanion } from '../../companions/testCompanion';
import { updateConfig } from '../../config/store';
import { readRecent } from '../../history/transcript';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { pushTo } from '../../windows/push';
import { registerGameModule } from '../modules';
import { type BotScript, testGame } from '../testGame';
import { stop, summon } from './summon';
import { sendKezChat } from './talk';

vi.mock('../../windows/push', { spy: true });
vi.stubEnv('KEZ_BOT', join(import.meta.dirname, '../../../../dev/scriptedBot.mjs'));

scriptedCloud();
const mira = testCompanion({ name: 'Mira' });
beforeEach(async () => {
  vi.mocked(pushTo).mockClear();
  vi.stubEnv('KEZ_BOT', join(import.meta.dirname, '../../../../dev/scriptedBot.mjs'));
  await updateConfig((config) => ({
    ...config,
    preferred_name: 'Sam',
    ai_backend_kind: 'cloud-proxy',
  }));
  await saveCharacter(mira);
});
afterEach(() => stop());

const play = (script?: BotScript) => registerGameModule(testGame(script));

const told = () =>
  vi
    .mocked(pushTo)
    .mock.calls.flatMap(([, channel, status]) =>
      channel === 'bot:status' ? [status as unknown as BotStatus] : [],
    );
const kinds = () => told().map(({ kind, stage, endReason }) => stage ?? endReason ?? kind);

test('a companion joins a game, answers there, and leaves', async () => {
  play();
  await summon(mira.id, 'stardew');
  expect(kinds()).toEqual(['starting', 'joining', 'online']);
  expect(sendKezChat(mira.id, { from: 'Sam', text: 'hello', voice: false })).toBe(true);
  await vi.waitFor(async () =>
    expect((await readRecent(mira.id, 1)).map(({ text }) => text)).toEqual(['you said: hello']),
  );
  await stop(mira.id);
  expect(kinds().at(-1)).toBe('user_stop');
  expect(isPlaying(mira.id)).toBe(false);
});
