import { create } from 'zustand';
import type { OfferedUpdate, WhatsNew } from '#shared/ipc/program';
import { kez } from '../link/kez';

const RESTART_STUCK_MS = 20_000;

type Rail =
  { kind: 'downloading'; percent: number } | { kind: 'ready' | 'restarting'; version: string };

export type UpdatePopupState =
  | ({ kind: 'available-optional' } & OfferedUpdate)
  | { kind: 'forced' }
  | ({ kind: 'whats-new' } & WhatsNew);

interface UpdateState {
  /** What the rail's foot shows. */
  rail: Rail | null;
  popup: UpdatePopupState | null;
  /** The version that the user has chosen, and now has. */
  toast: WhatsNew | null;
  /** The download that the rail showed came to nothing. */
  hasFailed: boolean;
}

/** What becomes of a new version. */
export const useUpdateStore = create<UpdateState>()(() => ({
  rail: null,
  popup: null,
  toast: null,
  hasFailed: false,
}));
const { getState: get, setState: set } = useUpdateStore;

export const closePopup = () => set({ popup: null });
export const dismissToast = () => set({ toast: null, hasFailed: false });

/** A download that goes on never takes the place of a version that can be had already. */
function setDownloading(percent: number): void {
  const { rail } = get();
  if (!rail || rail.kind === 'downloading')
    set({ rail: { kind: 'downloading', percent }, hasFailed: false });
}

function failDownload(): void {
  if (get().rail?.kind === 'downloading') set({ rail: null, hasFailed: true });
}

function setReady(version: string): void {
  clearTimeout(stuck);
  set(({ popup }) => ({
    rail: { kind: 'ready', version },
    // A restart that was announced and never came.
    popup: popup?.kind === 'forced' ? null : popup,
  }));
}

/** Fetches the version that was offered. */
export function updateNow(): void {
  closePopup();
  setDownloading(0);
  kez.downloadUpdate().catch(failDownload);
}

let stuck: ReturnType<typeof setTimeout> | undefined;

/** Restarts into the version that is ready; the button comes back if nothing comes of it. */
export function restart(): void {
  const { rail } = get();
  if (rail?.kind !== 'ready') return;
  const { version } = rail;
  const comeBack = () => {
    if (get().rail?.kind === 'restarting') setReady(version);
  };
  set({ rail: { kind: 'restarting', version } });
  stuck = setTimeout(comeBack, RESTART_STUCK_MS);
  kez.installUpdate().catch(comeBack);
}

/** Whoever chose the update has read its notes, so a line will do. */
export function showWhatsNew(news: WhatsNew): void {
  if (news.brief) set({ toast: news });
  else set({ popup: { kind: 'whats-new', ...news } });
}

kez.onUpdateAvailable((offer) => set({ popup: { kind: 'available-optional', ...offer } }));
kez.onUpdateProgress(({ percent }) => setDownloading(percent));
kez.onUpdateDownloaded(({ forced, version }) => {
  if (!forced) setReady(version);
  else set({ rail: null, popup: { kind: 'forced' } });
});
kez.onUpdateError(failDownload);
// Also of a version that was on its way, or ready: it is no longer wanted.
kez.onUpdateNotAvailable(() =>
  set(({ popup }) => ({ rail: null, popup: popup?.kind === 'whats-new' ? popup : null })),
);
kez.onWhatsNew(showWhatsNew);
