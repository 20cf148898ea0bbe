import { create } from 'zustand';
import type { UserConfig } from '#shared/config';
import type { GameId } from '#shared/ipc/gameIpc';
import type { LanHost, LanHostWarning } from '#shared/lanHost';
import type { ThemeMode } from '../app/theme';

export type View =
  | {
      kind:
        | 'loading'
        | 'juk-meet'
        | 'auth-choice'
        | 'skin-setup'
        | 'home'
        | 'awaken'
        | 'settings'
        | 'coming-soon';
    }
  | { kind: 'onboard'; signin?: boolean }
  | { kind: 'onboarding'; isReonboard: boolean }
  | { kind: 'juk-prefs'; next: 'awaken' | 'settings' }
  | { kind: 'add-character'; importFirst?: boolean }
  | { kind: 'character'; id: string }
  | { kind: 'chat' | 'voice-call' | 'draw' | 'unique-reveal'; characterId: string }
  | { kind: 'credits'; tab?: 'kez' | 'chatgpt' | 'mykeys'; useChatgptPlan?: boolean };

export type Modal =
  | { kind: 'mc-setup'; tab?: string; searching?: boolean }
  | { kind: 'summon-conflict'; attemptedName: string; conflictName: string; username: string }
  | {
      kind: 'lan-host-warning';
      characterId: string;
      warning: LanHostWarning;
      host: Partial<LanHost>;
      fromChat: boolean;
    }
  | { kind: 'unsupported-version' | 'modded-host'; characterId: string; message: string }
  | { kind: 'lan-not-open' | 'games-picker'; characterId: string }
  | { kind: 'bot-crash'; characterId: string; game: GameId }
  | { kind: 'game-setup'; game: GameId }
  | { kind: 'game-error'; game: GameId; characterId: string; error: string; message: string }
  | { kind: 'share-screen'; characterId: string; game?: string; manual?: boolean }
  | { kind: 'backseat-game'; characterId: string; gameId: string; query?: string }
  | { kind: 'cross-launch'; characterId: string; fromId: string; fromName: string; toName: string };

type HomeTab = 'home' | 'world';
type AvatarMode = NonNullable<UserConfig['avatar_mode']>;
type AvatarPrefs = NonNullable<UserConfig['avatar_prefs']>;

/** What the configuration decides; the screens that change these save them there too. */
interface Preferences {
  themeMode: ThemeMode;
  devConsoleVisible: boolean;
  /** Companions' replies appear with the pauses of somebody typing. */
  realisticTyping: boolean;
  analyticsOptOut: boolean;
  chatPanelHidden: boolean;
  callCaptions: boolean;
  avatarMode: AvatarMode;
  avatarPrefsByCharacter: AvatarPrefs;
  convoStartersEnabled: boolean;
  /** A companion without an entry gets a backdrop when it has a scene. */
  callBackdropByCharacter: Record<string, boolean>;
  backgroundImage: string | null;
  backgroundOpacity: number;
  backgroundBrightness: number;
}

interface UiFields extends Preferences {
  view: View;
  modal: Modal | null;
  homeTab: HomeTab;
  homeGreetingDismissed: boolean;
  /** The companion whose chat opened the current page. */
  chatReturnId: string | null;
  pendingSummonId: string | null;
  pendingSummonGame: GameId;
  pendingSummonReturnToChat: boolean;
  /** A game bot has told that its model sees. */
  visionCapable: boolean;
  /** Whether the chat model sees images; "unknown" counts as seeing. */
  llmVision: 'yes' | 'no' | 'unknown';
  /** Null for the hosted service and Anthropic. */
  llmModel: string | null;
  /** Null for the hosted service. */
  llmProvider: string | null;
  callMuted: boolean;
  callDeafened: boolean;
  /** Makes the picture load again when a new one has the name of the old. */
  backgroundBust: number;
  gameFullscreen: boolean;
}

/** `setCallMuted(value)` for `callMuted`, and so on. */
type Setters<Name extends keyof UiFields> = {
  [N in Name as `set${Capitalize<N>}`]: (value: UiFields[N]) => void;
};

interface UiActions
  extends Setters<
    | 'themeMode'
    | 'devConsoleVisible'
    | 'realisticTyping'
    | 'analyticsOptOut'
    | 'chatPanelHidden'
    | 'callCaptions'
    | 'avatarMode'
    | 'convoStartersEnabled'
    | 'backgroundImage'
    | 'backgroundOpacity'
    | 'backgroundBrightness'
    | 'homeTab'
    | 'chatReturnId'
    | 'pendingSummonGame'
    | 'pendingSummonReturnToChat'
    | 'visionCapable'
    | 'llmVision'
    | 'llmModel'
    | 'llmProvider'
    | 'callMuted'
    | 'callDeafened'
    | 'gameFullscreen'
  > {
  /** Shows a screen, and closes the dialog that led there. */
  navigate(view: View): void;
  openModal(modal: Modal): void;
  closeModal(): void;
  setPendingSummon(characterId: string | null): void;
  setAvatarPrefs(prefs: AvatarPrefs): void;
  setAvatarPrefsFor(characterId: string, prefs: AvatarPrefs[string]): void;
  setCallBackdropPrefs(backdrops: Record<string, boolean>): void;
  setCallBackdropFor(characterId: string, on: boolean): void;
  endCall(): void;
}

