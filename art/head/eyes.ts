import { mix } from '../kit/colour';
import { closed, ellipse, points, ribbon } from '../kit/curve';
import { fill, inside, shape } from '../kit/paint';

export interface Eyes {
  iris: string;
  /** 1 is the size of Juk's. Older people have smaller eyes. */
  size: number;
  /** How far the outer corners are raised. */
  slant: number;
  /** Whether the lid ends in a flick. */
  lashes: boolean;
  /** How far the lids are open by default. */
  lids?: number;
  /** The colour of a light edge, for dark skin on which ink wouldn't show. */
  rim?: string;
  /** How much taller the eyes are than Juk's. */
  tall?: number;
  /** Whether the eyes are white with only a dot as the pupil. */
  dots?: boolean;
}

/** The position of lids and pupils. An animation can blend two gazes. */
export interface Gaze {
  /** 0 is shut, 1 is open. */
  open: number;
  /** Shut in a smile, with raised lower lids. */
  smiling?: boolean;
  /** Wide open, with white all around the iris. */
  staring?: boolean;
  aside?: number;
  up?: number;
  /** How far the outer corners droop. */
  hanging?: number;
}

const INK = '#36201C';
const WHITE = '#FFFDF6';

/** Juk's far eye and her near one. */
const SOCKETS = [
  { x: -49, y: 18, rx: 15, ry: 22.5, side: -1 },
  { x: 32, y: 18, rx: 18, ry: 24, side: 1 },
] as const;
type Socket = (typeof SOCKETS)[number];

/** The edge of the open lid from the inner corner to the flick, in eye radii. */
const OPEN = points(
  '-1.08,-0.24,1.4 -0.78,-0.74,5 0,-1.02,8 0.76,-0.78,8 1.16,-0.44,5.5 1.8,-0.78,0.8',
);
const SHUT = points('-1.2,0.1,1.4 -0.72,0.46,4 0,0.62,5.5 0.76,0.4,5.5 1.2,0.08,4 1.75,0.1,0.8');
const SMILING = points(
  '-1.2,0.42,2 -0.7,-0.12,5 0,-0.34,6 0.76,-0.14,5.5 1.24,0.42,3.5 1.6,0.5,0.8',
);

export const drawEyes = (eyes: Eyes, gaze: Gaze) =>
  SOCKETS.map((socket) => {
    if (gaze.staring) return drawStare(socket);
    const { opening, ball, ground, iris, lights, lid } = partsOf(eyes, gaze, socket);
    const seen = ground + inside(ball, iris) + lights;
    return (opening && inside(opening, seen)) + lid;
  }).join('');

/**
 * Draws eyes in parts for animation: the whites, and the openings through which the irises show.
 */
export function drawEyeParts(eyes: Eyes, gaze: Gaze) {
  const parts = SOCKETS.map((socket) => partsOf(eyes, gaze, socket));
  const each = (draw: (part: (typeof parts)[number]) => string) => parts.map(draw).join('');
  return {
    balls: each(({ opening, ground }) => opening && inside(opening, ground)),
    irises: each(({ iris, lights }) => iris + lights),
    openings: each(({ opening, ball }) => opening && inside(opening, fill(ball, INK))),
    lids: each(({ lid }) => lid),
    reaches: parts.map(({ reach }) => reach),
  };
}

