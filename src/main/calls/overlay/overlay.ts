import { type Point, type Rectangle, screen } from 'electron';
import type { OverlayCamera, OverlayState, ShownOverlay } from '#shared/calls';
import type { UserConfig } from '#shared/config';
import { IpcChannel } from '#shared/ipc/contract';
import { loadConfig, onConfigChanged, updateConfig } from '../../config/store';
import { onProfileEnd } from '../../service/endings';
import { pushTo } from '../../windows/push';
import { onCallsClosed } from '../closing';
import { Captions } from './captions';
import { type Drag, FloatingWindow } from './floatingWindow';
import { type Anchor, gazeAt, rowSize } from './geometry';

const DEFAULT_TILE_SIZE = 76;
const EDGE_MARGIN = 22;
const POINTER_INTERVAL_MS = 120;
const DISPLAYS_SETTLE_MS = 600;

const { avatar, voice } = IpcChannel;

/** Shows the companions of a call or a game above all other windows. */
class CallOverlay {
  readonly captions: Captions;
  private readonly window: FloatingWindow;
  private state: OverlayState;
  private tile: { width: number; height: number };
  private place: Point | undefined;
  private cameras: Record<string, OverlayCamera>;
  private wasPointedAt: boolean | undefined;
  private readonly pointerTimer: NodeJS.Timeout;
  private displaysTimer: NodeJS.Timeout | undefined;

  constructor(state: OverlayState, config: UserConfig | null) {
    const {
      size = DEFAULT_TILE_SIZE,
      width = size,
      x,
      y,
      cameras = {},
    } = config?.avatar_overlay ?? {};
    const inCaptures = config?.avatar_in_captures === true;
    this.state = state;
    this.tile = { width, height: size };
    this.place = x === undefined || y === undefined ? undefined : { x, y };
    this.cameras = cameras;
    this.captions = new Captions(config?.avatar_captions, inCaptures);
    this.window = new FloatingWindow({
      name: 'overlay',
      title: 'Kez avatar overlay',
      inCaptures,
      bounds: this.bounds(),
      onPlaced: ({ x, y }) => {
        this.place = { x, y };
        void this.save();
      },
      onLoaded: () => this.push(),
    });
    this.pointerTimer = setInterval(() => this.followPointer(), POINTER_INTERVAL_MS);
    screen.on('display-metrics-changed', this.onDisplaysChanged);
    // Some systems leave the windows of an unplugged display out of sight.
    screen.on('display-removed', this.onDisplaysChanged);
  }

  get shown(): ShownOverlay {
    return { ...this.state, cameras: this.cameras, captionsOn: this.captions.isOn };
  }

  show(state: OverlayState): void {
    const before = this.state.participants.length;
    this.state = state;
    if (state.participants.length !== before) this.window.place(this.bounds());
    this.push();
  }

  push(): void {
    this.captions.show(this.shown);
    const { page } = this.window;
    if (page) pushTo(page, voice.overlayState, this.shown);
  }

  forwardLevel(id: string, level: number): void {
    const { page } = this.window;
    if (page) pushTo(page, avatar.overlayLevelState, { id, level });
  }

  drag = (drag: Drag): void => this.window.drag(drag);
  setInteractive = (on: boolean): void => this.window.setInteractive(on);

  setInCaptures(visible: boolean): void {
    this.window.setInCaptures(visible);
    this.captions.setInCaptures(visible);
  }

  resize(height: number, width: number | undefined, anchor: Anchor, isFinal: boolean): void {
    this.tile = { height: Math.round(height), width: Math.round(width ?? this.tile.width) };
    this.window.resize(this.size(), anchor, isFinal);
  }

  async setCamera(id: string, camera: OverlayCamera, isFinal: boolean): Promise<void> {
    const { [id]: _, ...others } = this.cameras;
    const isDefault = camera.zoom === 1 && camera.x === 0 && camera.y === 0;
    this.cameras = isDefault ? others : { ...others, [id]: camera };
    this.push();
    if (isFinal) await this.save();
  }

