import { z } from 'zod';
import { paths } from '../profile/paths';
import { record, validEntries } from '../storage/record';

const DAY_S = 86_400;
const MAX_INSTALL_S = 1800;
const INSTALLS_KEPT = 5;

const nonEmptyText = z.string().min(1);

/** The notes of a version that is being installed. They are shown once it runs. */
const PendingSchema = z.object({
  version: nonEmptyText,
  changelog: z.string(),
  /** The user has read the notes before the update, so show only one line. */
  brief: z.literal(true).optional().catch(undefined),
});

const TimingSchema = z.object({
  startedAt: z.number(),
  fromVersion: nonEmptyText,
  progressWindow: z.boolean().optional().catch(undefined),
});
type InstallTiming = z.infer<typeof TimingSchema>;

const StateSchema = z.object({
  version: z.literal(1).catch(1),
  lastSeenVersion: nonEmptyText.nullable().catch(null),
  pending: PendingSchema.nullable().catch(null),
  installTiming: TimingSchema.optional().catch(undefined),
  installSeconds: validEntries(z.number().positive().lt(DAY_S)).transform((all) =>
    all.length > 0 ? all.slice(-INSTALLS_KEPT) : undefined,
  ),
});

export type UpdateState = z.infer<typeof StateSchema>;

/** The state that is kept across the restart into a new version, for all accounts. */
export const updateState = record(paths.updateStatePath, StateSchema);

/** Returns how many seconds the last update took, or `null` if that is unknown. */
export function measuredInstallSeconds(
  timing: InstallTiming | undefined,
  currentVersion: string,
  now: number,
): number | null {
  if (!timing || timing.fromVersion === currentVersion) return null;
  const seconds = (now - timing.startedAt) / 1000;
  return seconds > 0 && seconds <= MAX_INSTALL_S ? Math.round(seconds) : null;
}
