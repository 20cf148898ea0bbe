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
import { trackSkippedCheck } from '../conversation/nextStep/sessionEnd';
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
  /** Ends the companion's part in the game. Unset until the game begins. */
  stopPlaying?: () => void;
  isIntroSeen: boolean;
  finish?: Promise<unknown>;
}

const sessions = new Map<string, Session>();

/** Functions that receive the requested pictures, by request id. */
const snapshotRequests = new Map<string, (url: string | null) => void>();

export const drawState = (characterId: string): DrawGameState | null =>
  sessions.get(characterId)?.game.state ?? null;

export const gameOf = (characterId: string): DrawGame | null =>
  sessions.get(characterId)?.game ?? null;

/** Receives a requested picture from the page. */
export const receiveSnapshot = (requestId: string, url: string): void =>
  snapshotRequests.get(requestId)?.(url);

function snapshotOf(characterId: string): Promise<string | null> {
  const requestId = randomUUID();
  return new Promise((resolve) => {
    const settle = (url: string | null) => {
      clearTimeout(timer);
      snapshotRequests.delete(requestId);
      resolve(url);
    };
    const timer = setTimeout(() => settle(null), SNAPSHOT_TIMEOUT_MS);
    snapshotRequests.set(requestId, settle);
    pushTo('main', draw.snapshotRequest, { characterId, requestId });
  });
}

function assertFree(characterId: string): void {
  if (!isPlaying(characterId) || playedBy(characterId) === GAME) return;
  throw new CodedError('DRAW_MC_SESSION_ACTIVE', msg('Minecraft session active'));
}

/** Throws if the game was left or replaced since `known` was read. */
function assertUnchanged(characterId: string, known: Session | undefined): void {
  if (sessions.get(characterId) !== known) throw new CodedError('DRAW_ENDED', 'the game was left');
}

/** Opens a new game, or returns the current one. */
export async function openDraw(characterId: string): Promise<DrawGameState> {
  const current = sessions.get(characterId);
  if (current) return current.game.state;
  const { game } = await createSession(characterId, ROUNDS);
  game.push();
  return game.state;
}

/** Starts a game with this many rounds. It replaces the current one. */
export async function startDraw(characterId: string, rounds: number): Promise<DrawGameState> {
  assertFree(characterId);
  const previous = sessions.get(characterId);
  const { vision } = await currentLlmCapability();
  assertUnchanged(characterId, previous);
  if (vision === 'no') {
    throw new CodedError(
      'DRAW_LLM_NO_VISION',
      'the selected model cannot see images, so Draw! is unavailable. Pick a vision-capable model in Playtime.',
    );
  }
  const allowedRounds = Math.min(
    MAX_ROUNDS,
    Math.max(MIN_ROUNDS, Math.round(rounds) || MIN_ROUNDS),
  );
  // Keep what the setup screen said about the first game.
  const isIntro = previous && previous.game.round === 0 ? previous.game.start.isIntro : undefined;
  const session = await createSession(characterId, allowedRounds, isIntro);
  const { game } = session;
  const { start } = game;
  session.stopPlaying = joinGame(game);
  capture('draw_game_started', {
    character_id: characterId,
    rounds: start.rounds,
    intro: start.isIntro,
    first_drawer: start.isIntro ? 'ai' : 'player',
  });
  game.begin();
  return game.state;
}

export async function newDrawGame(characterId: string): Promise<DrawGameState> {
  assertFree(characterId);
  const previous = sessions.get(characterId)?.game.start;
  const { game } = await createSession(
    characterId,
    previous && !previous.isIntro ? previous.rounds : ROUNDS,
  );
  game.push();
  return game.state;
}

const outcomeOf = ({ game }: Session): TurnOutcome | 'completed' =>
  game.phase === 'gallery' ? 'completed' : 'abandoned';

export async function endDraw(
  characterId: string,
  reason?: 'account_switch' | 'app_quit',
): Promise<void> {
  const session = sessions.get(characterId);
  if (!session) return;
  sessions.delete(characterId);
  const isOver = session.game.phase === 'gallery';
  await finish(session, isOver || !reason ? outcomeOf(session) : reason);
}

onProfileEnd('draw', async (reason) => {
  await Promise.all([...sessions.keys()].map((characterId) => endDraw(characterId, reason)));
});

async function createSession(
  characterId: string,
  rounds: number,
  knownIntro?: boolean,
): Promise<Session> {
  const guard = beginSessionStart();
  assertFree(characterId);
  const previous = sessions.get(characterId);
  const [character, config] = await Promise.all([getCharacter(characterId), loadConfig()]);
  if (!guard.stillValid()) throw accountSwitchingError();
  assertUnchanged(characterId, previous);
  const isIntro = knownIntro ?? (config.draw_intro_done !== true && previous?.isIntroSeen !== true);
  // Don't wait: only the old game's chat row is still to be written.
  void endDraw(characterId);

  const name = config.preferred_name.trim();
  const start = {
    characterId,
    rounds: isIntro ? 1 : rounds,
    isIntro,
    playerName: name,
    nameForCompanion: name || 'the player',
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

/** Makes the companion join the game. Returns a function that ends her part. */
const joinGame = (game: DrawGame): (() => void) =>
  joinActivity(game.characterId, {
    game: GAME,
    surroundings: async () => {
      const { nameForCompanion, rounds, isIntro } = game.start;
      return {
        line: drawContractBlock(nameForCompanion, rounds, isIntro),
        tools: [],
        news: () => '',
        isBesideChat: true,
      };
    },
    answerLine: (line, storeLine) => game.handleChatLine(line, storeLine),
  });

async function markIntroSeen(session: Session): Promise<void> {
  session.isIntroSeen = true;
  try {
    await trackScopedWrite(updateConfig((config) => ({ ...config, draw_intro_done: true })));
  } catch (error) {
    log.warn(`could not record the intro as done: ${errorName(error)}`);
  }
}

/** Records how the game went. Later calls have no effect. */
function finish(session: Session, reason: TurnOutcome | 'completed'): Promise<unknown> {
  session.finish ??= recordGame(session, reason);
  return session.finish;
}

async function recordGame(session: Session, reason: TurnOutcome | 'completed'): Promise<void> {
  const { game } = session;
  const { characterId, start, phase, gallery, scores, round } = game;
  if (reason !== 'completed' && (phase === 'pick' || phase === 'drawing')) {
    captureTurn(game, reason);
  }
  game.cancelTurnWork();
  session.stopPlaying?.();
  if (round === 0) return;
  const durationMs = Date.now() - game.startedAt;
  const properties = { character_id: characterId, rounds: start.rounds, intro: start.isIntro };
  capture('draw_game_ended', {
    ...properties,
    duration_ms: durationMs,
    reason,
    turns_played: gallery.length,
    player_score: scores.player,
    ai_score: scores.ai,
    first_drawer: start.isIntro ? 'ai' : 'player',
    phase,
  });
  trackSkippedCheck({ characterId, surface: 'draw', durationMs }, reason, 'not_covered');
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
