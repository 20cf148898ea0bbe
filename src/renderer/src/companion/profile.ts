import { createContext, use } from 'react';
import type { CharacterOverview } from '#shared/browse';
import type { Character } from '#shared/character';
import type { ProfileTab } from '../stores/places';
import type { ProfileAccess, ProfileKind } from './access';

/** A clip that came with the program, or one that was made for her. */
export interface VoiceSample {
  source: 'bundled' | 'synth';
  outcome: 'played' | 'failed';
}

/** What every row of a companion's page is drawn from. */
export interface Profile {
  companion: Character;
  kind: ProfileKind;
  access: ProfileAccess;
  /** Null until it is known. */
  info: CharacterOverview | null;
  showTab(tab: ProfileTab): void;
  /** Tells analytics what the user does here. */
  act(action: string): void;
  call(way: 'chat' | 'play' | 'invite'): void;
  /** Tells analytics whether a sample of her voice was heard. */
  sampled(result: VoiceSample): void;
  /** Tells analytics which explanation was read. */
  tipOpened(key: string): void;
}

export const ProfileContext = createContext<Profile | null>(null);

export function useProfile(): Profile {
  const profile = use(ProfileContext);
  if (!profile) throw new Error('this belongs on a companion page');
  return profile;
}
