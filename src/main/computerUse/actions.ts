import { z } from 'zod';

export const HOLD_MAX_MS = 3000;
export const TYPE_MAX_CHARS = 200;

const pixel = (edge: string) =>
  z.number().describe(`Pixels from the ${edge} of the latest screenshot.`);
const POINT = { x: pixel('left edge'), y: pixel('top edge') };
const wholeNumber = (min: number, max: number) => z.int().min(min).max(max);
const shortText = (max: number) => z.string().max(max);

/**
 * The actions that a model can choose in a step. It reads the same schemas that check its calls.
 */
const ACTIONS = {
  click: {
    description: 'Move the pointer to a point on the latest screenshot and click there.',
    input: z.object({
      ...POINT,
      button: z.enum(['left', 'right']).default('left').describe('Defaults to left.'),
    }),
  },
  double_click: {
    description: 'Double click a point on the latest screenshot.',
    input: z.object(POINT),
  },
  move: {
    description: 'Move the pointer to a point without clicking, for hover menus and tooltips.',
    input: z.object(POINT),
  },
  drag: {
    description: 'Press the left button at one point, move to another, and release it there.',
    input: z.object({
      from_x: pixel('left edge'),
      from_y: pixel('top edge'),
      to_x: pixel('left edge'),
      to_y: pixel('top edge'),
    }),
  },
  scroll: {
    description: 'Scroll with the pointer over a point. Each unit is one wheel notch.',
    input: z.object({
      ...POINT,
      direction: z.enum(['up', 'down', 'left', 'right']),
      amount: wholeNumber(1, 15).default(3).describe('Defaults to 3.'),
    }),
  },
  key: {
    description:
      'Press a key or shortcut, written like return, escape, tab, down, cmd+c or cmd+shift+t. This is a Mac: use cmd for shortcuts.',
    input: z.object({ keys: shortText(60).min(1) }),
  },
  hold_key: {
    description: `Hold one key down for some milliseconds (at most ${HOLD_MAX_MS}) and release it, for movement keys in games.`,
    input: z.object({ key: shortText(30).min(1), ms: wholeNumber(20, HOLD_MAX_MS) }),
  },
  type: {
    description: `Type text into whatever has keyboard focus, one field at a time, at most ${TYPE_MAX_CHARS} characters per call. A newline at the very end presses Return. No tabs or other newlines: press those with key, as their own step.`,
    input: z.object({ text: shortText(TYPE_MAX_CHARS).min(1) }),
  },
  wait: {
    description:
      'Wait some milliseconds for something on screen to finish before the next screenshot.',
    input: z.object({ ms: wholeNumber(50, 5000) }),
  },
  choose: {
    description:
      'Do one of the numbered options listed with this step, by its number. When an option does exactly what you want, this is more precise than a click at pixel coordinates.',
    input: z.object({ index: z.int().min(0) }),
  },
  say: {
    description:
      'Say one short line out loud to the player, in your own voice. At most one per step.',
    input: z.object({ text: shortText(300).min(1) }),
  },
  done: {
    description: 'The goal is achieved. Call this alone, after checking the screenshot shows it.',
    input: z.object({ summary: shortText(300).default('').describe('One line on what you did.') }),
  },
  give_up: {
    description: 'Stop because the goal cannot be reached from here. Call this alone.',
    input: z.object({ reason: shortText(300).default('') }),
  },
} as const;

type Actions = typeof ACTIONS;
type ActionName = keyof Actions;
export type ActAction = {
  [Name in ActionName]: { name: Name; input: z.output<Actions[Name]['input']> };
}[ActionName];

/** The actions as tools for a model. */
export const ACT_TOOLS = Object.entries(ACTIONS).map(([name, { description, input }]) => {
  const { $schema: _, ...schema } = z.toJSONSchema(input, { io: 'input' });
  return { name, description, input_schema: schema as { type: 'object' } };
});

type Parsed = { ok: true; action: ActAction } | { ok: false; error: string };

export function parseAction(name: string, input: unknown): Parsed {
  if (!Object.hasOwn(ACTIONS, name)) return { ok: false, error: `unknown tool ${name}` };
  const schema: z.ZodType<object> = ACTIONS[name as ActionName].input;
  const { success, data, error } = schema.safeParse(input ?? {});
  if (success) return { ok: true, action: { name, input: data } as ActAction };
  const { formErrors, fieldErrors } = z.flattenError(error);
  const fields = Object.entries(fieldErrors).map(([field, said]) => `${field}: ${said.join(', ')}`);
  return { ok: false, error: `invalid input: ${[...formErrors, ...fields].join('; ')}` };
}
