import { create } from 'zustand';
import type { Modal, View } from './places';

interface UiState {
  view: View;
  modal: Modal | null;
  /** A game fills the whole window. */
  isGameFull: boolean;
  /** Shows a screen, and closes any dialog. */
  navigate(view: View): void;
  openModal(modal: Modal): void;
  closeModal(): void;
}

/** The main window's screen and dialog. */
export const useUiStore = create<UiState>()((set) => ({
  view: { kind: 'loading' },
  modal: null,
  isGameFull: false,
  navigate: (view) => set({ view, modal: null }),
  openModal: (modal) => set({ modal }),
  closeModal: () => set({ modal: null }),
}));

/** Makes a button open a screen. When the user returns, the button gets the focus again. */
export const wayTo = (view: View) => ({
  'data-way': JSON.stringify(view),
  onClick: () => useUiStore.getState().navigate(view),
});
