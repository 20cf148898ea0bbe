import { create } from 'zustand';
import type { GameId } from '#shared/ipc/gameIpc';
import type { LanHost, LanHostWarning } from '#shared/lanHost';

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

interface UiState {
  view: View;
  modal: Modal | null;
  /** Shows a screen, and closes the dialog that led there. */
  navigate(view: View): void;
  openModal(modal: Modal): void;
  closeModal(): void;
}

/** Where the main window is. */
export const useUiStore = create<UiState>()((set) => ({
  view: { kind: 'loading' },
  modal: null,
  navigate: (view) => set({ view, modal: null }),
  openModal: (modal) => set({ modal }),
  closeModal: () => set({ modal: null }),
}));
