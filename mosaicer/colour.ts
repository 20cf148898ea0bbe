/**
 * A colour in OKLab, which measures differences as the eye sees them: lightness from 0 to 1, red
 * against green, and yellow against blue.
 */
export type Colour = readonly [light: number, red: number, yellow: number];

const toLinear = (value: number) => {
  const share = value / 255;
  return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
};
const toByte = (linear: number) => {
  const share = linear <= 0.0031308 ? linear * 12.92 : 1.055 * linear ** (1 / 2.4) - 0.055;
  return Math.round(255 * Math.min(Math.max(share, 0), 1));
};

export function fromRgb(red: number, green: number, blue: number): Colour {
  const [r, g, b] = [toLinear(red), toLinear(green), toLinear(blue)];
  const l = Math.cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
  const m = Math.cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
  const s = Math.cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
  return [
    0.2104542553 * l + 0.793617785 * m - 0.0040720468 * s,
    1.9779984951 * l - 2.428592205 * m + 0.4505937099 * s,
    0.0259040371 * l + 0.7827717662 * m - 0.808675766 * s,
  ];
}

export function toRgb([light, red, yellow]: Colour): [number, number, number] {
  const l = (light + 0.3963377774 * red + 0.2158037573 * yellow) ** 3;
  const m = (light - 0.1055613458 * red - 0.0638541728 * yellow) ** 3;
  const s = (light - 0.0894841775 * red - 1.291485548 * yellow) ** 3;
  return [
    toByte(4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s),
    toByte(-1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s),
    toByte(-0.0041960863 * l - 0.7034186147 * m + 1.707614701 * s),
  ];
}

/** Converts a text like "#B0714C". */
export function fromHex(text: string): Colour {
  const value = Number.parseInt(text.slice(1), 16);
  return fromRgb(value >> 16, (value >> 8) & 255, value & 255);
}

/** Returns how different two colours look: 0.02 is hardly visible, 0.1 clearly another colour. */
export const apart = (a: Colour, b: Colour) => Math.hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2]);

export const vividness = ([, red, yellow]: Colour) => Math.hypot(red, yellow);

export const mix = (a: Colour, b: Colour, share: number): Colour => [
  a[0] + (b[0] - a[0]) * share,
  a[1] + (b[1] - a[1]) * share,
  a[2] + (b[2] - a[2]) * share,
];

/** Makes a colour lighter or darker. Shade is cooler, and light is warmer. */
export const lit = ([light, red, yellow]: Colour, by: number): Colour => [
  Math.min(Math.max(light + by, 0.04), 0.99),
  red * (1 - by * 0.6) - by * 0.02,
  yellow * (1 - by * 0.4) + by * 0.06,
];
