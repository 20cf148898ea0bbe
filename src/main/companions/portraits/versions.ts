import { mkdir, readdir, readFile, rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { Character } from '#shared/character';
import { CodedError } from '#shared/codedError';
import {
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
const unknownVersion = () => new Error('Unknown portrait version.');

/** A companion's portraits as they lie on the disk. */
async function open(id: string, scope: string) {
  const character = await getCharacter(id, scope);
  if (!character) throw notFound();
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

type Portraits = Awaited<ReturnType<typeof open>>;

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

const inTurn = <T>(id: string, scope: string, change: (portraits: Portraits) => Promise<T>) =>
  withFileLock(pathsOf(scope).portraitPath(id), async () => change(await open(id, scope)));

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
  return inTurn(id, scope, async ({ character, onDisk, present, hasPortrait, path }) => {
    const regenCount = portraitRegenCountOf(character) + (source === 'regen' ? 1 : 0);
    if (source === 'regen' && regenCount > MAX_PORTRAIT_REGENS) {
      throw new CodedError(PORTRAIT_REGEN_LIMIT, PORTRAIT_REGEN_LIMIT_COPY);
    }
    const versions = [...present];
    // A number that is still named anywhere belongs to that image.
    const named = [...onDisk, ...portraitVersionsOf(character).map(({ file }) => file)];
    let last = Math.max(0, ...named.map((file) => portraitVersionIndex(id, file) ?? 0));
    const keep = async (image: Uint8Array, about: Omit<PortraitVersion, 'file'>) => {
      const file = portraitVersionFile(id, ++last);
      await writeFileDurable(path(file), image);
      versions.push({ file, ...about });
      return file;
    };

    const isKept = present.some(({ file }) => file === portraitActiveOf(character));
    if (hasPortrait && !isKept) {
      const shown = await readFile(path(canonical(id)));
      await keep(shown, { created_at: character.created, source: 'original' });
    }
    const active = await keep(bytes, { created_at: new Date().toISOString(), source });
    await writeFileDurable(path(canonical(id)), bytes);
    const kept = prune(versions, active);
    await show(id, scope, {
      portrait_versions: kept,
      portrait_active: active,
      ...(source === 'regen' && { portrait_regen_count: regenCount }),
    });
    // Last: what the companion's record names must be there.
    for (const { file } of versions.filter((version) => !kept.includes(version))) {
      await rm(path(file), { force: true }).catch(() => {});
    }
    return { versions: kept, active, regenCount, regenLimit: MAX_PORTRAIT_REGENS };
  });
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
