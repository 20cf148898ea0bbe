import { type Light, lightOf } from './world';

/** A box at any place and angle. */
export interface Box {
  centre: readonly [x: number, y: number, z: number];
  /** Half of its width, height and depth. */
  reach: readonly [x: number, y: number, z: number];
  /** In radians: first around the vertical axis, then forwards. */
  turn: number;
  lean: number;
  colour: Light;
  glow?: number;
}

interface Look {
  hair: string;
  skin: string;
  shirt: string;
  trousers: string;
}

/** Builds a person of blocks, seen from behind unless turned. `stride` swings the arms and legs. */
export function figure(
  [x, y, z]: readonly [number, number, number],
  turn: number,
  { hair, skin, shirt, trousers }: Look,
  { stride = 0.4, lift = 0 } = {},
): Box[] {
  const [sin, cos] = [Math.sin(turn), Math.cos(turn)];
  /** `side` is to the right, `up` upwards and `ahead` forwards, all measured from the feet. */
  const part = (
    [side, up, ahead]: readonly [number, number, number],
    reach: Box['reach'],
    colour: string,
    lean = 0,
  ): Box => ({
    centre: [x + side * cos + ahead * sin, y + up, z - side * sin + ahead * cos],
    reach,
    turn,
    lean,
    colour: lightOf(colour),
  });
  const limb = (side: number, top: number, colour: string, swing: number, half = 0.36) =>
    part(
      [side, top - half * Math.cos(swing), half * Math.sin(swing)],
      [0.12, half, 0.12],
      colour,
      swing,
    );
  const hand = (side: number, swing: number) =>
    part(
      [side, 1.45 - 0.66 * Math.cos(swing), 0.66 * Math.sin(swing)],
      [0.125, 0.1, 0.125],
      skin,
      swing,
    );
  return [
    part([0, 1.75, 0], [0.25, 0.25, 0.25], hair),
    part([0, 1.62, 0.02], [0.235, 0.15, 0.255], skin),
    part([0, 1.12, 0], [0.25, 0.37, 0.125], shirt),
    limb(-0.125, 0.75, trousers, stride),
    limb(0.125, 0.75, trousers, -stride),
    limb(-0.37, 1.47, shirt, -stride),
    hand(-0.37, -stride),
    limb(0.37, 1.47, shirt, lift || stride),
    hand(0.37, lift || stride),
  ];
}

export const torch = ([x, y, z]: readonly [number, number, number]): Box[] => [
  {
    centre: [x, y + 0.4, z],
    reach: [0.07, 0.4, 0.07],
    turn: 0,
    lean: 0,
    colour: lightOf('#7a5534'),
  },
  {
    centre: [x, y + 0.88, z],
    reach: [0.1, 0.1, 0.1],
    turn: 0,
    lean: 0,
    colour: lightOf('#ffd98a'),
    glow: 4,
  },
];
