import { codeOf } from '#shared/codedError';
import type { DrawGameState, DrawStroke } from '#shared/draw/state';
import { userFacingError } from '../errors/userFacingError';
import { visionGateReason } from '../errors/visionGate';
import { t } from '../i18n/lang';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { clearPlay, setPlay } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';

interface DrawState {
  /** The state of each companion's game, as the main process reports it. */
  games: Record<string, DrawGameState>;
  starting: Record<string, boolean>;
  /** The last error of each game, as a text for the user. */
  errors: Record<string, string>;
  /** The path of the last saved picture. */
  savedTo: Record<string, string>;
}

/** The drawing games with companions. */
export const useDrawStore = profileStore<DrawState>({
  games: {},
  starting: {},
  errors: {},
  savedTo: {},
});
const { getState: get, setState: set } = useDrawStore;

function without<T>(all: Record<string, T>, id: string): Record<string, T> {
  const { [id]: _, ...others } = all;
  return others;
}

function apply(game: DrawGameState): void {
  const { characterId, phase } = game;
  set(({ games }) => ({ games: { ...games, [characterId]: game } }));
  const isWaiting = phase === 'setup' || phase === 'gallery';
  const end = () => leaveDraw(characterId);
  setPlay({ characterId, game: 'draw', stage: isWaiting ? 'open' : 'on', end });
}

kez.onDrawState((game) => {
  // Ignore updates after the user has left the game.
  if (get().games[game.characterId]) apply(game);
});

/** Applies a request's answer, unless the user has left the game since. */
async function applyAnswer(
  characterId: string,
  request: Promise<DrawGameState>,
  isStillWanted = () => characterId in get().games,
): Promise<boolean> {
  try {
    const game = await inProfile(request);
    if (!isStillWanted()) return false;
    apply(game);
    set(({ errors }) => ({ errors: without(errors, characterId) }));
    return true;
  } catch (error) {
    if (codeOf(error) !== 'DRAW_ENDED') await fail(characterId, error);
    return false;
  }
}

async function fail(characterId: string, error: unknown): Promise<void> {
  let text = userFacingError(error);
  if (codeOf(error) === 'DRAW_LLM_NO_VISION') {
    const capability = await kez.getLlmCapability().catch(() => null);
    text = visionGateReason(t, 'draw', capability?.model ?? null);
  }
  set(({ errors }) => ({ errors: { ...errors, [characterId]: text } }));
}

export async function openDraw(characterId: string): Promise<void> {
  await applyAnswer(characterId, kez.drawOpen(characterId), () => true);
  endIfNotStarted(characterId);
}

/** Ends a game that hasn't started, unless its start screen is open. */
export function endIfNotStarted(characterId: string): void {
  const { view } = useUiStore.getState();
  const isShown = view.kind === 'draw' && view.characterId === characterId;
  if (get().games[characterId]?.phase === 'setup' && !isShown) void leaveDraw(characterId);
}

/** Restores a game that kept running while the page was reloaded. */
export async function recallDraw(characterId: string): Promise<void> {
  const game = await inProfile(kez.drawGetState(characterId)).catch(() => null);
  if (game && !get().games[characterId]) apply(game);
  endIfNotStarted(characterId);
}

export async function startDraw(characterId: string, rounds: number): Promise<void> {
  if (get().starting[characterId]) return;
  set(({ starting }) => ({ starting: { ...starting, [characterId]: true } }));
  await applyAnswer(characterId, kez.drawStart(characterId, rounds));
  set(({ starting }) => ({ starting: without(starting, characterId) }));
}

export async function playAgain(characterId: string): Promise<void> {
  const isNew = await applyAnswer(characterId, kez.drawNewGame(characterId));
  if (isNew) set(({ savedTo }) => ({ savedTo: without(savedTo, characterId) }));
}

// Don't delay the pen by waiting for these requests. The next state shows their effect.
const send = (request: Promise<unknown>) => void request.catch(() => {});

export const pickWord = (id: string, word: string) => send(kez.drawPickWord(id, word));
export const sendStroke = (id: string, stroke: DrawStroke) => send(kez.drawStroke(id, stroke));
export const eraseStroke = (id: string, strokeId: string) => send(kez.drawErase(id, strokeId));
export const sendLine = (id: string, text: string) => send(kez.drawChat(id, text));

/** Saves a picture, and returns its path. If that fails, stores the error and returns `null`. */
export async function savePicture(characterId: string, url: string): Promise<string | null> {
  try {
    const path = await inProfile(kez.drawSaveGallery(characterId, url));
    set(({ savedTo, errors }) => ({
      savedTo: { ...savedTo, [characterId]: path },
      errors: without(errors, characterId),
    }));
    return path;
  } catch (error) {
    await fail(characterId, error);
    return null;
  }
}

/** Ends the game, and returns to the chat. */
export function leaveDraw(characterId: string): Promise<void> {
  clearPlay({ characterId, game: 'draw' });
  set(({ games, savedTo }) => ({
    games: without(games, characterId),
    savedTo: without(savedTo, characterId),
  }));
  const { view, navigate } = useUiStore.getState();
  if (view.kind === 'draw' && view.characterId === characterId) {
    navigate({ kind: 'chat', characterId });
  }
  return kez.drawEnd(characterId).catch(() => {});
}
