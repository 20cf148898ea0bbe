import { type Rectangle, screen } from 'electron';
import type { ShownOverlay } from '#shared/calls';
import type { UserConfig } from '#shared/config';
import { IpcChannel } from '#shared/ipc/contract';
import { clamp } from '#shared/numbers';
import { updateConfig } from '../../config/store';
import { pushTo } from '../../windows/push';
import { type Drag, FloatingWindow } from './floatingWindow';
import type { Anchor } from './geometry';

type Settings = NonNullable<UserConfig['avatar_captions']>;

const DEFAULT_SIZE = { width: 560, height: 120 };
const ABOVE_EDGE = 64;
const FONT = { min: 12, max: 48, default: 18, step: 2 };

/** Subtitles on the desktop for what companions say on a call. */
export class Captions {
  private window: FloatingWindow | null = null;
  private state: ShownOverlay | null = null;
  private settings: Settings;
  private isEditing = false;

  constructor(
    settings: Settings | undefined,
    private inCaptures: boolean,
  ) {
    this.settings = settings ?? { enabled: false };
  }

  get isOn(): boolean {
    return this.settings.enabled;
  }

  get info(): { editing: boolean; fontSize: number } {
    return { editing: this.isEditing, fontSize: this.settings.font_size ?? FONT.default };
  }

  show(state: ShownOverlay): void {
    this.state = state;
    if (this.isOn && (state.onCall || this.isEditing)) {
      this.window ??= this.open();
      this.push();
    } else this.close();
  }

  setEditing(editing: boolean): void {
    this.isEditing = editing;
    if (this.state) this.show(this.state);
    this.window?.setInteractive(editing);
    const page = this.window?.page;
    if (page) pushTo(page, IpcChannel.avatar.captionEditState, editing);
  }

  setInCaptures(visible: boolean): void {
    this.inCaptures = visible;
    this.window?.setInCaptures(visible);
  }

  toggle(): Promise<void> {
    return this.save({ enabled: !this.isOn });
  }

  async changeFont(step: number): Promise<number> {
    const font_size = clamp(this.info.fontSize + step * FONT.step, FONT.min, FONT.max);
    await this.save({ font_size });
    return font_size;
  }

  drag = (drag: Drag): void => this.window?.drag(drag);

  resize = (width: number, height: number, anchor: Anchor, isFinal: boolean): void =>
    this.window?.resize({ width: Math.round(width), height: Math.round(height) }, anchor, isFinal);

  keepOnScreen(): void {
    this.window?.place(this.window.bounds);
  }

  close(): void {
    this.window?.close();
    this.window = null;
  }

  private open(): FloatingWindow {
    const window = new FloatingWindow({
      name: 'captions',
      title: 'Kez captions',
      bounds: this.bounds(),
      inCaptures: this.inCaptures,
      onPlaced: ({ x, y, width, height }) => void this.save({ x, y, width, height }),
      onLoaded: () => this.push(),
    });
    window.setInteractive(this.isEditing);
    return window;
  }

  /** Returns the saved place, or the bottom centre of the main display. */
  private bounds(): Rectangle {
    const { x, y, width = DEFAULT_SIZE.width, height = DEFAULT_SIZE.height } = this.settings;
    if (x !== undefined && y !== undefined) return { x, y, width, height };
    const { workArea: area } = screen.getPrimaryDisplay();
    return {
      width,
      height,
      x: Math.round(area.x + (area.width - width) / 2),
      y: area.y + area.height - height - ABOVE_EDGE,
    };
  }

  private push(): void {
    const page = this.window?.page;
    if (page && this.state) pushTo(page, IpcChannel.voice.overlayState, this.state);
  }

  /** Applies the change even if it can't be saved. */
  private async save(change: Partial<Settings>): Promise<void> {
    this.settings = { ...this.settings, ...change };
    const avatar_captions = this.settings;
    await updateConfig((config) => ({ ...config, avatar_captions })).catch(() => {});
  }
}
