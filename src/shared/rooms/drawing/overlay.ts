import { clamp } from '../../numbers';
import { hexToRgb, luminance, type Rgb, rgbToHex } from '../colour';
import type { RoomManifest } from '../manifest';
import type { RoomTime } from '../names';
import { isPlainRoom, type RoomState } from '../state';
import type { RoomTimeMix } from '../time';

/** How the room looks behind text, and the colour to write in. */
export interface RoomOverlay {
  color: string;
  light: boolean;
  ink: string;
}

const INK = { light: '#1d1b22', dark: '#f4f1ee' };
/** Where the dark ink begins to be read more easily than the light one. */
const LIGHT_FROM = 0.19;

const FALLBACK_OVERLAY: Record<RoomTime, string> = {
  day: '#efe6da',
  dusk: '#6b4a5a',
  night: '#1c2033',
};

/** `sampled` is the mean colour of the room's picture, once there is one. */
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

/** As the system's own windows are; only a page can tell. */
export function plainTone(): Tone {
  const page = globalThis as { matchMedia?: (query: string) => { matches: boolean } };
  const isDark = page.matchMedia?.('(prefers-color-scheme: dark)').matches ?? true;
  return isDark ? 'dark' : 'light';
}

/** What the first visit to the desktop ends on. */
export function introEndFor(state?: RoomState | null, tone = plainTone()) {
  if (state && !isPlainRoom(state)) return 'room';
  return tone === 'light' ? 'plain_light' : 'plain_dark';
}
