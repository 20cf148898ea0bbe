import { CharacterChessEngine } from 'tbx-1';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { ChessState } from '#shared/chess/state';
import { saveCharacter } from '../companions/characters';
import { isPlaying } from '../companions/playing';
import { testCompanion } from '../companions/testCompanion';
import { loadConfig, updateConfig } from '../config/store';
import { sendChatMessage } from '../conversation/chatTurn';
import { endTurn } from '../conversation/turns';
import { readRecent } from '../history/transcript';
import { setAiBackendKind } from '../llm/backendKind';
import { scriptedCloud } from '../llm/scriptedCloud';
import { endStage } from '../service/endings';
import { pushTo } from '../windows/push';
import { chessState, endChess, matchOf, rematch, startChess } from './matches';

vi.mock('../windows/push');
const engine = vi.hoisted(() => ({ isReady: Promise.resolve() }));
// In this thread, since only the built program has others.
vi.mock('./engine/engine', async () => {
  const testEngine = await CharacterChessEngine.create({ random: () => 0.5 });
  return {
    openEngine: () => engine.isReady,
    candidatesFor: (fen: string, elo: number) => testEngine.candidateSet(fen, { elo }),
  };
});

const scripted = scriptedCloud();
let her: string;

beforeEach(async () => {
  await setAiBackendKind('cloud-proxy');
  await updateConfig((config) => ({ ...config, preferred_name: 'Sam' }));
  const metadata = { chess: { elo: 900, styleNote: 'Loves her knights.', source: 'auto' } };
  her = (await saveCharacter(testCompanion({ metadata }))).id;
});
afterEach(async () => {
  await endStage('sessions', 'account_switch', 5000);
});

const says = (text: string, ...tools: [name: string, input?: Record<string, unknown>][]) =>
  scripted.cloud.reply(text, { tools: tools.map(([name, input = {}]) => ({ name, input })) });
const state = () => chessState(her) as ChessState;
const shown = () => vi.waitFor(() => expect(state().pendingAiMove).not.toBeNull());
const rows = async () => (await readRecent(her, 9)).map(({ text }) => text);
const asked = () => JSON.stringify(scripted.cloud.requests.at(-1)?.body);
const sendText = (text: string) =>
  sendChatMessage({ characterId: her, id: crypto.randomUUID(), text }, () => {});

/** Sam moves, and she answers with this move. */
async function exchange(herMove: string, samsMove: string, words = ''): Promise<void> {
  says(words, ['play', { move: samsMove }]);
  expect(matchOf(her).play(herMove)).toEqual({ ok: true });
  await shown();
  matchOf(her).opponent.acknowledge(state().pendingAiMove?.uci ?? '');
}

