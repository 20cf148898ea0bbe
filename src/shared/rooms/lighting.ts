import { isRecord } from '../json';
import { clamp, isNumber, roundTo } from '../numbers';

export interface RoomLighting {
  brightness: number;
  /** In percent. */
  dim: number;
  warmth: number;
  /** Whether it also affects the companion. */
  character: boolean;
}

export const LIGHTING_RANGE = { brightness: [-50, 50], dim: [0, 85], warmth: [-50, 50] } as const;
export const DEFAULT_LIGHTING: RoomLighting = {
  brightness: 0,
  dim: 0,
  warmth: 0,
  character: false,
};

/** Whether it leaves the room as it is. */
export const isNeutralLighting = (lighting?: RoomLighting | null) =>
  !lighting || (!lighting.brightness && !lighting.dim && !lighting.warmth);

export function sanitizeLighting(value: unknown): RoomLighting | undefined {
  if (!isRecord(value)) return undefined;
  const read = (key: keyof typeof LIGHTING_RANGE) => {
    const [min, max] = LIGHTING_RANGE[key];
    const number = value[key];
    // Adding 0 turns -0 into 0, because JSON has no -0.
    return isNumber(number) ? Math.round(clamp(number, min, max)) + 0 : 0;
  };
  const lighting = {
    brightness: read('brightness'),
    dim: read('dim'),
    warmth: read('warmth'),
    character: value.character === true,
  };
  return isNeutralLighting(lighting) ? undefined : lighting;
}

/** Returns the light to store. A neutral light is stored only if it remembers `character`. */
export const storedLighting = (value: unknown): RoomLighting | undefined =>
  sanitizeLighting(value) ??
  (isRecord(value) && value.character === true
    ? { ...DEFAULT_LIGHTING, character: true }
    : undefined);

/** Returns a value in the form for analytics. */
export const lightingBucket = (value: number) => Math.round(value / 10) * 10 + 0;

export const lightingBrightness = ({ brightness, dim }: RoomLighting) =>
  roundTo((1 + brightness / 100) * (1 - dim / 100), 3);

/** Returns the values of an SVG colour matrix. */
export function warmthMatrix(warmth: number): number[] | null {
  if (warmth === 0) return null;
  const [r, g, b] = [0.22, 0.03, -0.3].map((share) => roundTo(1 + (share * warmth) / 100, 3));
  return [r, 0, 0, 0, 0, 0, g, 0, 0, 0, 0, 0, b, 0, 0, 0, 0, 0, 1, 0] as number[];
}

/** Returns a CSS filter. `warmUrl` refers to an SVG filter with the matrix for the warmth. */
export function lightingFilter(lighting?: RoomLighting | null, warmUrl?: string | null) {
  if (!lighting || isNeutralLighting(lighting)) return null;
  const brightness = lightingBrightness(lighting);
  const parts = [
    brightness !== 1 && `brightness(${brightness})`,
    lighting.warmth !== 0 && warmUrl,
  ].filter(Boolean);
  return parts.join(' ') || null;
}
