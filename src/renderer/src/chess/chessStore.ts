import type { ChessDownload, ChessState, Colour } from '#shared/chess/state';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { clearPlay, playsOf, setPlay } from '../stores/playing';
import { changeLook, lookOf, resetLook } from './board/boardStore';

/** How long her piece slides before the move counts. */
const REVEAL_MS = 320;

type ByCompanion<Value> = Readonly<Partial<Record<string, Value>>>;

interface ChessTables {
  games: ByCompanion<ChessState>;
  /** How far her engine has come. */
  downloads: ByCompanion<ChessDownload>;
  /** The move that she is just making; the game doesn't have it yet. */
  reveals: ByCompanion<string>;
  starting: ByCompanion<boolean>;
}

/** The games of chess between the user and the companions, as the main process tells them. */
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

function take(state: ChessState): void {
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
  // The user may have put it away meanwhile.
  if (isOpen(state.characterId)) take(state);
});
kez.onChessDownload((progress) => put('downloads', progress.characterId, progress));

/** Shows a game that went on while the page was away. */
export async function recallGame(characterId: string): Promise<void> {
  const state = await inProfile(kez.chessGetState(characterId)).catch(() => null);
  if (state && !get().games[characterId]) take(state);
}

/** Has a request's answer taken, unless a push has come meanwhile: that is newer. */
function answerFor(characterId: string): (state: ChessState) => void {
  const before = get().games[characterId];
  return (state) => {
    if (isOpen(characterId) && get().games[characterId] === before) take(state);
  };
}

export async function startGame(characterId: string, side: Colour | 'random'): Promise<void> {
  put('starting', characterId, true);
  // What failed last time is tried anew.
  put('downloads', characterId, undefined);
  const takeAnswer = answerFor(characterId);
  try {
    const state = await inProfile(kez.chessStart(characterId, { playerColor: side }));
    if (!isOpen(characterId)) return void kez.chessEnd(characterId).catch(() => {});
    takeAnswer(state);
    resetLook(characterId);
  } finally {
    put('starting', characterId, false);
  }
}

/** Answers whether the move counts. */
export async function move(characterId: string, uci: string): Promise<boolean> {
  const takeAnswer = answerFor(characterId);
  try {
    const { ok, state } = await inProfile(kez.chessMove(characterId, uci));
    takeAnswer(state);
    return ok;
  } catch {
    return false;
  }
}

/** Takes what a request answers. If it fails, the next push tells how things stand. */
async function ask(characterId: string, answer: Promise<ChessState>): Promise<void> {
  const takeAnswer = answerFor(characterId);
  const state = await inProfile(answer).catch(() => null);
  if (state) takeAnswer(state);
}

export const resign = (characterId: string) => ask(characterId, kez.chessResign(characterId));
export const offerDraw = (characterId: string) => ask(characterId, kez.chessOfferDraw(characterId));
export const respondDraw = (characterId: string, accept: boolean) =>
  ask(characterId, kez.chessRespondDraw(characterId, accept));

/** Takes the board away at once, and ends what was played on it. */
async function endGame(characterId: string): Promise<void> {
  clearPlay({ characterId, game: 'chess' });
  put('games', characterId, undefined);
  put('reveals', characterId, undefined);
  resetLook(characterId);
  await kez.chessEnd(characterId).catch(() => {});
}

/** Has her make the move that she has decided. */
export function reveal(characterId: string, uci: string): void {
  const isPending = () => get().games[characterId]?.pendingAiMove?.uci === uci;
  if (!isPending() || get().reveals[characterId] === uci) return;
  put('reveals', characterId, uci);
  setTimeout(() => {
    if (isPending()) void ask(characterId, kez.chessAckReveal(characterId, uci));
  }, REVEAL_MS);
}
