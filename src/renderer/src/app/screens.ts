import type { ScreenName } from '#shared/screens';
import { BootSplash } from '../frame/BootSplash';
import { CharactersScreen } from '../home/CharactersScreen';
import { type Asked, type Entry, lazily } from './tables';

// `navigate({ kind: 'chat', characterId })` follows from the name of an entry and the properties of
// its component.

/** Their names stand with what the guide tells people about them. */
type Screens = Partial<Record<ScreenName, Entry>>;

const BESIDE_RAIL = {
  // In the order of the alphabet.
  'add-character': lazily(() => import('../companion/create/AddCharacterScreen')),
  awaken: lazily(() => import('../companion/create/AwakenScreen')),
  character: lazily(() => import('../companion/CharacterPage')),
  chat: lazily(() => import('../chat/ChatScreen')),
  credits: lazily(() => import('../playtime/PlaytimeScreen')),
  home: CharactersScreen,
  settings: lazily(() => import('../settings/SettingsScreen')),
  'voice-call': lazily(() => import('../chat/VoiceCallScreen')),
  world: lazily(() => import('../world/WorldScreen')),
} satisfies Screens;

/** Screens that nobody leaves halfway. */
export const WITHOUT_RAIL = {
  // In the order of the alphabet.
  'auth-choice': lazily(() => import('../account/AuthChoiceScreen')),
  onboarding: lazily(() => import('../onboarding/OnboardingScreen')),
  'room-editor': lazily(() => import('../editor/RoomEditorScreen')),
  'unique-reveal': lazily(() => import('../meet/UniqueRevealScreen')),
} satisfies Screens;

/** The whole page is theirs: no strip, banner or dialog shows with them. */
export const ALONE = {
  // In the order of the alphabet.
  'juk-meet': lazily(() => import('../meet/MeetScreen')),
  'juk-prefs': lazily(() => import('../meet/PreferencesScreen')),
  loading: BootSplash,
  onboard: lazily(() => import('../onboarding/OnboardScreen')),
} satisfies Screens;

export const SCREENS = { ...BESIDE_RAIL, ...WITHOUT_RAIL, ...ALONE };

export type View = Asked<typeof SCREENS>;
