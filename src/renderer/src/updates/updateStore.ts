import { create } from 'zustand';
import { codeOf } from '#shared/codedError';
import type { OfferedUpdate, WhatsNew } from '#shared/ipc/program';
import { kez } from '../link/kez';

const RESTART_STUCK_MS = 20_000;

type Rail =
  { kind: 'downloading'; percent: number } | { kind: 'ready' | 'restarting'; version: string };

export type UpdatePopupState =
  | ({ kind: 'available-optional' } & OfferedUpdate)
  | { kind: 'forced' }
  | ({ kind: 'whats-new' } & WhatsNew);

export type UpdateFailure = 'download' | 'start' | 'place';

interface UpdateState {
  /** The state of the update button on the rail. */
  rail: Rail | null;
  popup: UpdatePopupState | null;
  /** The version that was just installed at the user's request. */
  toast: WhatsNew | null;
  /** Why there is no update: its download or start failed, or macOS can't replace Kez here. */
  failure: UpdateFailure | null;
}

/** The state of a new version. */
export const useUpdateStore = create<UpdateState>()(() => ({
  rail: null,
  popup: null,
  toast: null,
  failure: null,
}));
const { getState: get, setState: set } = useUpdateStore;

export const closePopup = () => set({ popup: null });
export const dismissToast = () => set({ toast: null, failure: null });

/** Shows a download's progress, unless an update is already offered or ready. */
function setDownloading(percent: number): void {
  const { rail } = get();
  if (!rail || rail.kind === 'downloading')
    set({ rail: { kind: 'downloading', percent }, failure: null });
}

function failDownload(error: unknown): void {
  const isDownloading = get().rail?.kind === 'downloading';
  if (codeOf(error) === 'UPDATE_ON_READ_ONLY_DISK') set({ rail: null, failure: 'place' });
  else if (isDownloading) set({ rail: null, failure: 'download' });
}

function setReady(version: string): void {
  clearTimeout(stuck);
  set(({ popup }) => ({
    rail: { kind: 'ready', version },
    // Close the announcement of a restart that didn't happen.
    popup: popup?.kind === 'forced' ? null : popup,
  }));
}

/** Downloads the offered version. */
export function updateNow(): void {
  closePopup();
  setDownloading(0);
  kez.downloadUpdate().catch(failDownload);
}

let stuck: ReturnType<typeof setTimeout> | undefined;

/** Restarts into the new version. If that fails, the button returns, and the user learns why. */
export function restart(): void {
  const { rail } = get();
  if (rail?.kind !== 'ready') return;
  const { version } = rail;
  const restoreButton = () => {
    if (get().rail?.kind !== 'restarting') return;
    setReady(version);
    set({ failure: 'start' });
  };
  set({ rail: { kind: 'restarting', version } });
  stuck = setTimeout(restoreButton, RESTART_STUCK_MS);
  kez.installUpdate().catch(restoreButton);
}

/**
 * Users who chose the update have already read the notes, so show them only a short notification.
 */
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
// Also drop a version that was being downloaded or ready: it is no longer wanted.
kez.onUpdateNotAvailable(() =>
  set(({ popup }) => ({ rail: null, popup: popup?.kind === 'whats-new' ? popup : null })),
);
kez.onWhatsNew(showWhatsNew);
