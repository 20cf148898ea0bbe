import { type Message, msg } from '#shared/i18n/message';
import type { VoicePick } from '#shared/voice/choice';
import { isPoolVoiceId } from '#shared/voice/poolVoiceIds';
import type { LibraryVoice, OwnVoice, PoolVoice } from '#shared/voice/voices';

export interface VoiceSelection {
  /** A voice's id, `null` to let Kez pick, or "none". */
  value: string | null;
  /** Describes a chosen voice that isn't one of Kez's. */
  valueOwn?: VoicePick | null;
  onChange: (value: string | null, own: VoicePick | null) => void;
}

interface VoiceGroup {
  key: PoolVoice['gender'];
  title: Message;
  voices: PoolVoice[];
}

const GROUP_ORDER = [
  ['female', msg('Feminine')],
  ['male', msg('Masculine')],
  ['neutral', msg('Neutral')],
] as const;

/** The public library's page, where users can listen to the voices. */
export const ELEVEN_VOICE_LIBRARY_URL = 'https://elevenlabs.io/app/voice-library';

/** The tab of the user's own voices. */
export const OWN_TAB_KEY = 'own';

export const groupVoices = (voices: readonly PoolVoice[]): VoiceGroup[] =>
  GROUP_ORDER.map(([key, title]) => ({
    key,
    title,
    voices: voices.filter(({ gender }) =>
      key === 'neutral' ? gender !== 'female' && gender !== 'male' : gender === key,
    ),
  })).filter((group) => group.voices.length > 0);

/** Returns the new choice. Pressing the chosen voice again clears it, so that Kez picks one. */
export const reduceSelection = (current: string | null, pressed: string): string | null =>
  pressed === current ? null : pressed;

/**
 * Tells whether the chosen voice isn't in the list, for example because it is no longer offered.
 */
export const isUnlistedVoice = (selection: string | null, voices: readonly { id: string }[]) =>
  selection !== null && selection !== 'none' && !voices.some(({ id }) => id === selection);

/** Returns the tab to open. `own` is `null` if there is no tab for the user's own voices. */
export function defaultVoiceTab(
  value: string | null,
  groups: readonly VoiceGroup[],
  own: readonly OwnVoice[] | null,
): string | null {
  const has = (voices: readonly { id: string }[]) => voices.some(({ id }) => id === value);
  const group = groups.find(({ voices }) => has(voices))?.key;
  return group ?? (own?.length ? OWN_TAB_KEY : (groups[0]?.key ?? (own ? OWN_TAB_KEY : null)));
}

export function ownVoicePickFor(id: string | null, own: readonly OwnVoice[]): VoicePick | null {
  const voice = isPoolVoiceId(id) ? undefined : own.find((each) => each.id === id);
  if (!voice) return null;
  return { name: voice.name, ...(voice.gender && { gender: voice.gender }) };
}

export const libraryVoicePick = ({ name, gender }: LibraryVoice): VoicePick => ({
  name,
  ...(gender && { gender }),
  source: 'library',
});
