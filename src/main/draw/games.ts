import { randomUUID } from 'node:crypto';
import { CodedError } from '#shared/codedError';
import type { DrawGameState } from '#shared/draw/state';
import { normalizeUiLanguage } from '#shared/i18n/languages';
import { msg } from '#shared/i18n/message';
import { IpcChannel } from '#shared/ipc/contract';
import { getCharacter } from '../companions/characters';
import { companionLanguageFor } from '../companions/chatLanguage';
import { isPlaying, gameOf as playedBy } from '../companions/playing';
import { loadConfig, updateConfig } from '../config/store';
import { notAsked } from '../conversation/nextStep/sessionEnd';
import { joinActivity } from '../conversation/parts';
import { recordSession } from '../history/sessionRecord';
import { currentLlmCapability } from '../llm/capability';
import { accountSwitchingError, beginSessionStart, trackScopedWrite } from '../profile/barrier';
import { onProfileEnd } from '../service/endings';
import { errorName, loggerFor } from '../service/log';
import { capture } from '../telemetry/analytics';
import { pushTo } from '../windows/push';
import { DrawGame, type TurnOutcome } from './game';
import { drawContractBlock } from './prompt';

const log = loggerFor('kez/draw');

const GAME = 'Draw!';
const ROUNDS = 3;
const MIN_ROUNDS = 1;
const MAX_ROUNDS = 5;
const SNAPSHOT_TIMEOUT_MS = 2000;

const { draw, bot } = IpcChannel;

interface Session {
  game: DrawGame;
  /** Frees the companion for other things. Unset until the game has begun. */
  stopPlaying?: () => void;
  isIntroSeen: boolean;
  finish?: Promise<unknown>;
}

const sessions = new Map<string, Session>();

/** Who waits for a picture of the page, by request. */
const waiting = new Map<string, (url: string | null) => void>();

export const drawState = (characterId: string): DrawGameState | null =>
  sessions.get(characterId)?.game.state ?? null;

export const gameOf = (characterId: string): DrawGame | null =>
  sessions.get(characterId)?.game ?? null;

/** What a page answers that was asked for a picture. */
export const receiveSnapshot = (requestId: string, url: string): void =>
  waiting.get(requestId)?.(url);

function snapshotOf(characterId: string): Promise<string | null> {
  const requestId = randomUUID();
  return new Promise((resolve) => {
    const settle = (url: string | null) => {
      clearTimeout(timer);
      waiting.delete(requestId);
      resolve(url);
    };
    const timer = setTimeout(() => settle(null), SNAPSHOT_TIMEOUT_MS);
    waiting.set(requestId, settle);
    pushTo('main', draw.snapshotRequest, { characterId, requestId });
  });
}

function assertFree(characterId: string): void {
  if (!isPlaying(characterId) || playedBy(characterId) === GAME) return;
  throw new CodedError('DRAW_MC_SESSION_ACTIVE', msg('Minecraft session active'));
}

/** Nobody has left the game, or begun another one, while something took its time. */
function assertStill(characterId: string, before: Session | undefined): void {
  if (sessions.get(characterId) !== before) throw new CodedError('DRAW_ENDED', 'the game was left');
}

/** Opens the game, or goes on with the one that there is. */
export async function openDraw(characterId: string): Promise<DrawGameState> {
  const current = sessions.get(characterId);
  if (current) return current.game.state;
  const { game } = await place(characterId, ROUNDS);
  game.push();
  return game.state;
}

/** Begins a game of so many rounds, in place of the one before. */
export async function startDraw(characterId: string, rounds: number): Promise<DrawGameState> {
  assertFree(characterId);
  const before = sessions.get(characterId);
  const { vision } = await currentLlmCapability();
  assertStill(characterId, before);
  if (vision === 'no') {
    throw new CodedError(
      'DRAW_LLM_NO_VISION',
      'the selected model cannot see images, so Draw! is unavailable. Pick a vision-capable model in Playtime.',
    );
  }
  const wanted = Math.min(MAX_ROUNDS, Math.max(MIN_ROUNDS, Math.round(rounds) || MIN_ROUNDS));
  // The setup has told whether this is the first game.
  const isIntro = before && before.game.round === 0 ? before.game.start.isIntro : undefined;
  const session = await place(characterId, wanted, isIntro);
  const { game } = session;
  const { start } = game;
  session.stopPlaying = join(game);
  capture('draw_game_started', {
    character_id: characterId,
    rounds: start.rounds,
    intro: start.isIntro,
    first_drawer: start.isIntro ? 'ai' : 'player',
  });
  game.begin();
  return game.state;
}

/** Sets up another game. */
export async function newDrawGame(characterId: string): Promise<DrawGameState> {
  assertFree(characterId);
  const before = sessions.get(characterId)?.game.start;
  const { game } = await place(characterId, before && !before.isIntro ? before.rounds : ROUNDS);
  game.push();
  return game.state;
}

const ending = ({ game }: Session): TurnOutcome | 'completed' =>
  game.phase === 'gallery' ? 'completed' : 'abandoned';

