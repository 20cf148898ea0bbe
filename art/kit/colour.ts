type Channels = [red: number, green: number, blue: number];

const read = (colour: string): Channels => {
  const value = Number.parseInt(colour.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
};

const write = (channels: Channels) =>
  `#${channels
    .map((channel) => Math.round(Math.min(Math.max(channel, 0), 255)))
    .map((channel) => channel.toString(16).padStart(2, '0'))
    .join('')}`;

export const times = (colour: string, [r, g, b]: Readonly<Channels>) => {
  const [red, green, blue] = read(colour);
  return write([red * r, green * g, blue * b]);
};

export const mix = (from: string, to: string, share: number) => {
  const target = read(to);
  return write(
    read(from).map((value, i) => value + ((target[i] ?? 0) - value) * share) as Channels,
  );
};

/** Makes a colour darker and more saturated. */
export const deepen = (colour: string) => {
  const channels = read(colour);
  const highest = Math.max(...channels, 1);
  return write(channels.map((value) => value * (0.51 + (0.42 * value) / highest)) as Channels);
};

/** Returns the lightness from 0, black, to 1, white. */
export const lightness = (colour: string) => {
  const [red, green, blue] = read(colour);
  return (0.3 * red + 0.59 * green + 0.11 * blue) / 255;
};

/** Returns the colour of a shape's outline: a darker tone of its own, never black. */
export const lineOf = (fill: string) => times(fill, [0.62, 0.4, 0.48]);
/** Returns the colour of the side in shade. */
export const shadeOf = (fill: string) => times(fill, [0.86, 0.72, 0.84]);
