import { CALL_END_REASONS, type CallEndReason } from '../calls';

/** Why a share ended. */
export const BACKSEAT_END_REASONS = [
  'user_stop',
  /** The user hung up, which also ends the share. */
  'user_hangup',
  /** The user shares something else, or with another companion. */
  'replaced',
  'game_switch',
  'game_launch',
  /** The system ended the capture, and it couldn't be resumed. */
  'capture_lost',
  /** The user stopped it with the system's own control. */
  'capture_stopped_by_os',
  'capture_failed',
  'scope_changed',
  'watch_stopped',
  'companion_left',
] as const;

/** Why the capture failed. */
const CAPTURE_ERROR_CLASSES = ['permission', 'not_found', 'busy', 'no_video', 'other'] as const;
export type CaptureErrorClass = (typeof CAPTURE_ERROR_CLASSES)[number];

export type BackseatEndReason =
  | (typeof BACKSEAT_END_REASONS)[number]
  | `call_ended:${CallEndReason}`
  | `capture_failed:${CaptureErrorClass}`;

const KNOWN: readonly string[] = [
  ...BACKSEAT_END_REASONS,
  ...CALL_END_REASONS.map((reason) => `call_ended:${reason}`),
  ...CAPTURE_ERROR_CLASSES.map((reason) => `capture_failed:${reason}`),
];

export const normalizeBackseatEndReason = (raw: unknown): BackseatEndReason | 'unspecified' =>
  KNOWN.includes(raw as string) ? (raw as BackseatEndReason) : 'unspecified';

export const isPlayerEndedReason = (reason: string): boolean =>
  reason === 'user_stop' || reason === 'user_hangup';

export const backseatReasonForCallEnd = (reason: CallEndReason): BackseatEndReason =>
  reason === 'user_hangup' ? reason : `call_ended:${reason}`;

/** What started a share. */
export const BACKSEAT_START_TRIGGERS = ['picker', 'pending', 'auto_share', 'auto_resume'] as const;
export type BackseatStartTrigger = (typeof BACKSEAT_START_TRIGGERS)[number];
