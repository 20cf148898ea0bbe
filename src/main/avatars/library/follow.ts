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
import { followPlaying, ignoreIfReplaced } from './localModel';
import { codeOfFailure } from './service';

const changed = new Listeners<string>('which avatar plays');
/** Notifies listeners of companions for whom another avatar of the library is now shown. */
export const onPlayingAvatarChanged = changed.add.bind(changed);

/** The revision of the avatar that was last shown for each companion. */
const playing = new Map<string, string | null>();
onProfileEnd('playing avatars', () => playing.clear());

/** Remembers the avatar that is shown now, and returns whether it differs from the last one. */
function noteShownAvatar(characterId: string, { list, effective_id }: LibraryView): boolean {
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

/** Returns what is known of a library after the service gave no answer. */
async function viewWithoutAnswer(characterId: string, reason: string): Promise<LibraryView> {
  const view = await viewOf(characterId, knownList(characterId));
  return view.list || reason === 'signed_out' ? view : { ...view, state: 'failed' };
}

/** Returns the state of a companion's library without changing anything. */
export const viewLibrary = (characterId: string, { fresh = false } = {}): Promise<LibraryView> =>
  withScopedTurn(async () => {
    const view = await readList(characterId, { fresh }).then(
      (list) => viewOf(characterId, list),
      (error) => viewWithoutAnswer(characterId, codeOfFailure('list', error)),
    );
    if (!playing.has(characterId)) noteShownAvatar(characterId, view);
    return view;
  });

/**
 * What `follow` does. `play` updates the stored model from a recent list, `refresh` from a new one.
 * `sync` also updates the owner's library.
 */
type Mode = 'play' | 'refresh' | 'sync';
const latest = new Map<string, { mode: Mode; view: Promise<LibraryView> }>();

/**
 * Updates what is shown of a companion. Runs one after the other, so that the newest state wins.
 */
export function follow(characterId: string, mode: Mode): Promise<LibraryView> {
  const before = latest.get(characterId);
  if (before && (mode === 'play' || (mode === 'sync' && before.mode === 'sync'))) {
    return before.view;
  }
  const view = withScopedTurn(async () => {
    await before?.view.catch(() => {});
    return followOnce(characterId, mode);
  });
  const run = { mode, view };
  latest.set(characterId, run);
  const forget = () => {
    if (latest.get(characterId) === run) latest.delete(characterId);
  };
  view.then(forget, forget);
  return view;
}

async function followOnce(characterId: string, mode: Mode): Promise<LibraryView> {
  let list: AvatarList | null;
  try {
    list = await readList(characterId, { fresh: mode !== 'play' });
    if (mode === 'sync' && list?.is_owner && (await syncOwnLibrary(characterId, list))) {
      list = await readList(characterId, { fresh: true });
    }
  } catch (error) {
    return viewWithoutAnswer(characterId, codeOfFailure(mode === 'sync' ? 'sync' : 'list', error));
  }
  const avatar = effectiveAvatar(list, await pickOf(characterId));
  await followPlaying(characterId, list, avatar).catch((error) => codeOfFailure('download', error));
  const view = await viewOf(characterId, list);
  assertScopedTurn();
  pushToAll(IpcChannel.avatarLibrary.changed, { characterId, view });
  if (noteShownAvatar(characterId, view)) changed.notify(characterId);
  return view;
}

/** Updates the stored model and the owner's library. Returns whether the library changed. */
async function syncOwnLibrary(characterId: string, list: AvatarList): Promise<boolean> {
  const stored = await getAvatarManifest(characterId);
  const { library } = stored ?? {};
  if (stored && library && !list.avatars.some(({ id }) => id === library.avatarId)) {
    await removeAvatar(characterId, { expected: stored }).catch(ignoreIfReplaced);
  }
  const card = await newCard(characterId, list);
  if (card === null) return false;
  return commitCard(characterId, card).catch((error) => {
    codeOfFailure('sync', error);
    return false;
  });
}

export const syncLibrary = (characterId: string) => follow(characterId, 'sync');

/** Returns the library's picture that is shown for a companion, or `null` if a model is. */
export async function playingPortrait(characterId: string): Promise<LibraryAvatar | null> {
  const { list, effective_id } = await follow(characterId, 'play');
  const avatar = list?.avatars.find(({ id }) => id === effective_id);
  return avatar?.kind === 'portrait' ? avatar : null;
}

// The card picture may have changed.
onImagesSent((characterId) => void syncLibrary(characterId).catch(() => {}));
