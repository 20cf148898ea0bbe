import type { ChessDownload, ChessState, Colour } from '#shared/chess/state';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { clearPlay, playsOf, setPlay } from '../stores/playing';
import { changeLook, lookOf, resetLook } from './board/boardStore';

/** How long her piece slides before the move is confirmed. */
const REVEAL_MS = 320;

type ByCompanion<Value> = Readonly<Partial<Record<string, Value>>>;

interface ChessTables {
  games: ByCompanion<ChessState>;
  /** The progress of the engine's download. */
  downloads: ByCompanion<ChessDownload>;
  /** Moves that are being shown but aren't in the game yet. */
  reveals: ByCompanion<string>;
  starting: ByCompanion<boolean>;
}

/** The chess games with companions, as the main process reports them. */
export const useChessStore = profileStore<ChessTables>({
  games: {},
  downloads: {},
  reveals: {},
  starting: {},
});
const { getState: get, setState: set } = useChessStore;

const put = <Table extends keyof ChessTables>(
  table: Table,
  characterId: string,
  value: ChessTables[Table][string],
) => set((tables) => ({ ...tables, [table]: { ...tables[table], [characterId]: value } }));

const STAGES = { preparing: 'joining', active: 'on', ended: 'open' } as const;

const isOpen = (characterId: string) => playsOf(characterId).some(({ game }) => game === 'chess');

function applyState(state: ChessState): void {
  const { characterId, gameId, history, pendingAiMove, status } = state;
  const { games, reveals } = get();
  const before = games[characterId];
  const hasMoved = before?.gameId !== gameId || before.history.length !== history.length;
  if (hasMoved && lookOf(characterId).viewed !== null) {
    changeLook(characterId, { viewed: null, selected: null });
  }
  if (reveals[characterId] !== pendingAiMove?.uci) put('reveals', characterId, undefined);
  put('games', characterId, state);
  const end = () => endGame(characterId);
  setPlay({ characterId, game: 'chess', stage: STAGES[status], end });
}

kez.onChessState((state) => {
  // Ignore updates after the user has closed the game.
  if (isOpen(state.characterId)) applyState(state);
});
kez.onChessDownload((progress) => put('downloads', progress.characterId, progress));

/** Restores a game that kept running while the page was reloaded. */
export async function recallGame(characterId: string): Promise<void> {
  const state = await inProfile(kez.chessGetState(characterId)).catch(() => null);
  if (state && !get().games[characterId]) applyState(state);
}

/** Returns a function that applies a request's answer, unless a newer state was pushed since. */
function ignoringStale(characterId: string): (state: ChessState) => void {
  const before = get().games[characterId];
  return (state) => {
    if (isOpen(characterId) && get().games[characterId] === before) applyState(state);
  };
}

export async function startGame(characterId: string, side: Colour | 'random'): Promise<void> {
  put('starting', characterId, true);
  // Clear the error of the last attempt.
  put('downloads', characterId, undefined);
  const applyIfCurrent = ignoringStale(characterId);
  try {
    const state = await inProfile(kez.chessStart(characterId, { playerColor: side }));
    if (!isOpen(characterId)) return void kez.chessEnd(characterId).catch(() => {});
    applyIfCurrent(state);
    resetLook(characterId);
  } finally {
    put('starting', characterId, false);
  }
}

/** Returns whether the move was accepted. */
export async function move(characterId: string, uci: string): Promise<boolean> {
  const applyIfCurrent = ignoringStale(characterId);
  try {
    const { ok, state } = await inProfile(kez.chessMove(characterId, uci));
    applyIfCurrent(state);
    return ok;
  } catch {
    return false;
  }
}

/** Applies a request's answer. Ignores errors, since the next push brings the state. */
async function applyAnswer(characterId: string, answer: Promise<ChessState>): Promise<void> {
  const applyIfCurrent = ignoringStale(characterId);
  const state = await inProfile(answer).catch(() => null);
  if (state) applyIfCurrent(state);
}

export const resign = (characterId: string) =>
  applyAnswer(characterId, kez.chessResign(characterId));
export const offerDraw = (characterId: string) =>
  applyAnswer(characterId, kez.chessOfferDraw(characterId));
export const respondDraw = (characterId: string, accept: boolean) =>
  applyAnswer(characterId, kez.chessRespondDraw(characterId, accept));

/** Closes the board at once, and ends the game. */
async function endGame(characterId: string): Promise<void> {
  clearPlay({ characterId, game: 'chess' });
  put('games', characterId, undefined);
  put('reveals', characterId, undefined);
  resetLook(characterId);
  await kez.chessEnd(characterId).catch(() => {});
}

/** Shows the move that the companion has chosen, and then confirms it. */
export function reveal(characterId: string, uci: string): void {
  const isPending = () => get().games[characterId]?.pendingAiMove?.uci === uci;
  if (!isPending() || get().reveals[characterId] === uci) return;
  put('reveals', characterId, uci);
  setTimeout(() => {
    if (isPending()) void applyAnswer(characterId, kez.chessAckReveal(characterId, uci));
  }, REVEAL_MS);
}
