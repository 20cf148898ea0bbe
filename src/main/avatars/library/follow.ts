import {
  type AvatarList,
  effectiveAvatar,
  type LibraryAvatar,
  type LibraryView,
} from '#shared/faces/avatarLibrary';
import { IpcChannel } from '#shared/ipc/contract';
import { onImagesSent } from '../../companions/cloud/upload';
import { loadConfig } from '../../config/store';
import { assertScopedTurn, withScopedTurn } from '../../profile/barrier';
import { onProfileEnd } from '../../service/endings';
import { Listeners } from '../../service/listeners';
import { pushToAll } from '../../windows/push';
import { getAvatarManifest, removeAvatar } from '../store';
import { commitCard, newCard } from './card';
import { knownList, readList } from './lists';
import { followPlaying, unlessReplaced } from './localModel';
import { codeOfFailure } from './service';

const changed = new Listeners<string>('which avatar plays');
/** Tells for whom another avatar of the library plays. */
export const onPlayingAvatarChanged = changed.add.bind(changed);

/** What played last for each companion, by its revision. */
const playing = new Map<string, string | null>();
onProfileEnd('playing avatars', () => playing.clear());

/** Whether it isn't what played the last time, if anything did. */
function playsAnother(characterId: string, { list, effective_id }: LibraryView): boolean {
  const before = playing.get(characterId);
  const rev = list?.avatars.find(({ id }) => id === effective_id)?.rev ?? null;
  playing.set(characterId, rev);
  return before !== undefined && before !== rev;
}

export const pickOf = async (characterId: string) =>
  (await loadConfig()).avatar_prefs?.[characterId]?.avatar_id;

async function viewOf(characterId: string, list: AvatarList | null): Promise<LibraryView> {
  if (!list) return { state: 'none', pick_id: null, effective_id: null };
  const pick = await pickOf(characterId);
  return {
    state: 'ready',
    list,
    pick_id: list.avatars.find(({ id }) => id === pick)?.id ?? null,
    effective_id: effectiveAvatar(list, pick)?.id ?? null,
  };
}

/** What is still known where the service gave no answer. */
async function viewWithout(characterId: string, reason: string): Promise<LibraryView> {
  const view = await viewOf(characterId, knownList(characterId));
  return view.list || reason === 'signed_out' ? view : { ...view, state: 'failed' };
}

/** How a companion's library stands, without changing anything here or there. */
export const viewLibrary = (characterId: string, { fresh = false } = {}): Promise<LibraryView> =>
  withScopedTurn(async () => {
    const view = await readList(characterId, { fresh }).then(
      (list) => viewOf(characterId, list),
      (error) => viewWithout(characterId, codeOfFailure('list', error)),
    );
    if (!playing.has(characterId)) playsAnother(characterId, view);
    return view;
  });

/** `play` has the model on this device follow the list, `anew` a new one; `sync` also sees to the owner's library. */
type Way = 'play' | 'anew' | 'sync';
const latest = new Map<string, { way: Way; view: Promise<LibraryView> }>();

/** One after the other for each companion, so that the last word is the newest. */
export function follow(characterId: string, way: Way): Promise<LibraryView> {
  const before = latest.get(characterId);
  if (before && (way === 'play' || (way === 'sync' && before.way === 'sync'))) return before.view;
  const view = withScopedTurn(async () => {
    await before?.view.catch(() => {});
    return followOnce(characterId, way);
  });
  const run = { way, view };
  latest.set(characterId, run);
  const forget = () => {
    if (latest.get(characterId) === run) latest.delete(characterId);
  };
  view.then(forget, forget);
  return view;
}

async function followOnce(characterId: string, way: Way): Promise<LibraryView> {
  let list: AvatarList | null;
  try {
    list = await readList(characterId, { fresh: way !== 'play' });
    if (way === 'sync' && list?.is_owner && (await keepUp(characterId, list))) {
      list = await readList(characterId, { fresh: true });
    }
  } catch (error) {
    return viewWithout(characterId, codeOfFailure(way === 'sync' ? 'sync' : 'list', error));
  }
  const avatar = effectiveAvatar(list, await pickOf(characterId));
  await followPlaying(characterId, list, avatar).catch((error) => codeOfFailure('download', error));
  const view = await viewOf(characterId, list);
  assertScopedTurn();
  pushToAll(IpcChannel.avatarLibrary.changed, { characterId, view });
  if (playsAnother(characterId, view)) changed.notify(characterId);
  return view;
}

/** Brings the owner's library and its copy on this device in line; whether the library changed. */
async function keepUp(characterId: string, list: AvatarList): Promise<boolean> {
  const stored = await getAvatarManifest(characterId);
  const { library } = stored ?? {};
  if (stored && library && !list.avatars.some(({ id }) => id === library.avatarId)) {
    await removeAvatar(characterId, { over: stored }).catch(unlessReplaced);
  }
  const card = await newCard(characterId, list);
  if (card === null) return false;
  return commitCard(characterId, card).catch((error) => {
    codeOfFailure('sync', error);
    return false;
  });
}

export const syncLibrary = (characterId: string) => follow(characterId, 'sync');

/** The picture of the library that plays for a companion, if it is one. */
export async function playingPortrait(characterId: string): Promise<LibraryAvatar | null> {
  const { list, effective_id } = await follow(characterId, 'play');
  const avatar = list?.avatars.find(({ id }) => id === effective_id);
  return avatar?.kind === 'portrait' ? avatar : null;
}

// Her card picture may be another one.
onImagesSent((characterId) => void syncLibrary(characterId).catch(() => {}));
