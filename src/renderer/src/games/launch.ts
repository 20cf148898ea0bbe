import { backseatGame } from '#shared/backseat/games';
import { gameName } from '#shared/games/catalogue';
import { isGoingOn, openPlay, playOf, playsOf } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { followTo } from './arrival';
import { TILES } from './tiles';

/** Begins one of the catalogue's games with a companion, once another one of theirs may end. */
export function launchGame(
  characterId: string,
  id: string,
  start = () => openGame(characterId, id),
): void {
  const play = playOf(characterId);
  const isFree = !play || !isGoingOn(play) || play.game === playedAs(id);
  const to = gameName(id);
  if (isFree) start();
  else useUiStore.getState().openModal({ kind: 'switch-games', characterId, play, to, start });
}

/** She watches all of them in the same way. */
const playedAs = (id: string) => (backseatGame(id) ? 'backseat' : id);

/** Opens it whatever else there is; `query` is what the user wrote of it. */
export function openGame(characterId: string, id: string, query?: string): void {
  const others = playsOf(characterId).filter(({ game }) => game !== playedAs(id));
  for (const play of others) play.end();
  const { open } = TILES[id] ?? {};
  followTo(() => (open ? open(characterId, query) : openAboveChat(characterId, id)));
}

function openAboveChat(characterId: string, id: string): void {
  const isThere = playsOf(characterId).some(({ game }) => game === id);
  if (!isThere) openPlay(characterId, id);
  useUiStore.getState().navigate({ kind: 'chat', characterId });
}
