import { randomUUID } from 'node:crypto';
import type { ChatMessage } from '#shared/chatMessage';
import type { ChessResult, ChessState, Colour } from '#shared/chess/state';
import { CodedError } from '#shared/codedError';
import { IpcChannel } from '#shared/ipc/contract';
import { getCharacter } from '../companions/characters';
import { isPlaying } from '../companions/playing';
import { loadConfig } from '../config/store';
import { trackSkippedCheck } from '../conversation/nextStep/sessionEnd';
import { joinActivity } from '../conversation/parts';
import { recordSession } from '../history/sessionRecord';
import { accountSwitchingError, beginSessionStart, trackScopedWrite } from '../profile/barrier';
import { type EndReason, onProfileEnd } from '../service/endings';
import { errorName, loggerFor } from '../service/log';
import { capture, captureSurfaceErrorClass } from '../telemetry/analytics';
import { pushTo } from '../windows/push';
import { openEngine } from './engine/engine';
import { ModelDownloadError, modelReady } from './engine/model';
import { Match } from './match';
import { getOrCreateChessProfile, readEloOffset, recordChessOutcome } from './profile';
import { chessContractBlock } from './prompt';

const log = loggerFor('kez/chess');

const GAME = 'Chess';

/** A resignation after fewer moves says nothing about the user's strength. */
const MIN_MOVES = 3;

/** The latest game of each companion, even if it is over. */
const matches = new Map<string, Match>();
const starting = new Map<string, Promise<Match>>();
const { chess } = IpcChannel;

const pushState = (state: ChessState) => pushTo('main', chess.state, state);

export const chessState = (characterId: string): ChessState | null =>
  matches.get(characterId)?.state ?? null;

export function matchOf(characterId: string): Match {
  const match = matches.get(characterId);
  if (!match) throw new CodedError('CHESS_NOT_ACTIVE', 'no chess game');
  return match;
}

/** Starts a game, or returns the one in progress. */
export async function startChess(
  characterId: string,
  side: Colour | 'random' = 'w',
): Promise<ChessState> {
  const current = matches.get(characterId);
  if (current && !current.isOver) {
    void warmUp(current);
    return current.state;
  }
  // Two quick clicks must not start two games.
  const start = starting.get(characterId) ?? createMatch(characterId, side);
  starting.set(characterId, start);
  try {
    return (await start).state;
  } finally {
    starting.delete(characterId);
  }
}

export function rematch(characterId: string): Promise<ChessState> {
  const last = matches.get(characterId);
  if (!last?.isOver) throw new CodedError('CHESS_NOT_ACTIVE', 'no finished game to rematch');
  return startChess(characterId, last.start.playerColor === 'w' ? 'b' : 'w');
}

/** Ends the companion's game and removes it. */
export function endChess(characterId: string, because?: EndReason): void {
  matches.get(characterId)?.abandon(because);
  matches.delete(characterId);
}

onProfileEnd('chess', (reason) => {
  for (const characterId of [...matches.keys()]) endChess(characterId, reason);
});

async function createMatch(characterId: string, side: Colour | 'random'): Promise<Match> {
  const guard = beginSessionStart();
  const assertFree = () => {
    if (!isPlaying(characterId)) return;
    throw new CodedError(
      'CHESS_MC_SESSION_ACTIVE',
      'disconnect the Minecraft session to play chess',
    );
  };
  assertFree();
  const [character, config, profile] = await Promise.all([
    getCharacter(characterId),
    loadConfig(),
    getOrCreateChessProfile(characterId),
  ]);
  if (!character) throw new Error('Character not found');
  const offset = await readEloOffset(characterId, profile);
  // Check again: creating the chess profile may have taken long.
  if (!guard.stillValid()) throw accountSwitchingError();
  assertFree();

  const randomColour = Math.random() < 0.5 ? 'w' : 'b';
  const match: Match = new Match(
    {
      characterId,
      player: config.preferred_name.trim() || 'the player',
      playerColor: side === 'random' ? randomColour : side,
      profile,
      offset,
    },
    {
      changed: pushState,
      ended(result, lastWords, because) {
        void recordResult(match, result, because).then(lastWords).finally(stopPlaying);
      },
    },
  );
  const { player, playerColor } = match.start;
  const stopPlaying = joinActivity(characterId, {
    game: GAME,
    isOver: () => match.isOver,
    surroundings: async () => ({
      line: chessContractBlock(player, playerColor, profile.styleNote),
      tools: [],
      news: () => '',
      isBesideChat: true,
      events: match.events,
    }),
    answerLine: (line, storeLine) => match.answer(line, storeLine),
  });
  matches.set(characterId, match);
  capture('chess_game_started', {
    ...analyticsOf(match),
    player_color: playerColor,
    profile_source: profile.source,
    engine_ready: await modelReady(),
  });
  pushState(match.state);
  void warmUp(match);
  return match;
}

