import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Readable, Writable } from 'node:stream';
import { z } from 'zod';
import { sanitizeArrival, sanitizeArrivedReport } from '#shared/entrance/arrival';
import { KEZLINK_HOST_AVATAR_METHODS } from '#shared/entrance/avatarCalls';
import { KEZLINK_DOCK_ACTIONS, KEZLINK_DOCK_OFFERS } from '#shared/entrance/dock';
import { KEZLINK_HOST_FAILURES } from '#shared/entrance/hostStatus';
import { isFaceWord } from '#shared/entrance/line';
import { EMOTIONS } from '#shared/faces/emotions';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { isRecord } from '#shared/json';
import { clamp } from '#shared/numbers';
import type { HostRoom } from '#shared/rooms/pack';
import { messages } from '../processes/messages';

// Messages between the main process and the room's host: one JSON object per line, in UTF-8. Each
// side corrects invalid values, and ignores messages that it can't parse.

const MAX_LINE_BYTES = 4 * 1024 * 1024;

const flag = z.literal(true).or(z.literal(false)).catch(false);
const count = z.number().catch(0);
const text = z.string().catch('');
const textUpTo = (max: number) => text.transform((value) => value.slice(0, max));
const between = (min: number, max: number) => count.transform((value) => clamp(value, min, max));
const record = <T>() => z.custom<T>(isRecord);
const type = <const T extends string>(name: T) => z.literal(name);

const FilePair = z.tuple([z.string(), z.string()]);

/** From the main process to the host. */
export const ToHostSchema = z.discriminatedUnion('type', [
  z.object({
    type: type('room'),
    payload: record<HostRoom>(),
    /** The file of each picture in the pack. The host serves no others. */
    files: z.array(FilePair).catch([]),
    portraitFile: z.string().nullable().catch(null),
  }),
  z.object({ type: type('busy'), busy: flag }),
  z.object({
    type: type('call-result'),
    id: z.number(),
    ok: flag,
    value: z.unknown(),
    error: text.optional(),
  }),
  z.object({
    type: type('avatar-manifest'),
    characterId: z.string(),
    manifest: record<AvatarManifest>().nullable().catch(null),
  }),
  z.object({ type: type('set-fps'), fps: between(0, 240) }),
  z.object({
    type: type('dock-state'),
    deafened: flag,
    offer: z.enum(KEZLINK_DOCK_OFFERS).catch('none'),
  }),
  z.object({
    type: type('line'),
    text: z
      .string()
      .transform((line) => line.slice(0, 400).trim())
      .pipe(z.string().min(1)),
    kind: z.enum(['poke', 'idle', 'failure']).catch('idle'),
    emotion: z.enum(EMOTIONS).nullable().catch(null),
    face: z.string().refine(isFaceWord).nullable().catch(null),
  }),
  z.object({ type: type('voice'), speaking: flag }),
  z.object({ type: type('level'), level: between(0, 1) }),
  z.object({
    type: type('arrival'),
    arrival: z.unknown().transform((value, context) => {
      const arrival = sanitizeArrival(value);
      if (arrival) return arrival;
      context.addIssue('no arrival');
      return z.NEVER;
    }),
  }),
  z.object({ type: type('set-paused'), paused: flag }),
  z.object({ type: type('quit') }),
  z.object({ type: type('ping'), seq: count }),
  z.object({ type: type('test-probe'), id: count }),
  z.object({ type: type('test-hang'), ms: count }),
]);
export type ToHost = z.output<typeof ToHostSchema>;

/** What can be wrong with the room's window. */
const VERIFY_REASONS = [
  'no-progman',
  'no-defview',
  'own-window-gone',
  'parent-not-progman',
  'not-directly-below-defview',
  'no-workerw',
  'workerw-not-bottom',
  'parent-not-wallpaper-workerw',
  'size-mismatch',
  'hidden',
  'not-visible',
  'level-mismatch',
  'other',
] as const;
export type VerifyReason = (typeof VERIFY_REASONS)[number];
const reasons = z.array(z.enum(VERIFY_REASONS).catch('other')).catch([]);