/** Leaves the game. */
export async function endDraw(
  characterId: string,
  reason?: 'account_switch' | 'app_quit',
): Promise<void> {
  const session = sessions.get(characterId);
  if (!session) return;
  sessions.delete(characterId);
  const isOver = session.game.phase === 'gallery';
  await finish(session, isOver || !reason ? ending(session) : reason);
}

onProfileEnd('draw', async (reason) => {
  await Promise.all([...sessions.keys()].map((characterId) => endDraw(characterId, reason)));
});

async function place(characterId: string, rounds: number, knownIntro?: boolean): Promise<Session> {
  const guard = beginSessionStart();
  assertFree(characterId);
  const before = sessions.get(characterId);
  const [character, config] = await Promise.all([getCharacter(characterId), loadConfig()]);
  if (!guard.stillValid()) throw accountSwitchingError();
  assertStill(characterId, before);
  const isIntro = knownIntro ?? (config.draw_intro_done !== true && before?.isIntroSeen !== true);
  // Only its row in the chat is still to be written then.
  void endDraw(characterId);

  const name = config.preferred_name.trim();
  const start = {
    characterId,
    rounds: isIntro ? 1 : rounds,
    isIntro,
    playerName: name,
    nameForHer: name || 'the player',
    aiName: character?.name ?? 'Companion',
    language: character ? companionLanguageFor(character, config).language : null,
    uiLanguage: normalizeUiLanguage(config.ui_language),
  };
  const game: DrawGame = new DrawGame(start, {
    changed: (state) => pushTo('main', draw.state, state),
    drew: (stroke) => pushTo('main', draw.aiStroke, stroke),
    snapshot: () => snapshotOf(characterId),
    log: (message) =>
      pushTo('main', bot.logBatch, {
        entries: [{ timestamp: new Date().toISOString(), tag: '[draw]', message, level: 'info' }],
      }),
    turnEnded: (outcome) => {
      captureTurn(game, outcome);
      if (isIntro && !session.isIntroSeen) void markIntroSeen(session);
    },
    finished: () => void finish(session, 'completed'),
  });
  const session: Session = { game, isIntroSeen: false };
  sessions.set(characterId, session);
  return session;
}

/** Has the companion take part in a game that begins, until the answer is called. */
const join = (game: DrawGame): (() => void) =>
  joinActivity(game.characterId, {
    game: GAME,
    surroundings: async () => {
      const { nameForHer, rounds, isIntro } = game.start;
      return {
        line: drawContractBlock(nameForHer, rounds, isIntro),
        tools: [],
        news: () => '',
        isBesideChat: true,
      };
    },
    hears: (line, keep) => game.hearChat(line, keep),
  });

async function markIntroSeen(session: Session): Promise<void> {
  session.isIntroSeen = true;
  try {
    await trackScopedWrite(updateConfig((config) => ({ ...config, draw_intro_done: true })));
  } catch (error) {
    log.warn(`could not record the intro as done: ${errorName(error)}`);
  }
}

/** Writes down how a game went; only its first end counts. */
function finish(session: Session, reason: TurnOutcome | 'completed'): Promise<unknown> {
  session.finish ??= record(session, reason);
  return session.finish;
}

async function record(session: Session, reason: TurnOutcome | 'completed'): Promise<void> {
  const { game } = session;
  const { characterId, start, phase, gallery, scores, round } = game;
  if (reason !== 'completed' && (phase === 'pick' || phase === 'drawing')) {
    captureTurn(game, reason);
  }
  game.endWork();
  session.stopPlaying?.();
  if (round === 0) return;
  const durationMs = Date.now() - game.startedAt;
  const about = { character_id: characterId, rounds: start.rounds, intro: start.isIntro };
  capture('draw_game_ended', {
    ...about,
    duration_ms: durationMs,
    reason,
    turns_played: gallery.length,
    player_score: scores.player,
    ai_score: scores.ai,
    first_drawer: start.isIntro ? 'ai' : 'player',
    phase,
  });
  notAsked({ characterId, surface: 'draw', durationMs }, reason, 'not_covered');
  if (gallery.length === 0) return;
  await recordSession(characterId, { kind: 'play', game: GAME, durationMs });
}

function captureTurn(game: DrawGame, outcome: TurnOutcome): void {
  const { drawer, phase, start, round, gallery, chat, turnStartedAt, strokes } = game;
  if (!drawer) return;
  const isPicking = phase === 'pick';
  const guesses = chat.filter(
    ({ from, system, at }) => !system && from !== drawer && at >= turnStartedAt,
  );
  capture('draw_turn_ended', {
    character_id: game.characterId,
    round,
    rounds: start.rounds,
    turn_number: gallery.length + 1,
    drawer,
    phase: isPicking ? 'pick' : 'drawing',
    outcome,
    turn_ms: Math.max(0, Date.now() - turnStartedAt),
    strokes: isPicking ? 0 : strokes.length,
    guesser_lines: isPicking ? 0 : guesses.length,
    intro: start.isIntro,
  });
}
