import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { Character } from '#shared/character';
import type { UserConfig } from '#shared/config';
import { countsAsHomeSlot, MAX_COMPANION_SLOTS } from '#shared/homeSlots';
import { parseObjectText } from '#shared/json';
import type { LocalPeek, PartyFit } from '#shared/localImport';
import { readOrder } from '../../companions/characterIndex';
import { getCharacter, listCharacters } from '../../companions/characters';
import { loadConfig } from '../../config/store';
import { notesIn, pathsOf, summaryIn, transcriptIn } from '../../profile/paths';
import { SCOPE_LOCAL, SCOPE_UUID_RE } from '../../profile/scope';
import { readIfThere } from '../../storage/files';
import { dirHasFiles, entriesOf } from './moving';

const local = () => pathsOf(SCOPE_LOCAL);

/** What the profile of nobody holds that an account could take over. */
export async function peekLocalProfile(): Promise<Omit<LocalPeek, 'party'>> {
  const config = await loadConfig({ scope: SCOPE_LOCAL });
  const order = new Set(await readOrder(local().indexPath()));
  const migratableCharacterIds: string[] = [];
  const memoryOnlyCharacterIds: string[] = [];
  for (const id of order) {
    const character = await getCharacter(id, SCOPE_LOCAL).catch(() => null);
    if (!character) continue;
    if (isAtHome(character, config)) migratableCharacterIds.push(id);
    else if (await hasMemories(id)) memoryOnlyCharacterIds.push(id);
  }
  for (const id of await remembered()) {
    if (!order.has(id) && (await hasMemories(id))) memoryOnlyCharacterIds.push(id);
  }

  const hasCompanionData = migratableCharacterIds.length + memoryOnlyCharacterIds.length > 0;
  const { juk } = DEFAULT_CHARACTER_UUIDS;
  const isListed = [...migratableCharacterIds, ...memoryOnlyCharacterIds].includes(juk);
  return {
    migratableCharacterIds,
    memoryOnlyCharacterIds,
    mcUsername: config.mc_username || null,
    preferredName: config.preferred_name || null,
    hasCompanionData,
    hasData: hasCompanionData || Boolean(config.mc_username),
    untouchedSeedIds: isListed && !(await isTouched(juk)) ? [juk] : [],
  };
}

export const isAtHome = (
  { id, is_default, owner }: Character,
  { added_default_ids, added_world_ids }: UserConfig,
): boolean =>
  is_default ? added_default_ids.includes(id) : !owner || added_world_ids.includes(id);

async function remembered(): Promise<Set<string>> {
  const folders = [join(local().memoryDir(''), '.'), join(local().knowledgeDir(''), '.')];
  const entries = (await Promise.all(folders.map(entriesOf))).flat();
  return new Set(
    entries.flatMap((it) => (it.isDirectory() && SCOPE_UUID_RE.test(it.name) ? [it.name] : [])),
  );
}

const hasMemories = async (id: string): Promise<boolean> =>
  (await dirHasFiles(local().memoryDir(id))) || dirHasFiles(local().knowledgeDir(id));

/** Whether the user has ever had to do with a companion who greets everybody by herself. */
async function isTouched(id: string): Promise<boolean> {
  const folder = local().memoryDir(id);
  const notes = [notesIn(folder), join(folder, 'MEMORY.archive.md')];
  const summaries = [summaryIn(folder), join(folder, 'bridge.prev.json')];
  if (summaries.some(existsSync) || (await dirHasFiles(local().knowledgeDir(id)))) return true;
  const texts = await Promise.all(notes.map(readIfThere));
  if (texts.some((text) => /^- /m.test(text ?? ''))) return true;
  const chat = (await readIfThere(transcriptIn(folder))) ?? '';
  return chat.split('\n').some((line) => {
    const role = parseObjectText(line)?.role;
    return typeof role === 'string' && role !== 'companion' && role !== 'assistant';
  });
}

/** Whether companions of the local profile find a place beside those of an account. */
export function partyFitFor(
  accountCharacters: readonly Character[],
  accountConfig: Pick<UserConfig, 'added_default_ids' | 'added_world_ids'>,
  accountId: string,
  localRosterIds: readonly string[],
): PartyFit {
  const owned = {
    currentUserId: accountId,
    addedDefaultIds: new Set(accountConfig.added_default_ids),
    addedWorldIds: new Set(accountConfig.added_world_ids),
  };
  const party = new Set(
    accountCharacters.filter((it) => countsAsHomeSlot(it, owned)).map(({ id }) => id),
  );
  const incoming = new Set(localRosterIds.filter((id) => !party.has(id))).size;
  const limit = MAX_COMPANION_SLOTS;
  return {
    count: party.size,
    incoming,
    limit,
    fits: incoming === 0 || party.size + incoming <= limit,
  };
}

export async function localImportPartyFit(
  accountId: string,
  localRosterIds: readonly string[],
): Promise<PartyFit> {
  const [characters, config] = await Promise.all([
    listCharacters(accountId),
    loadConfig({ scope: accountId }),
  ]);
  return partyFitFor(characters, config, accountId, localRosterIds);
}
