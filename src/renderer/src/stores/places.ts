import type { GameSelection } from '#shared/backseat/games';
import type { GameId } from '#shared/games/names';
import type { Message } from '#shared/i18n/message';
import type { LanHost, LanHostWarning } from '#shared/minecraft/lanHost';
import type { EditorOpenedFrom } from '#shared/rooms/stage';
import type { ScreenName } from '#shared/screens';
import type { Play } from './playing';

/** What stands on a companion's page, tab by tab. */
export type ProfileTab =
  'look' | 'voice' | 'personality' | 'games' | 'razodadad' | 'more' | 'overview' | 'settings';

/** The ways to a model. */
export type PlaytimeTab = 'kez' | 'chatgpt' | 'mykeys';

/** Where the user began to move somebody onto the desktop. */
export type FlowEntry = 'button' | 'gear' | 'tour' | 'dock';

/** Every screen has its name where the guide tells people about it. */
type Known<Place extends { kind: ScreenName }> = Place;

/** A screen, and what it has to be told. `app/screens.ts` says what draws it. */
export type View = Known<
  // In the order of the alphabet.
  | {
      kind: 'add-character';
      /** Begins with what she is to remember from elsewhere. */
      importFirst?: boolean;
    }
  | { kind: 'auth-choice' }
  | { kind: 'awaken' }
  | {
      kind: 'character';
      characterId: string;
      /** Where her page was opened, and leads back to. */
      from?: 'library' | 'chat' | 'world';
      tab?: ProfileTab | null;
    }
  | { kind: 'chat'; characterId: string }
  | {
      kind: 'credits';
      /** The way in use, if none is asked for. */
      tab?: PlaytimeTab;
      /** Offers the user's ChatGPT plan to the companions. */
      useChatgptPlan?: boolean;
    }
  | { kind: 'draw'; characterId: string }
  | { kind: 'home' }
  | { kind: 'juk-meet' }
  | {
      kind: 'juk-prefs';
      /** Where the user came from. */
      next: 'settings' | 'awaken';
    }
  | { kind: 'loading' }
  | {
      kind: 'onboard';
      /** Asks whoever was here before to sign in, without the guide. */
      signin?: boolean;
    }
  | { kind: 'onboarding' }
  | {
      kind: 'room-editor';
      characterId: string;
      openedFrom?: EditorOpenedFrom;
      /** It lies over her room on the desktop. */
      desktop?: boolean;
    }
  | { kind: 'settings' }
  | {
      /** Minecraft is prepared for companions, before anybody asks for it. */
      kind: 'skin-setup';
    }
  | { kind: 'unique-reveal'; characterId: string }
  | { kind: 'voice-call'; characterId: string }
  | { kind: 'world' }
>;

/** What opens over a screen, and what it has to be told. `app/dialogs.ts` says what draws it. */
export type Modal =
  // In the order of the alphabet.
  | {
      /** The user plays, and she watches. */
      kind: 'backseat-game';
      characterId: string;
      gameId: string;
      /** Which of its worlds they have named already. */
      query?: string;
    }
  | {
      /** Something ended her game. */
      kind: 'bot-crash';
      characterId: string;
      game: GameId;
      error: string;
      message: string;
    }
  | {
      kind: 'creation-limit';
      /** When the next companion can be made, where it is known. */
      resetsAt?: string;
    }
  | { kind: 'delete-account'; accountEmail: string }
  | {
      kind: 'game-error';
      characterId: string;
      game: GameId;
      error: string;
      message: string;
      /** She was in the game already. */
      midSession?: boolean;
    }
  | {
      /** There is no world yet that she could join. */
      kind: 'game-setup';
      characterId: string;
      game: GameId;
    }
  | { kind: 'games-picker'; characterId: string }
  | {
      /** The user's Minecraft world may not be for her, or not for her looks. */
      kind: 'lan-host-warning';
      characterId: string;
      warning: LanHostWarning;
      host: LanHost;
    }
  | { kind: 'lan-not-open'; characterId: string }
  | {
      /** Waits for a Minecraft world that she could join. */
      kind: 'mc-setup';
      characterId: string;
    }
  | {
      /** Her Minecraft world wants mods that she can't have. */
      kind: 'modded-host';
      characterId: string;
      message: string;
    }
  | {
      kind: 'move-in';
      characterId: string;
      /** She has no room yet, somebody else lives there, or it didn't work just now. */
      reason: 'first_room' | 'swap' | 'retry';
      entry: FlowEntry;
    }
  | {
      /** Shows her something of the user's screen. */
      kind: 'share-screen';
      characterId: string;
      game?: GameSelection;
      /** The user chooses the window, also where it could be found. */
      manual?: boolean;
    }
  | {
      kind: 'sign-in';
      /** What needs the account, such as "share this companion". */
      framingLabel?: string;
    }
  | {
      /** Two companions would have one name in a Minecraft world. */
      kind: 'summon-conflict';
      characterId: string;
      /** Who is there already. */
      otherId: string;
    }
  | {
      kind: 'switch-games';
      characterId: string;
      /** What goes on with her. */
      play: Play;
      /** The name of the game that is to begin, and what begins it. */
      to: Message;
      start: () => void;
    }
  | {
      /** Her Minecraft world has a version that companions can't join. */
      kind: 'unsupported-version';
      characterId: string;
      message: string;
    };
