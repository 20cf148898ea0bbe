import { clamp } from '../../numbers';
import { hexToRgb, luminance, type Rgb, rgbToHex } from '../colour';
import type { RoomManifest } from '../manifest';
import type { RoomTime } from '../names';
import { isPlainRoom, type RoomState } from '../state';
import type { RoomTimeMix } from '../time';

/** The colour of the interface above a room, and the colour of its text. */
export interface RoomOverlay {
  color: string;
  light: boolean;
  ink: string;
}

const INK = { light: '#1d1b22', dark: '#f4f1ee' };
/** The luminance from which dark text is easier to read than light text. */
const LIGHT_FROM = 0.19;

const FALLBACK_OVERLAY: Record<RoomTime, string> = {
  day: '#efe6da',
  dusk: '#6b4a5a',
  night: '#1c2033',
};

/** `sampled` is the average colour of the room's picture, once known. */
export function roomOverlay(
  { overlay }: RoomManifest,
  { from, to, t }: RoomTimeMix,
  sampled?: Partial<Record<RoomTime, string>>,
): RoomOverlay {
  const rgbAt = (time: RoomTime) =>
    hexToRgb(overlay?.[time] ?? sampled?.[time] ?? '') ?? (hexToRgb(FALLBACK_OVERLAY[time]) as Rgb);
  const [start, end] = [rgbAt(from), rgbAt(to)];
  const share = clamp(t, 0, 1);
  const mix = (channel: 0 | 1 | 2) => start[channel] + (end[channel] - start[channel]) * share;
  const color = rgbToHex([mix(0), mix(1), mix(2)]);
  const light = luminance(color) > LIGHT_FROM;
  return { color, light, ink: light ? INK.light : INK.dark };
}

type Tone = 'dark' | 'light';

/** The background of a companion without a room. */
export const PLAIN_COLOURS: Record<Tone, string> = { dark: '#000000', light: '#ffffff' };

export const plainOverlay = (tone: Tone): RoomOverlay =>
  tone === 'light'
    ? { color: '#f2f3f7', light: true, ink: INK.light }
    : { color: '#1a1c24', light: false, ink: INK.dark };

/** Returns the tone of the system's theme. Outside a page, it is "dark". */
export function plainTone(): Tone {
  const page = globalThis as { matchMedia?: (query: string) => { matches: boolean } };
  const isDark = page.matchMedia?.('(prefers-color-scheme: dark)').matches ?? true;
  return isDark ? 'dark' : 'light';
}

/** Returns the background at the end of the introductory film. */
export function introEndFor(state?: RoomState | null, tone = plainTone()) {
  if (state && !isPlainRoom(state)) return 'room';
  return tone === 'light' ? 'plain_light' : 'plain_dark';
}
