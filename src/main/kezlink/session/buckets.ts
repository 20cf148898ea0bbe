import type { VerifyReason } from '../pipe';

// Coarse categories for analytics, instead of a computer's exact numbers and texts.

/** Returns a function that finds the first step above a value, and returns its name. */
const below =
  (steps: readonly (readonly [limit: number, name: string])[], last: string) =>
  (value: number): string =>
    value > 0 ? (steps.find(([limit]) => value < limit)?.[1] ?? last) : 'unknown';

export const memoryBucket = below(
  [
    [150, 'lt_150'],
    [300, '150_300'],
    [500, '300_500'],
    [800, '500_800'],
    [1200, '800_1200'],
  ],
  'gt_1200',
);

/** By the shorter side. */
const sideBucket = below(
  [
    [900, 'lt_900p'],
    [1200, '1080p'],
    [1600, '1440p'],
    [2100, '1800p'],
    [2900, '4k'],
  ],
  'gt_4k',
);
export const resolutionBucket = (width: number, height: number) =>
  sideBucket(Math.min(width, height));

const hertzBucket = below(
  [
    [55, 'lt_55'],
    [63, '60'],
    [81, '75'],
    [106, '90_100'],
    [126, '120'],
    [151, '144'],
  ],
  'gt_150',
);
export const refreshBucket = (hertz: number) => hertzBucket(Math.round(hertz));

export const scaleBucket = (scale: number): number | null =>
  scale > 0 ? Math.round(scale * 4) / 4 : null;

/** Returns how the window was put on the desktop. */
export function attachMode(layout: string): string {
  if (layout === 'raised') return 'progman';
  if (layout === 'classic') return 'workerw';
  if (layout.startsWith('mac')) return 'mac_desktop_level';
  return layout === 'fake' ? 'fake' : 'other';
}

export function shapeLayout(layout: string): string {
  if (layout === 'raised' || layout === 'classic') return layout;
  return layout.startsWith('mac') ? 'mac' : 'other';
}

export function gpuState(status: string): 'on' | 'off' | 'unknown' {
  if (status.startsWith('enabled')) return 'on';
  return /disabled|unavailable|software/.test(status) ? 'off' : 'unknown';
}

const GPU_STATUS =
  /^(enabled(_on|_force|_force_on|_readback)?|(disabled|unavailable)_(software|off|off_ok))$/;
export const gpuStatusBucket = (status: string): string =>
  status ? (GPU_STATUS.exec(status)?.[0] ?? 'other') : 'unknown';

/** Lists the faults of the room's window, without repeats and in a fixed order. */
export const verifyReasonList = (reasons: readonly VerifyReason[]): string[] =>
  [...new Set(reasons.map((reason) => reason.replaceAll('-', '_')))].sort();

const VERIFY_TRIGGERS = [
  'timer',
  'session',
  'taskbarCreated',
  'displayChange',
  'settingChange',
  'display',
  'resume',
];
export const verifyTrigger = (trigger: string): string =>
  VERIFY_TRIGGERS.find((known) => known === trigger) ?? 'other';

interface Cause {
  cause: string;
  detail: string;
}

const CAUSE_OF_TRIGGER: Readonly<Record<string, string>> = {
  taskbarCreated: 'explorer_restart',
  displayChange: 'display_change',
  settingChange: 'display_change',
  display: 'display_change',
  session: 'session_change',
  resume: 'resume',
  timer: 'periodic_check',
};

/** What was wrong, the most serious first. */
const DETAILS: readonly (readonly [detail: string, ...reasons: string[]])[] = [
  ['workerw_lost', 'no-workerw', 'parent-not-wallpaper-workerw', 'workerw-not-bottom'],
  ['parent_lost', 'parent-not-progman'],
  ['z_order', 'not-directly-below-defview'],
  ['size_mismatch', 'size-mismatch'],
];

/** Returns why a running host had to put its window on the desktop again. */
export function reattachCause(reason: string): Cause {
  if (reason.startsWith('shell-lost:')) return { cause: 'explorer_restart', detail: 'shell_lost' };
  if (reason === 'window-closed' || reason === 'own-window-gone') {
    return { cause: 'window_lost', detail: 'window_gone' };
  }
  const [, trigger = '', what = ''] = /^validate:([^:+]*)[^:]*:(.*)$/.exec(reason) ?? [];
  if (!trigger && !what) return { cause: 'other', detail: 'other' };
  const found = what.split('+');
  const [detail] = DETAILS.find(([, ...reasons]) => reasons.some((it) => found.includes(it))) ?? [];
  return {
    cause: CAUSE_OF_TRIGGER[trigger] ?? 'other',
    detail: what === 'level' ? 'level_drift' : (detail ?? 'other'),
  };
}
