/*
 * Checks requests to act and turns them into typed commands with their defaults filled in.
 * `parseOrder` picks a schema by `cmd`, and `isOrder` takes its names from the same union, so the
 * two can't disagree about which commands exist. Values of the wrong type are refused, while whole
 * numbers outside of their range are only moved into it.
 */
import { z } from 'zod';
import { clamp } from '#shared/numbers';
import { type ActCommand, MODIFIERS } from '../helper/protocol';
import { HELPER_KEYS } from '../keys';

/**
 * The texts given to these schemas are the messages of the errors that `parseOrder` throws.
 */
const coordinate = z.number('missing or invalid coordinates');
const place = z.tuple([coordinate, coordinate], 'expected [x, y]');
const at = { x: coordinate, y: coordinate };
const button = z.enum(['left', 'right', 'middle'], 'unknown button').default('left');
const modifiers = z.array(z.enum(MODIFIERS, 'unknown modifier')).default([]);
const key = z.string('missing key').refine((name) => HELPER_KEYS.has(name), {
  error: ({ input }) => `unknown key ${input}`,
});
/** Values outside of the range are moved to its nearest end. */
const wholeNumber = (defaultValue: number, min: number, max: number) =>
  z
    .number()
    .default(defaultValue)
    .transform((value) => clamp(Math.trunc(value), min, max));

const MAX_CHARACTERS = 200;
const graphemes = new Intl.Segmenter();
/** Splits a text into visible characters: an accent or a skin colour belongs to its letter. */
const characters = (text: string) => Array.from(graphemes.segment(text), ({ segment }) => segment);

/**
 * `wholeNumber(1, 1, 3)` means 1 by default and 1 to 3 otherwise: a `count` of 2.9 becomes 2, and
 * 7 becomes 3. The limit of `type` is checked after splitting, so it counts visible characters,
 * and `text` leaves the schema as a list of them.
 */
const OrderSchema = z.discriminatedUnion('cmd', [
  z.object({ cmd: z.literal('move'), ...at }),
  z.object({ cmd: z.literal('click'), ...at, button, count: wholeNumber(1, 1, 3), modifiers }),
  z.object({
    cmd: z.literal('drag'),
    from: place,
    to: place,
    button,
    durationMs: wholeNumber(300, 50, 5000),
    modifiers,
  }),
  z.object({
    cmd: z.literal('scroll'),
    ...at,
    dx: wholeNumber(0, -100, 100),
    dy: wholeNumber(0, -100, 100),
  }),
  z.object({ cmd: z.literal('key'), key, modifiers, repeat: wholeNumber(1, 1, 100) }),
  z.object({ cmd: z.literal('key_down'), key }),
  z.object({ cmd: z.literal('key_up'), key }),
  z.object({ cmd: z.literal('hold'), key, ms: wholeNumber(500, 10, 3000) }),
  z.object({
    cmd: z.literal('type'),
    text: z
      .string('missing text')
      .transform(characters)
      .refine((all) => all.length <= MAX_CHARACTERS, {
        error: `text too long (at most ${MAX_CHARACTERS} characters per type)`,
      }),
  }),
  z.object({ cmd: z.literal('wait'), ms: wholeNumber(500, 0, 10_000) }),
]) satisfies z.ZodType<unknown, ActCommand>;

/** A command with its defaults filled in. */
export type Order = z.output<typeof OrderSchema>;

const NAMES: readonly string[] = OrderSchema.options.map(({ shape }) => shape.cmd.value);
export const isOrder = (cmd: string): boolean => NAMES.includes(cmd);

/**
 * Returns only the fields that the schema names and drops the others. An unknown `cmd` throws as
 * well, so callers can ask `isOrder` first.
 */
export function parseOrder(request: object): Order {
  const { data, error } = OrderSchema.safeParse(request);
  if (data) return data;
  // Only the first problem is reported, even if several fields are wrong.
  throw new Error(error.issues[0]?.message);
}
