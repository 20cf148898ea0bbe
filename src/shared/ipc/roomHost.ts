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

/** The kind of a press on the companion. */
export type Poke = 'click' | 'dblclick' | 'drag';

/** A line with an id that is unique in this process. */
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

/** The channels behind `window.kezRoomHost` in the room's page. */
export const kezRoomHost = {
  room: push<HostRoom>().as('onRoom'),
  /** The maximum frame rate; 0 while the room is hidden. */
  fps: push<number>().readWith(number).as('onFps'),
  poke: push<Poke>().as('onPoke'),
  /** The companion's position in the page. */
  box: send<(box: Rect | null) => void>()
    .pack((box) => (box ? boxOf(box) : null))
    .as('setBox'),
  /** The number of frames drawn so far. */
  frames: send<(count: number) => void>().pack(number).as('frames'),
  firstFrame: send<() => void>().as('firstFrame'),
  /** The page is ready for the room. */
  ready: send<() => void>().as('ready'),
  /** Whether the companion is busy in a chat. */
  busy: push<boolean>().readWith(isTrue).as('onBusy'),
  /** The part of the display without the system's bars, in the page's coordinates. */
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
  /** The action of a dock button that was pressed. */
  dockAction: send<(action: DockAction) => void>().as('dockAction'),
  line: push<HostLine>().as('onLine'),
  /** Whether the companion's voice is playing in the main window. */
  voice: push<boolean>().readWith(isTrue).as('onVoice'),
  /** The loudness of the companion's voice, from 0 to 1. */
  level: push<number>()
    .readWith((level) => clamp(number(level), 0, 1))
    .as('onLevel'),
  /** Whether the pointer is near the dock. */
  hover: push<boolean>().readWith(isTrue).as('onHover'),
  press: signal().as('onPress'),
  arrival: push<Arrival>().as('onArrival'),
  arrived: send<(report: ArrivedReport) => void>().pack(sanitizeArrivedReport).as('arrived'),
};

/** The channels behind the part of `window.kez` that draws the companion in her room. */
export const roomAvatar = {
  avatarManifest: push<{ characterId: string; manifest: AvatarManifest | null }>().as(
    'onAvatarManifest',
  ),
  /**
   * The pointer's position relative to the companion's face: from -1 to 1, to the right and
   * upwards.
   */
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

/** The part of `kez` that draws the companion. */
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
