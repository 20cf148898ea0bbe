import { isBuiltIn } from '#shared/builtIns';
import type { Character } from '#shared/character';
import { userChatLanguage } from '#shared/chatLanguage';
import type { ExpansionProgress, SaveOptions } from '#shared/creation';
import { msg } from '#shared/i18n/message';
import { withPortraitOf } from '#shared/portraits';
import { loadConfig, updateConfig } from '../config/store';
import { assertScopedTurn, trackScopedWrite } from '../profile/barrier';
import { currentUserId } from '../profile/scope';
import { capture } from '../telemetry/analytics';
import { getCharacter, patchCharacter, saveCharacter } from './characters';
import { fitsOthers } from './cloud/guest';
import { switchShared } from './cloud/parts';
import { checkCreateQuota, recordCreation } from './creationQuota';
import {
  homeCompanions,
  libraryIsFull,
  lockHomeSlots,
  SLOT_LIMIT_REACHED_MESSAGE,
} from './homeSlots';

/** Saves a companion as its user may, with the persona written out and, if public, for others to find. */
export async function saveForUser(
  character: Character,
  { skipExpansion, expandOnly }: SaveOptions = {},
  onProgress?: (progress: ExpansionProgress) => void,
): Promise<Character> {
  const stored = await getCharacter(character.id).catch(() => null);
  // Before the persona is written: that takes a while.
  if (!stored && !expandOnly) await refuseNewcomer();
  const written = skipExpansion ? character : await expand(character, stored, onProgress);
  if (expandOnly) return written;
  assertScopedTurn();
  const saved = await trackScopedWrite(store(written, !skipExpansion));
  if (!character.shared || saved.shared || isBuiltIn(saved)) return saved;
  const { publish } = await import('./world/publishing');
  return publish(saved).catch(({ message }: Error) => {
    // The switch that this has turned off is out of sight.
    const ways = fitsOthers(saved)
      ? 'Your changes are saved, and Kez will keep trying.'
      : 'Your changes are saved. Turn Public on to share this companion again.';
    throw new Error(`${message} ${ways}`);
  });
}

/** Has a model write out who they are. */
async function expand(
  character: Character,
  stored: Character | null,
  onProgress?: (progress: ExpansionProgress) => void,
): Promise<Character> {
  // Loaded here, since a start has nobody to write about.
  const { expandPersona } = await import('./creation/expansion');
  const { name, persona, metadata } = character;
  const { expanded } = await expandPersona({
    name,
    source: persona.source,
    priorExpanded: stored?.persona.expanded,
    language: metadata.language === 'zh' ? 'zh' : undefined,
    talks: userChatLanguage(await loadConfig()),
    onProgress,
  });
  return { ...character, persona: { ...persona, expanded } };
}

/** A new companion takes a place at home and counts for the day. */
const store = (character: Character, isExpanded: boolean): Promise<Character> =>
  lockHomeSlots(async () => {
    const stored = await getCharacter(character.id).catch(() => null);
    if (!stored) await refuseNewcomer();
    // Public is only what has been published as it stands.
    const shared = character.shared && stored?.shared === true && isSameToOthers(character, stored);
    // Somebody else's companion stays theirs.
    const owner = character.owner ?? (isBuiltIn(character) ? null : currentUserId());
    const mine = { ...character, owner, shared };
    // Published next, and later should that fail or the program end.
    const wished = character.shared && fitsOthers(character);
    const isSwitched = wished !== (stored?.shared ?? false);
    const draft = (next: Character) =>
      isSwitched ? { ...switchShared(next, wished), shared } : next;
    const becomes = wished && !shared ? 'public' : undefined;
    const saved = stored
      ? await patchCharacter(character.id, (current) => draft(withOwnLife(current, mine)), {
          becomes,
        })
      : await saveCharacter(draft(mine), { becomes });
    if (!saved) throw new Error('Character not found.');
    if (!stored) {
      const source = isExpanded ? 'expander' : 'custom';
      capture('character_created', { source, shared: character.shared });
      await recordCreation();
    }
    return saved;
  });

/** What no page edits, and what may have changed since the page read her. */
function withOwnLife(current: Character, edited: Character): Character {
  const { public_id, last_launched, last_chatted, playtime_ms } = current;
  const { cloud_updated_at, edited_at } = current;
  const life = {
    public_id,
    last_launched,
    last_chatted,
    playtime_ms,
    cloud_updated_at,
    edited_at,
  };
  return { ...withPortraitOf(current, edited), ...life };
}

async function refuseNewcomer(): Promise<void> {
  if (await libraryIsFull()) throw new Error(SLOT_LIMIT_REACHED_MESSAGE);
  if ((await checkCreateQuota()).blocked) {
    throw new Error('character creation failed: daily_limit_reached');
  }
}

const isSameToOthers = (a: Character, b: Character): boolean =>
  a.name === b.name &&
  a.persona.source === b.persona.source &&
  // By which she speaks to them, whoever wrote it.
  a.persona.expanded === b.persona.expanded &&
  a.description === b.description;

/** Brings a built-in companion back to the home screen that she was taken off. */
export const restoreForUser = (id: string): Promise<void> =>
  lockHomeSlots(async () => {
    const character = await getCharacter(id);
    if (!character) throw new Error('Character not found.');
    if (!isBuiltIn(character)) throw new Error(msg('Only default characters can be restored.'));
    if ((await homeCompanions()).some((companion) => companion.id === id)) return;
    if (await libraryIsFull()) throw new Error(SLOT_LIMIT_REACHED_MESSAGE);
    await updateConfig((config) => ({
      ...config,
      added_default_ids: [...new Set([...config.added_default_ids, id])],
      added_world_ids: [...new Set([...config.added_world_ids, id])],
    }));
  });