test('the companion answers a move with her own move and a comment', async () => {
  await Promise.all([startChess(her), startChess(her, 'b')]);
  expect(state()).toMatchObject({ status: 'active', playerColor: 'w', aiElo: 900 });
  expect(matchOf(her).play('e2e5')).toMatchObject({ ok: false, error: 'illegal move' });

  says('so it begins\nto e5 i go', ['play', { move: 'Ke7' }]);
  says('', ['play', { move: 'e5' }]);
  matchOf(her).play('e2e4');
  expect(matchOf(her).play('d2d4')).toMatchObject({ ok: false, error: 'not your turn' });
  await shown();
  expect(asked()).toMatch(/Ke7.{0,4} is not a legal move for you here/);
  expect(asked()).toMatch(/# CHESS GAME.*Loves her knights/);
  expect(await rows()).toEqual(['so it begins']);
  expect(state().history).toHaveLength(1);
  matchOf(her).opponent.acknowledge('e7e6');
  expect(state().pendingAiMove).not.toBeNull();
  matchOf(her).opponent.acknowledge('e7e5');
  expect(state()).toMatchObject({ turn: 'w', aiThinking: false, pendingAiMove: null });
  expect(state().history.map(({ san }) => san)).toEqual(['e4', 'e5']);
});

test('a line to the companion is answered at the board, with the game in the prompt', async () => {
  await startChess(her);
  await exchange('e2e4', 'e5');
  says('you and your knights');
  const { replies, routed } = await sendText('careful now');
  expect([replies.map(({ text }) => text), routed]).toEqual([['you and your knights'], true]);
  expect(asked()).toMatch(/Move 1: they played e4, pawn to e4.*careful now.*it is Sam's move/);
  expect(asked()).toContain('Sam just said: \\"careful now\\"');
});

test('a typed line during a call is answered in the chat', async () => {
  await startChess(her);
  says('no mic, no problem');
  const line = { characterId: her, id: crypto.randomUUID(), text: 'hi', voicePeers: [] };
  await sendChatMessage({ ...line, typed: true }, () => {});
  expect((await readRecent(her, 2)).map(({ typed }) => typed)).toEqual([true, true]);
});

test('a written line is answered although a call begins or ends', async () => {
  await startChess(her);
  let answer = () => {};
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  scripted.cloud.reply('not yet', { until });
  const sent = sendText('are you winning?');
  await vi.waitFor(() => expect(asked()).toContain('are you winning?'));
  endTurn(her);
  answer();
  expect((await sent).replies.map(({ text }) => text)).toEqual(['not yet']);
});

test('the companion answers while her chess engine is still loading', async () => {
  let arrive = () => {};
  engine.isReady = new Promise((resolve) => {
    arrive = resolve;
  });
  onTestFinished(() => {
    engine.isReady = Promise.resolve();
  });
  await startChess(her);
  says('almost there');
  expect((await sendText('is it coming?')).replies).toHaveLength(1);
  expect(asked()).toContain('the board is still being set up');
  arrive();
  await vi.waitFor(() => expect(state().status).toBe('active'));
});

test('an answer that names squares is requested again in words, but only once', async () => {
  await startChess(her);
  says('from e2 to e4');
  says('the one in front of your king');
  const { replies } = await sendText('which pawn first?');
  expect(replies.map(({ text }) => text)).toEqual(['the one in front of your king']);
  expect(asked()).toContain('Sam still waits for your answer');
  says('from e2 to e4');
  says('e4 is fine');
  const second = await sendText('is e4 a good first move?');
  expect(second.replies.map(({ text }) => text)).toEqual(['e4 is fine']);
});

test('a line just before the end of a game still gets an answer', async () => {
  await startChess(her);
  await exchange('e2e4', 'e5');
  scripted.cloud.reply('too late', { delayMs: 60_000 });
  const cutOff = sendText('good game');
  await vi.waitFor(() => expect(asked()).toContain('good game'));
  says('it was');
  matchOf(her).resign();
  expect((await cutOff).replies.map(({ text }) => text)).toEqual(['it was']);

  await startChess(her);
  scripted.cloud.reply('too late', { delayMs: 60_000 });
  const left = sendText('dinner is ready');
  await vi.waitFor(() => expect(asked()).toContain('dinner is ready'));
  says('enjoy');
  endChess(her);
  expect((await left).replies.map(({ text }) => text)).toEqual(['enjoy']);
});

test('a rematch can begin while the companion comments on the last game', async () => {
  await startChess(her);
  await exchange('e2e4', 'e5');
  scripted.cloud.reply('that was short', { delayMs: 500 });
  matchOf(her).resign();
  await vi.waitFor(() => expect(asked()).toContain('You just WON (Sam resigned)'));
  expect(isPlaying(her)).toBe(false);
  expect(asked()).toContain('# CHESS GAME');
  expect(await rematch(her)).toMatchObject({ playerColor: 'b', history: [] });
});

test('the prompt lists the pieces on the board and the captured ones', async () => {
  await startChess(her);
  await exchange('e2e4', 'd5');
  says('hey, my pawn', ['play', { move: 'Qxd5' }]);
  matchOf(her).play('e4d5');
  await shown();
  expect(asked()).toMatch(/Yours: king e8, queen d8, .*Theirs: .*pawns d5 a2/);
  expect(asked()).toContain('You have taken nothing; they have taken a pawn.');
});

test('if the model names no move, the companion still plays one and says her line', async () => {
  await startChess(her);
  says('hm');
  matchOf(her).play('e2e4');
  await shown();
  expect(await rows()).toEqual(['hm']);
  matchOf(her).opponent.acknowledge(state().pendingAiMove?.uci ?? '');
  expect(state().history).toHaveLength(2);
});

test('a finished game is stored with its result, and adapts the companion’s strength', async () => {
  await startChess(her, 'b');
  says('', ['play', { move: 'e4' }]);
  await shown();
  matchOf(her).opponent.acknowledge('e2e4');
  await exchange('g7g5', 'd4');
  await exchange('a7a6', 'Nc3');
  says('told you', ['play', { move: 'Qh5' }]);
  says('that was quick');
  matchOf(her).play('f7f6');
  await shown();
  matchOf(her).opponent.acknowledge('d1h5');
  expect(state()).toMatchObject({
    status: 'ended',
    result: { winner: 'w', reason: 'checkmate' },
  });
  await vi.waitFor(async () =>
    expect(await rows()).toEqual([
      'told you',
      'You and Mira played Chess for a few seconds.',
      'that was quick',
    ]),
  );
  const end = (await readRecent(her, 2))[0]?.event;
  expect(end).toMatchObject({ chess: { playerColor: 'b', aiElo: 900 } });
  expect(end?.kind === 'play' && end.chess?.moves.map(({ san }) => san).join(' ')).toBe(
    'e4 g5 d4 a6 Nc3 f6 Qh5#',
  );
  expect((await loadConfig()).chess_elo_offsets).toEqual({ [her]: -100 });

  // She has left the board, and knows who won.
  says('i did');
  expect(await sendText('who won?')).not.toHaveProperty('routed');
  expect(asked()).toContain('You won by checkmate, after 4 moves.');
  expect(await rematch(her)).toMatchObject({ playerColor: 'w', aiElo: 800 });
});

test('an offered draw is answered on the companion’s turn', async () => {
  await startChess(her);
  matchOf(her).offerDraw();
  says('not yet', ['play', { move: 'e5' }]);
  matchOf(her).play('e2e4');
  await shown();
  expect(asked()).toContain('Sam has OFFERED YOU A DRAW');
  matchOf(her).opponent.acknowledge('e7e5');
  expect(state()).toMatchObject({ status: 'active', drawOffer: null });
});

test('a draw is agreed even if the companion’s move arrives before her answer', async () => {
  await startChess(her);
  says('', ['play', { move: 'e5' }]);
  matchOf(her).play('e2e4');
  await shown();
  let answer = () => {};
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  scripted.cloud.reply('peace', { until, tools: [{ name: 'propose_draw', input: {} }] });
  matchOf(her).offerDraw();
  await vi.waitFor(() => expect(asked()).toContain('OFFERED YOU A DRAW'));
  matchOf(her).opponent.acknowledge('e7e5');
  answer();
  await vi.waitFor(() => expect(state().result?.reason).toBe('draw-agreed'));
});

test('a draw or a resignation in the chat counts', async () => {
  await startChess(her);
  await exchange('e2e4', 'e5');
  says('call it even then', ['propose_draw']);
  says('');
  await sendText('draw?');
  expect(state().drawOffer).toBe('ai');
  says('fine, you win', ['forfeit']);
  says('');
  await sendText('never. give up!');
  expect(state().result).toEqual({ winner: 'w', reason: 'forfeit' });
});

test('a reminder to move is dropped if the user has just moved', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  onTestFinished(() => void vi.useRealTimers());
  await startChess(her);
  let answer = () => {};
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  scripted.cloud.reply('your move', { until });
  await vi.advanceTimersByTimeAsync(21_000);
  vi.useRealTimers();
  await vi.waitFor(() => expect(asked()).toContain('let them know it is their move'));
  says('there we go', ['play', { move: 'e5' }]);
  matchOf(her).play('e2e4');
  answer();
  await shown();
  expect(await rows()).toEqual(['there we go']);
});

test('the companion comments when she accepts a draw or resigns', async () => {
  await startChess(her);
  await exchange('e2e4', 'e5');
  matchOf(her).offerDraw();
  says('fine, peace', ['propose_draw']);
  says('good one');
  await sendText('well?');
  expect(state().result).toEqual({ winner: null, reason: 'draw-agreed' });
  await vi.waitFor(async () => expect(await rows()).toContain('good one'));

  await rematch(her);
  says('you win this', ['forfeit']);
  says('again?');
  await vi.waitFor(() => expect(state().result).toEqual({ winner: 'b', reason: 'forfeit' }));
  await vi.waitFor(async () => expect(await rows()).toContain('again?'));
  expect(await rows()).toContain('you win this');
});

test('a game interrupted by a change of accounts is recorded as unfinished', async () => {
  await startChess(her);
  await exchange('e2e4', 'e5');
  await endStage('sessions', 'account_switch', 5000);
  expect(chessState(her)).toBeNull();
  await vi.waitFor(async () =>
    expect(await rows()).toEqual(['You and Mira left a chess game unfinished.']),
  );
  await startChess(her);
  endChess(her);
  expect(await rows()).toHaveLength(1);
  expect(pushTo).toHaveBeenCalled();
});