/** Where the main window is, and how its user likes it. */
export const useUiStore = create<UiFields & UiActions>()((set) => ({
  view: { kind: 'loading' },
  modal: null,
  themeMode: 'system',
  pendingSummonId: null,
  pendingSummonReturnToChat: false,
  pendingSummonGame: 'minecraft',
  homeTab: 'home',
  devConsoleVisible: false,
  realisticTyping: true,
  analyticsOptOut: false,
  chatPanelHidden: false,
  visionCapable: false,
  llmVision: 'unknown',
  llmModel: null,
  llmProvider: null,
  homeGreetingDismissed: false,
  chatReturnId: null,
  callMuted: false,
  callDeafened: false,
  callCaptions: false,
  avatarMode: 'off',
  avatarPrefsByCharacter: {},
  convoStartersEnabled: true,
  callBackdropByCharacter: {},
  backgroundImage: null,
  backgroundOpacity: 0.5,
  backgroundBrightness: 1,
  backgroundBust: 0,
  gameFullscreen: false,

  navigate: (view) =>
    set((s) => ({
      view,
      modal: null,
      homeGreetingDismissed: s.homeGreetingDismissed || view.kind !== 'home',
    })),
  openModal: (modal) => set({ modal }),
  closeModal: () => set({ modal: null }),
  setHomeTab: (homeTab) =>
    set((s) => ({
      homeTab,
      homeGreetingDismissed: s.homeGreetingDismissed || homeTab === 'world',
    })),
  setBackgroundImage: (backgroundImage) =>
    set((s) => ({ backgroundImage, backgroundBust: s.backgroundBust + 1 })),
  setAvatarPrefs: (avatarPrefsByCharacter) => set({ avatarPrefsByCharacter }),
  setAvatarPrefsFor: (characterId, prefs) =>
    set((s) => ({
      avatarPrefsByCharacter: { ...s.avatarPrefsByCharacter, [characterId]: prefs },
    })),
  setCallBackdropPrefs: (callBackdropByCharacter) => set({ callBackdropByCharacter }),
  setCallBackdropFor: (characterId, on) =>
    set((s) => ({
      callBackdropByCharacter: { ...s.callBackdropByCharacter, [characterId]: on },
    })),
  endCall: () => set({ callMuted: false, callDeafened: false }),

  setThemeMode: (themeMode) => set({ themeMode }),
  setDevConsoleVisible: (devConsoleVisible) => set({ devConsoleVisible }),
  setRealisticTyping: (realisticTyping) => set({ realisticTyping }),
  setAnalyticsOptOut: (analyticsOptOut) => set({ analyticsOptOut }),
  setChatPanelHidden: (chatPanelHidden) => set({ chatPanelHidden }),
  setCallCaptions: (callCaptions) => set({ callCaptions }),
  setAvatarMode: (avatarMode) => set({ avatarMode }),
  setConvoStartersEnabled: (convoStartersEnabled) => set({ convoStartersEnabled }),
  setBackgroundOpacity: (backgroundOpacity) => set({ backgroundOpacity }),
  setBackgroundBrightness: (backgroundBrightness) => set({ backgroundBrightness }),
  setChatReturnId: (chatReturnId) => set({ chatReturnId }),
  setPendingSummon: (pendingSummonId) => set({ pendingSummonId }),
  setPendingSummonGame: (pendingSummonGame) => set({ pendingSummonGame }),
  setPendingSummonReturnToChat: (pendingSummonReturnToChat) => set({ pendingSummonReturnToChat }),
  setVisionCapable: (visionCapable) => set({ visionCapable }),
  setLlmVision: (llmVision) => set({ llmVision }),
  setLlmModel: (llmModel) => set({ llmModel }),
  setLlmProvider: (llmProvider) => set({ llmProvider }),
  setCallMuted: (callMuted) => set({ callMuted }),
  setCallDeafened: (callDeafened) => set({ callDeafened }),
  setGameFullscreen: (gameFullscreen) => set({ gameFullscreen }),
}));

/** Reads the preferences out of a configuration: `useUiStore.setState(preferencesIn(config))`. */
export const preferencesIn = (config: UserConfig): Preferences => ({
  themeMode: config.theme_mode,
  devConsoleVisible: config.dev_console_visible,
  realisticTyping: config.realistic_typing,
  analyticsOptOut: config.analytics_opt_out ?? false,
  chatPanelHidden: config.chat_panel_hidden,
  callCaptions: config.call_captions,
  avatarMode: effectiveAvatarMode(config),
  avatarPrefsByCharacter: config.avatar_prefs ?? {},
  convoStartersEnabled: config.call_convo_starters ?? true,
  callBackdropByCharacter: config.call_backdrop ?? {},
  backgroundImage: config.background_image,
  backgroundOpacity: config.background_opacity ?? 0.5,
  backgroundBrightness: config.background_brightness ?? 1,
});

/** An older switch decides while the mode was never chosen. */
const effectiveAvatarMode = (config: UserConfig): AvatarMode =>
  config.avatar_mode ?? (config.call_overlay_enabled ? 'activity' : 'off');
