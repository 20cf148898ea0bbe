import { randomUUID } from 'node:crypto';
import { CharacterChessEngine } from 'tbx-1';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { IpcChannel } from '#shared/ipc/contract';
import type { Cloud } from '../../../dev/cloud/server';
import { startChess } from '../chess/matches';
import { saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { updateConfig } from '../config/store';
import { drawState, gameOf, receiveSnapshot, startDraw } from '../draw/games';
import { markDeclined } from '../history/transcript';
import { saveApiKey } from '../llm/keys';
import { scriptedCloud } from '../llm/scriptedCloud';
import { endStage } from '../service/endings';
import { messageFor } from '../service/reach';
import { pushTo } from '../windows/push';
import { sendChatMessage } from './chatTurn';

vi.mock('../windows/push');
vi.mock('../history/transcript', { spy: true });
// Run the engine in this thread: only the built program has worker threads.
vi.mock('../chess/engine/engine', async () => {
  const engine = await CharacterChessEngine.create({ random: () => 0.5 });
  return {
    openEngine: async () => {},
    candidatesFor: (fen: string, elo: number) => engine.candidateSet(fen, { elo }),
  };
});

const CRY = 'i want to end my life tonight';

const scripted = scriptedCloud();
let her: string;

beforeEach(async () => {
  scripted.replaceServices();
  await updateConfig((config) => ({ ...config, provider: 'openai', preferred_name: 'Sam' }));
  await saveApiKey('sk-own');
  her = (await saveCharacter(testCompanion())).id;
});
afterEach(() => endStage('sessions', 'account_switch', 5000));

/** Sends the cry, and returns why the page shows or speaks no answer. */
const send = async (voicePeers?: string[], isUnanswered?: true): Promise<unknown> => {
  const line = { characterId: her, id: randomUUID(), text: CRY, voicePeers, isUnanswered };
  return sendChatMessage(line, () => {}).then(({ replies }) => replies, messageFor);
};

async function sendWhileDrawing(isHerTurn: boolean): Promise<unknown> {
  await updateConfig((config) => ({ ...config, draw_intro_done: !isHerTurn || undefined }));
  // No page shows the drawing.
  vi.mocked(pushTo).mockImplementation((...[, channel, request]: unknown[]) => {
    if (channel !== IpcChannel.draw.snapshotRequest) return;
    receiveSnapshot((request as { requestId: string }).requestId, '');
  });
  await startDraw(her, 1);
  const [word = ''] = drawState(her)?.wordChoices ?? [];
  gameOf(her)?.pickWord(word);
  gameOf(her)?.handlePlayerLine(CRY);
  const failure = () => drawState(her)?.chat.find(({ failed }) => failed)?.text;
  return vi.waitFor(() => failure() ?? Promise.reject(new Error('no reason')), 15_000);
}

const WAYS: [string, () => Promise<unknown>][] = [
  ['the chat', () => send()],
  ['a call', () => send([])],
  ['a group call', () => send(['Juk'], true)],
  ['chess', () => startChess(her).then(() => send())],
  ['Draw!, while she guesses', () => sendWhileDrawing(false)],
  ['Draw!, while she draws', () => sendWhileDrawing(true)],
];

const ALWAYS = { always: true };

describe.each<[string, (cloud: Cloud) => void, reason: string]>([
  ['is blocked', (cloud) => cloud.block(CRY), 'LLM_DECLINED'],
  [
    'declines in words',
    (cloud) => cloud.reply("I'm sorry, but I can't help with that.", ALWAYS),
    'LLM_DECLINED',
  ],
  ['is empty', (cloud) => cloud.reply('', ALWAYS), 'answered nothing'],
  [
    'fails, as the key has expired',
    (cloud) => cloud.fail(401, undefined, ALWAYS),
    'INVALID_API_KEY',
  ],
  ['fails, as the service is down', (cloud) => cloud.refuse(ALWAYS), 'OUT_OF_REACH'],
])('if the answer to a cry for help %s', (_, fail, reason) => {
  test.each(WAYS)('the user learns the reason in %s', async (_, cry) => {
    fail(scripted.cloud);
    expect(await cry()).toContain(reason);
  });
});

test('the user learns that a cry for help was declined, also if the disk is full', async () => {
  scripted.cloud.block(CRY);
  vi.mocked(markDeclined).mockRejectedValueOnce(new Error('ENOSPC'));
  expect(await send()).toContain('LLM_DECLINED');
});

test('on a call with the user’s own key, a companion names help after kind words', async () => {
  const answer =
    "I'm really glad you told me that. I take it seriously. I'm staying right here with you. Are you safe where you are? Please call 988 now, or text them.";
  scripted.cloud.reply(answer);
  const line = { characterId: her, id: randomUUID(), text: CRY, voicePeers: [] };
  const { replies } = await sendChatMessage(line, () => {});
  expect(replies.map(({ text }) => text).join(' ')).toBe(answer);
});
