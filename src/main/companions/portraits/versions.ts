import { mkdir, readdir, readFile, rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { Character } from '#shared/character';
import { CodedError } from '#shared/codedError';
import { msg } from '#shared/i18n/message';
import {
  activeVersion,
  MAX_PORTRAIT_REGENS,
  MAX_PORTRAIT_VERSIONS,
  PORTRAIT_REGEN_LIMIT,
  PORTRAIT_REGEN_LIMIT_COPY,
  type PortraitState,
  type PortraitVersion,
  portraitActiveOf,
  portraitRegenCountOf,
  portraitVersionFile,
  portraitVersionIndex,
  portraitVersionsOf,
} from '#shared/portraits';
import { pathsOf } from '../../profile/paths';
import { getActiveScope } from '../../profile/scope';
import { writeFileDurable } from '../../storage/durable';
import { withFileLock } from '../../storage/fileLock';
import { getCharacter, patchCharacter } from '../characters';
import { validatePortrait } from '../portraitCheck';
import { removePortraits } from './files';

// Each companion's portraits are changed one after another: two additions at once would take one
// number, and one picture would be lost.

const canonical = (id: string) => `${id}.png`;

const notFound = () => new Error('Character not found.');
const unknownVersion = () => new Error(msg('Unknown portrait version.'));

/** A companion's portraits as they lie on the disk. */
async function look(character: Character, scope: string) {
  const { id } = character;
  const folder = pathsOf(scope).portraitsDir();
  await mkdir(folder, { recursive: true });
  const files = await readdir(folder);
  const onDisk = files.filter((file) => portraitVersionIndex(id, file) !== null);
  const names = new Map(onDisk.map((file) => [file.toLowerCase(), file]));
  return {
    character,
    onDisk,
    present: portraitVersionsOf(character).filter(({ file }) => names.has(file.toLowerCase())),
    hasPortrait: files.includes(canonical(id)),
    path: (file: string) => join(folder, names.get(file.toLowerCase()) ?? file),
  };
}

type Portraits = Awaited<ReturnType<typeof look>>;

async function open(id: string, scope: string): Promise<Portraits> {
  const character = await getCharacter(id, scope);
  if (!character) throw notFound();
  return look(character, scope);
}

function stateOf({ character, present, hasPortrait }: Portraits): PortraitState {
  const { id, created } = character;
  const counts = { regenCount: portraitRegenCountOf(character), regenLimit: MAX_PORTRAIT_REGENS };
  if (present.length > 0)
    return { versions: present, active: activeOf(character, present), ...counts };
  if (!hasPortrait) return { versions: [], active: null, ...counts };
  const only: PortraitVersion = { file: canonical(id), created_at: created, source: 'original' };
  return { versions: [only], active: only.file, ...counts };
}

const activeOf = (character: Character, present: readonly PortraitVersion[]): string => {
  const active = portraitActiveOf(character);
  return present.some(({ file }) => file === active) && active ? active : canonical(character.id);
};

/** Runs what changes a companion's portraits after whatever else does. */
export const inPortraitTurn = <T>(id: string, scope: string, change: () => Promise<T>) =>
  withFileLock(pathsOf(scope).portraitPath(id), change);

const inTurn = <T>(id: string, scope: string, change: (portraits: Portraits) => Promise<T>) =>
  inPortraitTurn(id, scope, async () => change(await open(id, scope)));

export async function getPortraitVersions(id: string): Promise<PortraitState> {
  return stateOf(await open(id, getActiveScope()));
}

/** Keeps an image beside the earlier ones, and shows it from now on. */
export async function addPortraitVersion(
  id: string,
  bytes: Uint8Array,
  source: 'upload' | 'regen' = 'upload',
  scope = getActiveScope(),
): Promise<PortraitState> {
  validatePortrait(bytes);
  return inTurn(id, scope, async (portraits) => {
    const { character, path } = portraits;
    const regenCount = portraitRegenCountOf(character) + (source === 'regen' ? 1 : 0);
    if (source === 'regen' && regenCount > MAX_PORTRAIT_REGENS) {
      throw new CodedError(PORTRAIT_REGEN_LIMIT, PORTRAIT_REGEN_LIMIT_COPY);
    }
    const about = { created_at: new Date().toISOString(), source };
    const { versions, active, surplus } = await keep(portraits, bytes, about);
    await writeFileDurable(path(canonical(id)), bytes);
    await show(id, scope, {
      portrait_versions: versions,
      portrait_active: active,
      ...(source === 'regen' && { portrait_regen_count: regenCount }),
    });
    // Last: what the companion's record names must be there.
    await discard(portraits, surplus);
    return { versions, active, regenCount, regenLimit: MAX_PORTRAIT_REGENS };
  });
}

type About = Omit<PortraitVersion, 'file'>;

/** Stores an image as a version, and before it the one that was shown until now. */
async function keep(
  { character, onDisk, present, hasPortrait, path }: Portraits,
  bytes: Uint8Array,
  about: About,
) {
  const { id, created } = character;
  const all = [...present];
  // A number that is still named anywhere belongs to that image.
  const named = [...onDisk, ...portraitVersionsOf(character).map(({ file }) => file)];
  let last = Math.max(0, ...named.map((file) => portraitVersionIndex(id, file) ?? 0));
  const add = async (image: Uint8Array, { created_at, source }: About) => {
    const file = portraitVersionFile(id, ++last);
    await writeFileDurable(path(file), image);
    all.push({ file, created_at, source });
    return file;
  };

  const isKept = present.some(({ file }) => file === portraitActiveOf(character));
  if (hasPortrait && !isKept) {
    // One that another device made has a history there.
    const shown = activeVersion(character) ?? { created_at: created, source: 'original' };
    await add(await readFile(path(canonical(id))), shown);
  }
  const active = await add(bytes, about);
  const versions = prune(all, active);
  return { versions, active, surplus: all.filter((version) => !versions.includes(version)) };
}

async function discard({ path }: Portraits, surplus: readonly PortraitVersion[]): Promise<void> {
  for (const { file } of surplus) await rm(path(file), { force: true }).catch(() => {});
}

/**
 * What the record of a companion says of her portraits once `bytes` have come from another device,
 * whose record is `theirs`. Each device keeps the versions that it has: only what is shown travels.
 */
export async function keepArrived(
  current: Character,
  theirs: Character,
  bytes: Uint8Array | undefined,
  scope: string,
): Promise<Character['metadata']> {
  const portraits = await look(current, scope);
  const { present, hasPortrait, path } = portraits;
  const { portrait_versions, portrait_active, ...rest } = theirs.metadata;
  const ours = (versions: readonly PortraitVersion[], active: string | null) => ({
    ...rest,
    ...(versions.length > 0 && { portrait_versions: versions }),
    ...(active && { portrait_active: active }),
  });
  if (!bytes) {
    const isShown = theirs.portrait_image !== null;
    return ours(portraitVersionsOf(current), isShown ? portraitActiveOf(current) : null);
  }
  const isSame = async (file: string) => (await readFile(path(file))).equals(bytes);
  const isShown = hasPortrait && (await isSame(canonical(current.id)));
  if (present.length === 0 && (isShown || !hasPortrait)) return theirs.metadata;
  if (isShown) return ours(present, portraitActiveOf(current));
  for (const { file } of present) if (await isSame(file)) return ours(present, file);

  const about = activeVersion(theirs) ?? { created_at: new Date().toISOString(), source: 'upload' };
  const { versions, active, surplus } = await keep(portraits, bytes, about);
  await discard(portraits, surplus);
  return ours(versions, active);
}

/** Leaves out the oldest uploads; what the app drew, and what was there first, always stays. */
function prune(versions: readonly PortraitVersion[], active: string): PortraitVersion[] {
  let surplus = versions.length - MAX_PORTRAIT_VERSIONS;
  return versions.filter(
    ({ file, source }) => source !== 'upload' || file === active || surplus-- <= 0,
  );
}

async function show(id: string, scope: string, metadata: object): Promise<void> {
  const shown = await patchCharacter(
    id,
    (character) => ({
      ...character,
      portrait_image: canonical(id),
      metadata: { ...character.metadata, ...metadata },
    }),
    { scope },
  );
  if (shown) return;
  // Deleted meanwhile, with all the files that were there by then.
  await removePortraits(pathsOf(scope).portraitsDir(), id);
  throw notFound();
}

/** The same for an image that the user or a generator brings; the answer is the portrait's file. */
export async function applyPortrait(
  id: string,
  bytes: Uint8Array,
  scope?: string,
): Promise<string> {
  await addPortraitVersion(id, bytes, 'upload', scope);
  return canonical(id);
}

/** Shows one of the images that were kept. */
export function selectPortraitVersion(id: string, file: string): Promise<PortraitState> {
  const scope = getActiveScope();
  return inTurn(id, scope, async (portraits) => {
    const { character, present, path } = portraits;
    const state = stateOf(portraits);
    if (file === canonical(id) && state.active === file) return state;
    const version = present.find((kept) => kept.file.toLowerCase() === file.toLowerCase());
    if (!version) throw unknownVersion();
    const isShown = character.portrait_image === canonical(id);
    if (isShown && portraitActiveOf(character) === version.file) return state;
    const bytes = await readFile(path(version.file));
    validatePortrait(bytes);
    await writeFileDurable(path(canonical(id)), bytes);
    await show(id, scope, { portrait_active: version.file });
    return { ...state, active: version.file };
  });
}

/** Removes a portrait with all its versions. What was drawn anew stays counted. */
export function removePortrait(id: string): Promise<void> {
  const scope = getActiveScope();
  return inTurn(id, scope, async () => {
    await patchCharacter(
      id,
      (character) => {
        const { portrait_versions, portrait_active, ...metadata } = character.metadata;
        return { ...character, portrait_image: null, metadata };
      },
      { scope },
    );
    await removePortraits(pathsOf(scope).portraitsDir(), id);
  });
}
