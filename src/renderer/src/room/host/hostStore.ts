import { create } from 'zustand';
import type { Arrival, ArrivedReport } from '#shared/entrance/arrival';
import type { DockState } from '#shared/entrance/dock';
import type { Rect } from '#shared/entrance/rect';
import { isUiLanguage, uiLanguageForLocale } from '#shared/i18n/languages';
import type { HostRoom } from '#shared/rooms/pack';
import { useLangStore } from '../../i18n/lang';
import { roomHost } from './roomHost';

interface HostState {
  room: HostRoom | null;
  /** The maximum frame rate; 0 while the desktop is covered. */
  fps: number;
  /** The companion is chatting. */
  busy: boolean;
  /** The companion's voice is playing in the main window. */
  voice: boolean;
  /** The part of the page that isn't covered by the system's bars. */
  workArea: Rect | null;
  dock: DockState;
  isNearDock: boolean;
  arrival: Arrival | null;
  /** The companion's position in the page. */
  companionBox: Rect | null;
}

/** The state that the program sends to the room on the desktop. */
export const useHost = create<HostState>()(() => ({
  room: null,
  fps: 0,
  busy: false,
  voice: false,
  workArea: null,
  dock: { deafened: false, offer: 'none' },
  isNearDock: false,
  arrival: null,
  companionBox: null,
}));
const { getState: get, setState: set } = useHost;

function onRoom(room: HostRoom): void {
  const last = get().room;
  if (room.uiLanguage !== last?.uiLanguage) {
    const system = uiLanguageForLocale(navigator.language) ?? 'en';
    void useLangStore.getState().setLang(isUiLanguage(room.uiLanguage) ? room.uiLanguage : system);
  }
  // Keep the old pack object, to avoid redrawing everything.
  const isSamePack = room.pack?.id === last?.pack?.id && room.pack?.rev === last?.pack?.rev;
  set({ room: isSamePack ? { ...room, pack: last?.pack ?? null } : room });
}

/** Show the companion after this time, even if the program hasn't said how she arrives. */
const ARRIVAL_MS = 4000;

let report: ArrivedReport | null = null;

function onArrival(arrival: Arrival): void {
  if (get().arrival?.mode !== 'show') set({ arrival });
  // The program decided only after the companion had appeared, so report her arrival again.
  else if (report && (arrival.mode === 'enter' || arrival.mode === 'show'))
    roomHost.arrived(report);
}

/** Notes and reports that the companion has arrived. She stays as long as the page does. */
export function arrive(details: ArrivedReport): void {
  const { arrival } = get();
  report = details;
  if (arrival) set({ arrival: { mode: 'show', trigger: arrival.trigger } });
  roomHost.arrived(details);
}

/** Reports the companion's position if it has changed. */
export function placeCompanion(companionBox: Rect | null): void {
  if (isSameBox(companionBox, get().companionBox)) return;
  set({ companionBox });
  roomHost.setBox(companionBox);
}

/** Whether two boxes differ by less than a pixel. */
export function isSameBox(a: Rect | null, b: Rect | null): boolean {
  if (!a || !b) return a === b;
  return (['x', 'y', 'w', 'h'] as const).every((side) => Math.abs(a[side] - b[side]) < 1);
}

/** Subscribes to the host, and asks for the room. */
export function followHost(): void {
  roomHost.onRoom(onRoom);
  roomHost.onFps((fps) => set({ fps }));
  roomHost.onBusy((busy) => set({ busy }));
  roomHost.onVoice((voice) => set({ voice }));
  roomHost.onLayout(({ workArea }) => set({ workArea }));
  roomHost.onDockState((dock) => set({ dock }));
  roomHost.onHover((isNearDock) => set({ isNearDock }));
  roomHost.onArrival(onArrival);
  roomHost.ready();
  setTimeout(() => {
    if (!get().arrival) set({ arrival: { mode: 'show', trigger: 'restore' } });
  }, ARRIVAL_MS);
}
