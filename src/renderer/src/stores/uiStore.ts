import { create } from 'zustand';
import type { Modal, View } from './places';

interface UiState {
  view: View;
  modal: Modal | null;
  /** A game has the whole window. */
  isGameFull: boolean;
  /** Shows a screen, and closes the dialog that led there. */
  navigate(view: View): void;
  openModal(modal: Modal): void;
  closeModal(): void;
}

/** Where the main window is. */
export const useUiStore = create<UiState>()((set) => ({
  view: { kind: 'loading' },
  modal: null,
  isGameFull: false,
  navigate: (view) => set({ view, modal: null }),
  openModal: (modal) => set({ modal }),
  closeModal: () => set({ modal: null }),
}));

/** Makes a button the way to a screen: whoever comes back from there finds the focus on it. */
export const wayTo = (view: View) => ({
  'data-way': JSON.stringify(view),
  onClick: () => useUiStore.getState().navigate(view),
});