/** What the host counts for analytics. */
const HOST_COUNT_KEYS = [
  'press_tap',
  'press_drag',
  'press_long',
  'press_near_miss',
  'gpu_process_gone',
] as const;
export type HostCountKey = (typeof HOST_COUNT_KEYS)[number];

export const BoxSchema = z.object({ x: z.number(), y: z.number(), w: z.number(), h: z.number() });
export const DockSchema = z.array(BoxSchema.extend({ id: z.enum(KEZLINK_DOCK_ACTIONS) }));

/** From the host to the main process. */
export const FromHostSchema = z.discriminatedUnion('type', [
  z.object({ type: type('hello'), pid: z.number(), token: z.string() }),
  z.object({
    type: type('heartbeat'),
    fps: count,
    frames: count,
    effectiveFps: count,
    covered: flag,
    paused: flag,
    attached: flag,
    /** In percent of one processor. */
    cpu: count,
    ramMB: count,
  }),
  z.object({ type: type('pong'), seq: count }),
  z.object({ type: type('activity'), covered: flag, paused: flag, fps: count, reason: text }),
  z.object({
    type: type('attached'),
    reattach: flag,
    reason: text,
    layout: text,
    method: text,
    attachMs: count,
  }),
  z.object({
    type: type('attach-failed'),
    failure: z.enum(KEZLINK_HOST_FAILURES).catch('attach_failed'),
    detail: textUpTo(200),
  }),
  z.object({
    type: type('first-frame'),
    sinceStartMs: count,
    verified: flag,
    hidden: flag,
    covered: flag,
    paused: flag,
    reasons,
  }),
  z.object({
    type: type('facts'),
    displays: count,
    scale: count,
    widthPx: count,
    heightPx: count,
    gpu: text,
    hwAccel: flag,
    refreshHz: count,
    when: z.enum(['start', 'first_frame', 'gpu_update', 'display']),
  }),
  z.object({ type: type('verify-failed'), reasons, trigger: text }),
  z.object({
    type: type('box'),
    /** The companion's area on the screen. */
    screen: BoxSchema.nullable().catch(null),
    dock: DockSchema.optional().catch(undefined),
  }),
  z.object({ type: type('count'), key: z.enum(HOST_COUNT_KEYS) }),
  z.object({ type: type('click'), kind: z.enum(['click', 'dblclick']) }),
  z.object({ type: type('dock'), action: z.enum(KEZLINK_DOCK_ACTIONS) }),
  z
    .looseObject({ type: type('arrived') })
    .transform((report) => ({ type: report.type, ...sanitizeArrivedReport(report) })),
  z.object({ type: type('log'), level: type('warn'), msg: textUpTo(500) }),
  z.object({
    type: type('call'),
    id: z.number(),
    method: z.enum(KEZLINK_HOST_AVATAR_METHODS),
    args: z.array(z.string().max(512)).max(2),
  }),
  z.object({
    type: type('test-probe'),
    id: count,
    hover: flag,
    fps: count,
    reason: text,
    /** `null` if the page didn't answer. */
    pageAwake: z.boolean().nullable().catch(null),
    pagePressed: z.boolean().nullable().catch(null),
    cursorSamples: count,
    maxPollGapMs: count,
  }),
]);
export type FromHost = z.output<typeof FromHostSchema>;

/** Returns where the main process listens for the host of a session. */
export function hostPipePath(session: number): string {
  const name = `kez-kezlink-${process.pid}-${session}`;
  return process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : join(tmpdir(), `${name}.sock`);
}

export const sendMessage = (pipe: Writable, message: ToHost | FromHost): void =>
  void pipe.write(`${JSON.stringify(message)}\n`);

/** Calls `onMessage` with each message of the other side, in order. */
export const readMessages = <T>(
  pipe: Readable,
  schema: z.ZodType<T>,
  onMessage: (message: T) => void,
): void => messages(pipe, schema, onMessage, { maxLineLength: MAX_LINE_BYTES });
