import { createContext, use } from 'react';
import type { CharacterOverview } from '#shared/browse';
import type { Character } from '#shared/character';
import type { ProfileTab } from '../stores/places';
import type { ProfileAccess, ProfileKind } from './access';

/** Whether a bundled clip or a generated one was played. */
export interface VoiceSample {
  source: 'bundled' | 'synth';
  outcome: 'played' | 'failed';
}

/** What the rows of a companion's page need. */
export interface Profile {
  companion: Character;
  kind: ProfileKind;
  access: ProfileAccess;
  /** `null` until loaded. */
  info: CharacterOverview | null;
  showTab(tab: ProfileTab): void;
  /** Tracks an action on this page. */
  trackAction(action: string): void;
  trackButton(cta: 'chat' | 'play' | 'invite'): void;
  /** Tracks whether a sample of her voice could be played. */
  trackSample(result: VoiceSample): void;
  /** Tracks that an explanation was opened. */
  trackTip(key: string): void;
}

export const ProfileContext = createContext<Profile | null>(null);

export function useProfile(): Profile {
  const profile = use(ProfileContext);
  if (!profile) throw new Error('this belongs on a companion page');
  return profile;
}
