import { z } from 'zod';

const FAILURE_KINDS = [
  'unclean_exit',
  'module_load',
  'bootstrap',
  'renderer_gone',
  'renderer_load_failed',
  'renderer_never_ready',
] as const;
export type FailureKind = (typeof FAILURE_KINDS)[number];
export type SafeModeReason = FailureKind | 'forced';

/** This many failed starts of one version lead to safe mode. */
export const FAILURE_THRESHOLD = 2;
const NEVER_READY_QUIT_MS = 30_000;
const MAX_FAILURES = 1000;

const modeSchema = z.enum(['normal', 'safe']);
type BootMode = z.infer<typeof modeSchema>;

/** The state that is kept between starts. An unreadable field gets its default. */
export const BootStateSchema = z.object({
  v: z.literal(1).catch(1),
  /** Failed starts of `appVersion` since its last success. */
  failures: z
    .number()
    .nonnegative()
    .transform((count) => Math.min(Math.floor(count), MAX_FAILURES))
    .catch(0),
  appVersion: z.string().nullable().catch(null),
  /** The start that hasn't been judged yet. */
  pending: z
    .object({ at: z.number(), appVersion: z.string(), mode: modeSchema })
    .nullable()
    .catch(null),
  lastFailure: z
    .object({ at: z.number(), appVersion: z.string(), kind: z.enum(FAILURE_KINDS) })
    .nullable()
    .catch(null),
  forceNormalOnce: z.boolean().catch(false),
  /** The last safe mode, until a normal start reports it. */
  report: z
    .object({
      reason: z.enum(['forced', ...FAILURE_KINDS]),
      failures: z.number(),
      at: z.number(),
    })
    .nullable()
    .catch(null),
});
export type BootState = z.infer<typeof BootStateSchema>;

export const freshBootState = (): BootState => BootStateSchema.parse({});

interface StartInfo {
  appVersion: string;
  now: number;
}

export interface Boot {
  state: BootState;
  mode: BootMode;
  reason: SafeModeReason | null;
}

export function beginBoot(
  prev: BootState,
  { appVersion, now, forceSafe }: StartInfo & { forceSafe: boolean },
): Boot {
  const judged = judgeUnfinished(prev);
  const state =
    judged.appVersion === appVersion
      ? judged
      : { ...judged, appVersion, failures: 0, forceNormalOnce: false };
  const reason = safeModeReason(state, forceSafe);
  const mode = reason ? 'safe' : 'normal';
  return {
    mode,
    reason,
    state: {
      ...state,
      forceNormalOnce: false,
      pending: { at: now, appVersion, mode },
      report: reason ? { reason, failures: state.failures, at: now } : state.report,
    },
  };
}

/** Counts a normal start without a verdict as failed: it crashed, was killed or lost power. */
function judgeUnfinished(state: BootState): BootState {
  const { pending, appVersion, failures } = state;
  if (pending?.mode !== 'normal') return state;
  const counts = appVersion === null || appVersion === pending.appVersion;
  return {
    ...state,
    ...(counts && { appVersion: pending.appVersion, failures: failures + 1 }),
    lastFailure: { at: pending.at, appVersion: pending.appVersion, kind: 'unclean_exit' },
  };
}

function safeModeReason(state: BootState, forceSafe: boolean): SafeModeReason | null {
  if (state.forceNormalOnce) return null;
  if (forceSafe) return 'forced';
  if (state.failures < FAILURE_THRESHOLD) return null;
  return state.lastFailure?.kind ?? 'unclean_exit';
}

export const markSuccess = (state: BootState): BootState => ({
  ...state,
  failures: 0,
  pending: null,
  forceNormalOnce: false,
});

export function markFailure(
  state: BootState,
  kind: FailureKind,
  { appVersion, now }: StartInfo,
): BootState {
  const sameVersion = state.appVersion === null || state.appVersion === appVersion;
  return {
    ...state,
    failures: (sameVersion ? state.failures : 0) + 1,
    appVersion,
    pending: null,
    lastFailure: { at: now, appVersion, kind },
  };
}

/** Ends a start without counting it as a success or a failure. */
export const markNeutral = (state: BootState): BootState => ({ ...state, pending: null });

/** Switches this run to safe mode, because the failed start couldn't be saved. */
export const markInProcessSafe = (
  state: BootState,
  reason: FailureKind,
  { appVersion, now }: StartInfo,
): BootState => ({
  ...state,
  pending: { at: now, appVersion, mode: 'safe' },
  report: { reason, failures: state.failures, at: now },
});

export const requestNormalStart = (state: BootState): BootState => ({
  ...state,
  forceNormalOnce: true,
  pending: null,
});

/** Judges a start whose program quits, or whose window closes, before the verdict. */
export function quitVerdict(start: {
  ready?: boolean;
  startedAt: number;
  now: number;
}): 'success' | 'failure' | 'neutral' {
  if (start.ready) return 'success';
  return start.now - start.startedAt >= NEVER_READY_QUIT_MS ? 'failure' : 'neutral';
}

export const safeModeForced = (argv: readonly string[], env: NodeJS.ProcessEnv): boolean =>
  env.KEZ_SAFE_MODE === '1' || argv.includes('--safe-mode');
