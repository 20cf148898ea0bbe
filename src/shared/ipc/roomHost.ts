import { type Arrival, type ArrivedReport, sanitizeArrivedReport } from '../entrance/arrival';
import type { AvatarMethod } from '../entrance/avatarCalls';
import type { DockAction, DockButton, DockState } from '../entrance/dock';
import type { DesktopLine } from '../entrance/line';
import type { Rect } from '../entrance/rect';
import type { AvatarManifest } from '../faces/storedAvatar';
import { clamp } from '../numbers';
import type { HostRoom } from '../rooms/pack';
import type { Kez } from './contract';
import { type Methods, nameChannels, push, request, send, signal } from './entry';

/** A press on her, once it is clear what it was. */
export type Poke = 'click' | 'dblclick' | 'drag';

/** A line with its number, which no other line of this process has. */
export type HostLine = DesktopLine & { id: number };

const number = (value: unknown) => (Number.isFinite(value) ? (value as number) : 0);
const isTrue = (value: unknown) => value === true;
const boxOf = ({ x, y, w, h }: Rect): Rect => ({
  x: number(x),
  y: number(y),
  w: number(w),
  h: number(h),
});

const DOCK_BUTTONS_MAX = 8;

/** What the room's page on the desktop finds as `window.kezRoomHost`. */
export const kezRoomHost = {
  room: push<HostRoom>().as('onRoom'),
  /** How many frames a second it may draw; none while nobody sees them. */
  fps: push<number>().readWith(number).as('onFps'),
  poke: push<Poke>().as('onPoke'),
  /** Where she is in the page. */
  box: send<(box: Rect | null) => void>()
    .pack((box) => (box ? boxOf(box) : null))
    .as('setBox'),
  /** How many frames were drawn so far. */
  frames: send<(count: number) => void>().pack(number).as('frames'),
  firstFrame: send<() => void>().as('firstFrame'),
  /** The page listens, and wants the room. */
  ready: send<() => void>().as('ready'),
  /** She is in a chat. */
  busy: push<boolean>().readWith(isTrue).as('onBusy'),
  /** What the system's own bars leave of the display, in the page. */
  layout: push<{ workArea: Rect }>().as('onLayout'),
  dockState: push<DockState>().as('onDockState'),
  dockPress: push<DockAction>().as('onDockPress'),
  dock: send<(buttons: DockButton[] | null) => void>()
    .pack((buttons) =>
      Array.isArray(buttons)
        ? buttons.slice(0, DOCK_BUTTONS_MAX).map(({ id, ...box }) => ({ id, ...boxOf(box) }))
        : null,
    )
    .as('setDock'),
  /** What a press on the dock was confirmed to be. */
  dockAction: send<(action: DockAction) => void>().as('dockAction'),
  line: push<HostLine>().as('onLine'),
  /** Her voice plays in the main window. */
  voice: push<boolean>().readWith(isTrue).as('onVoice'),
  /** How loud it is, 0 to 1. */
  level: push<number>()
    .readWith((level) => clamp(number(level), 0, 1))
    .as('onLevel'),
  /** The pointer is near the dock. */
  hover: push<boolean>().readWith(isTrue).as('onHover'),
  press: signal().as('onPress'),
  arrival: push<Arrival>().as('onArrival'),
  arrived: send<(report: ArrivedReport) => void>().pack(sanitizeArrivedReport).as('arrived'),
};

/** What draws her there calls the same as elsewhere, and finds it on `window.kez`. */
export const roomAvatar = {
  avatarManifest: push<{ characterId: string; manifest: AvatarManifest | null }>().as(
    'onAvatarManifest',
  ),
  /** Where the pointer is around her face: -1 to 1, to the right and upwards. */
  cursor: push<{ x: number; y: number }>()
    .readWith((cursor) => {
      const { x, y } = Object(cursor);
      return { x: number(x), y: number(y) };
    })
    .as('onAvatarOverlayCursor'),
  call: request<(method: AvatarMethod, args: string[]) => unknown>().as('call'),
};

/** Every channel between the room's page and the process that shows it. */
export const KEZLINK_HOST_CHANNELS = nameChannels({
  kezlinkHost: { ...kezRoomHost, ...roomAvatar },
}).kezlinkHost;

export type KezRoomHost = Methods<{ kezlinkHost: typeof kezRoomHost }>;

/** The part of `kez` that draws her. */
export type RoomKez = Pick<
  Kez,
  | 'avatarGet'
  | 'avatarModelFiles'
  | 'onAvatarManifest'
  | 'onAvatarOverlayCursor'
  | 'facepackForCharacter'
  | 'facepackManifest'
  | 'facepackFile'
  | 'kezlinkAnimaShown'
  | 'kezlinkAnimaCutout'
>;
