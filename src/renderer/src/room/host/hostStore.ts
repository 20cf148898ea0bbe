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
  /** The most frames a second that may be drawn; none while nobody sees them. */
  fps: number;
  /** She is in a chat. */
  busy: boolean;
  /** Her voice plays in the main window. */
  voice: boolean;
  /** What the system's own bars leave of the page. */
  workArea: Rect | null;
  dock: DockState;
  isNearDock: boolean;
  arrival: Arrival | null;
  /** Where she is in the page. */
  herBox: Rect | null;
}

/** What the room on the desktop is told by the program. */
export const useHost = create<HostState>()(() => ({
  room: null,
  fps: 0,
  busy: false,
  voice: false,
  workArea: null,
  dock: { deafened: false, offer: 'none' },
  isNearDock: false,
  arrival: null,
  herBox: null,
}));
const { getState: get, setState: set } = useHost;

function takeRoom(room: HostRoom): void {
  const last = get().room;
  if (room.uiLanguage !== last?.uiLanguage) {
    const system = uiLanguageForLocale(navigator.language) ?? 'en';
    void useLangStore.getState().setLang(isUiLanguage(room.uiLanguage) ? room.uiLanguage : system);
  }
  // Whoever draws the same pack again draws less.
  const isSamePack = room.pack?.id === last?.pack?.id && room.pack?.rev === last?.pack?.rev;
  set({ room: isSamePack ? { ...room, pack: last?.pack ?? null } : room });
}

/** She doesn't stay away if nobody says how she arrives. */
const ARRIVAL_MS = 4000;

let report: ArrivedReport | null = null;

function takeArrival(arrival: Arrival): void {
  if (get().arrival?.mode !== 'show') set({ arrival });
  // Whoever decides only now hasn't heard yet that she is here.
  else if (report && (arrival.mode === 'enter' || arrival.mode === 'show'))
    roomHost.arrived(report);
}

/** She is in her room, and stays as long as the page does. */
export function arrive(how: ArrivedReport): void {
  const { arrival } = get();
  report = how;
  if (arrival) set({ arrival: { mode: 'show', trigger: arrival.trigger } });
  roomHost.arrived(how);
}

/** Tells where she is, if she moved. */
export function placeCompanion(herBox: Rect | null): void {
  if (isSameBox(herBox, get().herBox)) return;
  set({ herBox });
  roomHost.setBox(herBox);
}

/** Whether nobody would see the difference. */
export function isSameBox(a: Rect | null, b: Rect | null): boolean {
  if (!a || !b) return a === b;
  return (['x', 'y', 'w', 'h'] as const).every((side) => Math.abs(a[side] - b[side]) < 1);
}

/** Listens from now on, and asks for the room. */
export function followHost(): void {
  roomHost.onRoom(takeRoom);
  roomHost.onFps((fps) => set({ fps }));
  roomHost.onBusy((busy) => set({ busy }));
  roomHost.onVoice((voice) => set({ voice }));
  roomHost.onLayout(({ workArea }) => set({ workArea }));
  roomHost.onDockState((dock) => set({ dock }));
  roomHost.onHover((isNearDock) => set({ isNearDock }));
  roomHost.onArrival(takeArrival);
  roomHost.ready();
  setTimeout(() => {
    if (!get().arrival) set({ arrival: { mode: 'show', trigger: 'restore' } });
  }, ARRIVAL_MS);
}