function partsOf(eyes: Eyes, gaze: Gaze, socket: Socket) {
  const { iris, size, slant, lashes, lids = 1, tall = 1, dots } = eyes;
  const { x, y, side } = socket;
  const [rx, ry] = [socket.rx * (0.3 + 0.7 * size), socket.ry * size * tall];
  const rim = dots ? INK : eyes.rim;

  const shut = gaze.smiling ? SMILING : SHUT;
  const open = gaze.open * lids;
  // Lower the outer corners with the lids, or the face would scowl.
  const rise = slant * open ** 2 - (gaze.hanging ?? 0);
  const lid = OPEN.slice(0, lashes ? undefined : -1).map((wide, i) => {
    const closed = shut[i] ?? wide;
    const along = (key: 'x' | 'y' | 'width') => closed[key] + (wide[key] - closed[key]) * open;
    return {
      x: x + side * along('x') * rx,
      y: y + along('y') * ry - rise * along('x') * 4,
      width: along('width') * (lashes ? 1 : 0.8) * (dots ? 0.6 : 0.4 + 0.6 * size),
      corner: false,
    };
  });

  /** How far the iris can move to the side, and up. */
  const reach = [rx * 0.34, ry * 0.2] as const;
  const [dx, dy] = [(gaze.aside ?? 0) * reach[0], -(gaze.up ?? 0) * reach[1]];
  const light = mix(iris, '#FFD9A0', 0.4);
  const [first, last] = [lid[0], lid[4]];
  const below = [
    { x: (last?.x ?? 0) + side * 9, y: y + ry * 1.5 },
    { x: (first?.x ?? 0) - side * 9, y: y + ry * 1.5 },
  ].map((corner) => ({ ...corner, width: 0, corner: true }));
  const ball = ellipse(x, y, rx, ry);
  return {
    ball,
    ground:
      (rim ? fill(ellipse(x, y, rx + 2.6, ry + 2.6), rim) : '') + fill(ball, dots ? WHITE : INK),
    iris: dots
      ? fill(ellipse(x - 2 + 1.4 * dx, y + 3 + 1.4 * dy, rx * 0.56, rx * 0.66), INK)
      : fill(ellipse(x + 1 + dx, y + ry * 0.42 + dy, rx * 0.84, ry * 0.66), iris) +
        fill(ellipse(x + 2 + dx, y + ry * 0.76 + dy, rx * 0.6, ry * 0.36), light) +
        fill(ellipse(x + 1 + dx, y + ry * 0.2 + dy, rx * 0.46, ry * 0.42), INK),
    lights: dots
      ? fill(ellipse(x - rx * 0.24 + 1.4 * dx, y - ry * 0.06 + 1.4 * dy, rx * 0.17), WHITE)
      : fill(ellipse(x - rx * 0.34 + dx, y - ry * 0.32 + dy, rx * 0.4, ry * 0.33), '#FFFFFF') +
        fill(ellipse(x + rx * 0.44 + dx, y + ry * 0.36 + dy, rx * 0.19), '#FFFFFF'),
    lid: fill(ribbon(lid), INK),
    reach,
    /** The area between the lids, empty while they are shut. */
    opening: open < 0.15 ? '' : closed([...lid.slice(0, 5), ...below]),
  };
}

function drawStare({ x, y, rx, ry }: Socket): string {
  const white = ellipse(x, y - 2, rx * 1.45, ry * 1.28);
  return (
    shape(white, '#FFFDF6', { line: 4, lineColour: '#8E5A5E', round: 5, shade: '#E9DCE4' }) +
    fill(ellipse(x, y, 5, 6), INK)
  );
}

export interface Brows {
  colour: string;
  /** The thickness. 1 is that of Juk's. */
  weight: number;
}

/** The position of each brow: its height, and how far its inner end is raised. */
export interface Frown {
  far: readonly [lift: number, inner: number];
  near: readonly [lift: number, inner: number];
}

/** If an inner end is raised further than this, the brow loses its arch. */
const ARCHED = 5;

export function drawBrows({ colour, weight }: Brows, { far, near }: Frown): string {
  const brow = (line: string, [lift, inner]: readonly [number, number]) => {
    const flat = [0, Math.max(inner - ARCHED, 0) * 0.75, 0];
    return points(line).map((mark, i) => ({
      ...mark,
      y: mark.y - lift - inner * (1 - i / 2) + (flat[i] ?? 0),
      width: mark.width * weight,
    }));
  };
  return fill(
    ribbon(brow('-34,-21,4.6 -51,-29,6.4 -71,-19,1.4', far)) +
      ribbon(brow('14,-26,5 35,-37,7.4 57,-26,1.4', near)),
    colour,
  );
}