const warming = new WeakSet<Match>();
/** Why the engine of a game didn't start. */
const warmUpFailures = new WeakMap<Match, 'download_failed' | 'engine_failed'>();

/** Starts the engine, then the game. If that fails, the next `startChess` tries again. */
async function warmUp(match: Match): Promise<void> {
  const { characterId } = match.start;
  if (match.state.status !== 'preparing' || warming.has(match)) return;
  warming.add(match);
  warmUpFailures.delete(match);
  const progress = (pct: number) => pushTo('main', chess.download, { characterId, pct });
  try {
    if (!(await modelReady())) progress(0);
    await openEngine(progress);
    match.begin();
  } catch (error) {
    const isDownload = error instanceof ModelDownloadError;
    log.warn(`engine warm-up failed: ${errorName(error)}`);
    match.log.line(`engine warm-up failed: ${(error as Error).message}`);
    const kind = isDownload ? `model_download_${error.kind}` : 'engine_load_failed';
    captureSurfaceErrorClass('chess', kind, characterId);
    const why = isDownload ? 'download_failed' : 'engine_failed';
    warmUpFailures.set(match, why);
    if (!match.isOver) pushTo('main', chess.download, { characterId, pct: -1, error: why });
  } finally {
    warming.delete(match);
  }
}

const analyticsOf = ({ elo, start }: Match) => ({
  character_id: start.characterId,
  ai_elo: elo,
  ai_elo_base: start.profile.elo,
  elo_offset: start.offset,
});

/** Returns how far a game got, for analytics. */
function stageOf(match: Match): string {
  if (!match.hasBegun) return warmUpFailures.get(match) ?? 'downloading';
  return match.game.movesOf(match.start.playerColor) === 0 ? 'waiting_first_move' : 'midgame';
}

/** Records the result in analytics, the difficulty and the chat. */
async function recordResult(match: Match, result: ChessResult, because?: EndReason): Promise<void> {
  const { start, game, opponent } = match;
  const { characterId, playerColor, profile } = start;
  const { winner, reason } = result;
  const durationMs = Date.now() - game.startedAt;
  const moves = game.movesOf(playerColor);
  const outcome = winner ? (winner === playerColor ? 'player' : 'ai') : 'draw';
  capture('chess_game_ended', {
    ...analyticsOf(match),
    duration_ms: durationMs,
    plies: game.history.length,
    reason: because ?? reason,
    outcome,
    stage: stageOf(match),
    spoke: opponent.counts.hasSpoken,
    player_moves: moves,
    nudges: opponent.counts.nudges,
  });
  trackSkippedCheck(
    { characterId, surface: 'chess', durationMs },
    because ?? reason,
    'not_covered',
  );
  const isCounted = reason !== 'abandoned' && !(reason === 'resign' && moves < MIN_MOVES);
  if (isCounted) {
    const next = await trackScopedWrite(recordChessOutcome(characterId, profile, outcome));
    if (next !== null) match.log.line(`difficulty: next offset ${next}`);
  }
  if (reason === 'abandoned' && game.history.length === 0 && !opponent.counts.hasSpoken) return;
  const event: ChatMessage['event'] = {
    kind: 'play',
    game: GAME,
    durationMs,
    chess: {
      moves: game.history.map(({ san, uci }) => ({ san, uci })),
      playerColor,
      result,
      aiElo: match.elo,
    },
  };
  await recordSession(characterId, event, { id: randomUUID() });
}
