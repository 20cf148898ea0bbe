import type { Frown, Gaze } from './eyes';
import type { Mouth } from './mouths';

export interface Expression {
  gaze: Gaze;
  frown: Frown;
  mouth: Mouth;
  /** How red the cheeks are. 1 is normal. */
  blush?: number;
}

const brows = (far: Frown['far'], near: Frown['near'] = far): Frown => ({ far, near });

/** A face for each mood, by the names that replies use. */
export const EXPRESSIONS = {
  neutral: { gaze: { open: 1 }, frown: brows([0, 3]), mouth: 'calm' },
  happy: { gaze: { open: 1 }, frown: brows([1, 4], [3, 5]), mouth: 'smile' },
  laugh: { gaze: { open: 0, smiling: true }, frown: brows([5, 0]), mouth: 'laugh' },
  excited: { gaze: { open: 1.05, up: 0.2 }, frown: brows([5, 4], [7, 4]), mouth: 'grin' },
  smug: { gaze: { open: 0.66 }, frown: brows([-3, -2], [6, -2]), mouth: 'smirk' },
  pout: { gaze: { open: 0.92 }, frown: brows([-3, -7]), mouth: 'pout', blush: 1.2 },
  sad: { gaze: { open: 0.8, up: -0.4, hanging: 1.6 }, frown: brows([-1, 17]), mouth: 'frown' },
  surprised: { gaze: { open: 1.08 }, frown: brows([9, 2], [11, 2]), mouth: 'oh' },
  embarrassed: {
    gaze: { open: 0.86, aside: 0.9, up: -0.3, hanging: 0.6 },
    frown: brows([4, 12]),
    mouth: 'wobble',
    blush: 2,
  },
  thinking: {
    gaze: { open: 1, aside: 0.8, up: 0.9 },
    frown: brows([-1, -3], [6, 0]),
    mouth: 'pressed',
  },
  sleepy: { gaze: { open: 0.4, hanging: 1.2 }, frown: brows([4, 6]), mouth: 'slack' },
  annoyed: { gaze: { open: 0.76 }, frown: brows([-5, -9]), mouth: 'frown' },
  deadpan: { gaze: { open: 0.64 }, frown: brows([-3, -1]), mouth: 'flat' },
  resigned: { gaze: { open: 0.56, up: -0.6, hanging: 1.8 }, frown: brows([-1, 13]), mouth: 'flat' },
  smirk: { gaze: { open: 0.86 }, frown: brows([-1, 0], [4, 0]), mouth: 'smirk' },
  worried: { gaze: { open: 1.02, hanging: 0.8 }, frown: brows([5, 16]), mouth: 'wobble' },
  // Replies don't use these. They are the resting faces of some characters.
  calm: { gaze: { open: 0.78 }, frown: brows([0, 2], [1, 2]), mouth: 'softSmile' },
  cocky: { gaze: { open: 0.98 }, frown: brows([-4, -7], [1, -6]), mouth: 'grin' },
} satisfies Record<string, Expression>;
export type Mood = keyof typeof EXPRESSIONS;
