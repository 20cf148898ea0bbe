import { isBuiltIn } from '#shared/builtIns';
import { type Character, markSkinPending, skinPendingOf } from '#shared/character';
import { userChatLanguage } from '#shared/chatLanguage';
import type { ExpansionProgress, SaveOptions } from '#shared/creation';
import { DAILY_LIMIT, FAILURE_TEXTS, failureText } from '#shared/failureTexts';
import { msg } from '#shared/i18n/message';
import { withPortraitOf } from '#shared/portraits';
import { loadConfig, updateConfig } from '../config/store';
import { assertScopedTurn, trackScopedWrite } from '../profile/barrier';
import { currentUserId } from '../profile/scope';
import { capture } from '../telemetry/analytics';
import { getCharacter, patchCharacter, saveCharacter } from './characters';
import { isShortEnoughToShare } from './cloud/guest';
import { switchShared } from './cloud/parts';
import { checkCreateQuota, recordCreation } from './creationQuota';
import {
  homeCompanions,
  libraryIsFull,
  lockHomeSlots,
  SLOT_LIMIT_REACHED_MESSAGE,
} from './homeSlots';

/**
 * Saves a companion for the user. Expands her persona first, and publishes her if she is public.
 */
export async function saveForUser(
  character: Character,
  { skipExpansion, expandOnly }: SaveOptions = {},
  onProgress?: (progress: ExpansionProgress) => void,
): Promise<Character> {
  const stored = await getCharacter(character.id);
  // Check the limits first, because writing the persona takes a while.
  if (!stored && !expandOnly) await assertMayCreate();
  const written = skipExpansion ? character : await expand(character, stored, onProgress);
  if (expandOnly) return written;
  assertScopedTurn();
  const saved = await trackScopedWrite(store(written, !skipExpansion));
  if (!character.shared || saved.shared || isBuiltIn(saved)) return saved;
  const { publish } = await import('./world/publishing');
  return publish(saved).catch(({ message }: Error) => {
    // A persona that is too long has turned Public off. Say so, because that page has closed.
    const hint = isShortEnoughToShare(saved)
      ? FAILURE_TEXTS.publishLater
      : FAILURE_TEXTS.publishAgain;
    throw new Error(failureText(hint, { why: message }));
  });
}

/** Expands the author's description into a full persona. */
async function expand(
  character: Character,
  stored: Character | null,
  onProgress?: (progress: ExpansionProgress) => void,
): Promise<Character> {
  // Loaded here, because a start of the program doesn't need it.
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

/** Stores a companion. A new one takes a home slot and counts towards the daily limit. */
const store = (character: Character, isExpanded: boolean): Promise<Character> =>
  lockHomeSlots(async () => {
    const stored = await getCharacter(character.id);
    if (!stored) await assertMayCreate();
    // Changes to a public companion must be published before others see them.
    const shared = character.shared && stored?.shared === true && isSameToOthers(character, stored);
    // Another user's companion keeps her owner.
    const owner = character.owner ?? (isBuiltIn(character) ? null : currentUserId());
    const owned = { ...character, owner, shared };
    // If publishing fails or the program ends, the queue publishes her later.
    const wantsPublic = character.shared && isShortEnoughToShare(character);
    const isSwitched = wantsPublic !== (stored?.shared ?? false);
    const draft = (next: Character) =>
      isSwitched ? { ...switchShared(next, wantsPublic), shared } : next;
    const becomes = wantsPublic && !shared ? 'public' : undefined;
    const saved = stored
      ? await patchCharacter(character.id, (current) => draft(withUneditedFields(current, owned)), {
          becomes,
        })
      : await saveCharacter(draft(owned), { becomes });
    if (!saved) throw new Error(FAILURE_TEXTS.noCharacter);
    if (!stored) {
      const source = isExpanded ? 'expander' : 'custom';
      capture('character_created', { source, shared: character.shared });
      await recordCreation();
    }
    return saved;
  });

/** Keeps the fields that no page edits, because they may have changed since the page read them. */
function withUneditedFields(current: Character, edited: Character): Character {
  const { public_id, skin, last_launched, last_chatted, playtime_ms } = current;
  const { cloud_updated_at, edited_at } = current;
  const unedited = {
    public_id,
    skin,
    last_launched,
    last_chatted,
    playtime_ms,
    cloud_updated_at,
    edited_at,
  };
  const { metadata, ...next } = withPortraitOf(current, edited);
  return { ...next, ...unedited, metadata: markSkinPending(metadata, skinPendingOf(current)) };
}

async function assertMayCreate(): Promise<void> {
  if (await libraryIsFull()) throw new Error(SLOT_LIMIT_REACHED_MESSAGE);
  if ((await checkCreateQuota()).blocked) {
    throw new Error(`character creation failed: ${DAILY_LIMIT}`);
  }
}

const isSameToOthers = (a: Character, b: Character): boolean =>
  a.name === b.name &&
  a.persona.source === b.persona.source &&
  // This text decides how she talks to others.
  a.persona.expanded === b.persona.expanded &&
  a.description === b.description;

/** Returns a built-in companion to the home screen. */
export const restoreForUser = (id: string): Promise<void> =>
  lockHomeSlots(async () => {
    const character = await getCharacter(id);
    if (!character) throw new Error(FAILURE_TEXTS.noCharacter);
    if (!isBuiltIn(character)) throw new Error(msg('Only default characters can be restored.'));
    if ((await homeCompanions()).some((companion) => companion.id === id)) return;
    if (await libraryIsFull()) throw new Error(SLOT_LIMIT_REACHED_MESSAGE);
    await updateConfig((config) => ({
      ...config,
      added_default_ids: [...new Set([...config.added_default_ids, id])],
      added_world_ids: [...new Set([...config.added_world_ids, id])],
    }));
  });