  close(): void {
    clearInterval(this.pointerTimer);
    clearTimeout(this.displaysTimer);
    screen.off('display-metrics-changed', this.onDisplaysChanged);
    screen.off('display-removed', this.onDisplaysChanged);
    this.captions.close();
    this.window.close();
  }

  private readonly onDisplaysChanged = () => {
    clearTimeout(this.displaysTimer);
    this.displaysTimer = setTimeout(() => {
      this.window.place(this.bounds());
      this.captions.keepOnScreen();
    }, DISPLAYS_SETTLE_MS);
  };

  private size = () => rowSize(Math.max(1, this.state.participants.length), this.tile);

  /** Returns the saved place, or the bottom right corner of the main display. */
  private bounds(): Rectangle {
    const size = this.size();
    if (this.place) return { ...this.place, ...size };
    const { workArea: area } = screen.getPrimaryDisplay();
    return {
      ...size,
      x: area.x + area.width - size.width - EDGE_MARGIN,
      y: area.y + area.height - size.height - EDGE_MARGIN,
    };
  }

  /** Polls the pointer, because a window that lets clicks through gets no mouse events. */
  private followPointer(): void {
    const { page, bounds } = this.window;
    if (!page) return;
    const pointer = screen.getCursorScreenPoint();
    const at = { x: pointer.x - bounds.x, y: pointer.y - bounds.y };
    const inside = at.x >= 0 && at.y >= 0 && at.x < bounds.width && at.y < bounds.height;
    if (inside || this.wasPointedAt !== false) {
      pushTo(page, avatar.overlayPointerState, { inside, ...at });
    }
    this.wasPointedAt = inside;
    if (!this.state.participants.some(({ live2d }) => live2d)) return;
    const { bounds: display } = screen.getDisplayMatching(bounds);
    pushTo(page, avatar.overlayCursorState, gazeAt(pointer, bounds, display));
  }

  private async save(): Promise<void> {
    const { width, height: size } = this.tile;
    const avatar_overlay = {
      size,
      ...(width !== size && { width }),
      ...this.place,
      ...(Object.keys(this.cameras).length > 0 && { cameras: this.cameras }),
    };
    // Keep the new place even if it can't be saved.
    await updateConfig((config) => ({ ...config, avatar_overlay })).catch(() => {});
  }
}

let overlay: CallOverlay | null = null;
let latestState: OverlayState | null = null;

const isWanted = (state: OverlayState | null): state is OverlayState =>
  state?.enabled === true && state.participants.length > 0;

export const theOverlay = (): CallOverlay | null => overlay;

/** Shows the participants of `state`. Closes the overlay if there are none. */
export async function updateCallOverlay(state: OverlayState): Promise<void> {
  latestState = state;
  if (!isWanted(state)) {
    closeCallOverlay();
    return;
  }
  if (overlay) {
    overlay.show(state);
    return;
  }
  const config = await loadConfig().catch(() => null);
  // A newer state may have arrived while the settings loaded.
  const latest = latestState;
  if (!isWanted(latest)) return;
  overlay ??= new CallOverlay(latest, config);
  overlay.show(latest);
}

export function closeCallOverlay(): void {
  latestState = null;
  overlay?.close();
  overlay = null;
}

/** Returns the overlay's captions, or the saved ones: users can change them without an overlay. */
export async function captionsOf(): Promise<Captions> {
  if (overlay) return overlay.captions;
  const config = await loadConfig().catch(() => null);
  return new Captions(config?.avatar_captions, config?.avatar_in_captures === true);
}

onProfileEnd('call overlay', closeCallOverlay);
onCallsClosed(closeCallOverlay);
onConfigChanged(['avatar_in_captures'], ({ avatar_in_captures }) =>
  overlay?.setInCaptures(avatar_in_captures === true),
);
