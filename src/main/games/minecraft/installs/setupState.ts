import { dirname } from 'node:path';
import { z } from 'zod';
import { EXCLUSION_REASONS, LINK_STRATEGIES } from '#shared/minecraft/wizard';
import { paths } from '../../../profile/paths';
import { record, validEntries } from '../../../storage/record';
import { comparablePath } from '../../machine';

const LinkedModSchema = z.object({
  sourceName: z.string(),
  sourcePath: z.string(),
  targetPath: z.string(),
  strategy: z.enum(LINK_STRATEGIES),
  linkedAt: z.string(),
  sha1: z.string().optional().catch(undefined),
  isHarmless: z.boolean().optional().catch(undefined),
});
const ExcludedModSchema = z.object({
  name: z.string(),
  reason: z.enum(EXCLUSION_REASONS),
  declaredMc: z.string().optional().catch(undefined),
});
const ManifestSchema = z.object({
  targetMc: z.string().catch(''),
  entries: validEntries(LinkedModSchema),
  excluded: validEntries(ExcludedModSchema),
});

const StateSchema = z.object({
  version: z.literal(1).catch(1),
  hasRunOnce: z.boolean().catch(false),
  enabledInstallIds: validEntries(z.string()),
  lastRunAt: z.string().min(1).nullable().catch(null),
  lastSkinServerPort: z.int().min(1).max(65535).nullable().catch(null),
  linkManifests: z
    .record(z.string().min(1), ManifestSchema.catch({ targetMc: '', entries: [], excluded: [] }))
    .catch({}),
});

/** What the setup has done on this computer, for all accounts. */
export const setupState = record(paths.wizardStatePath, StateSchema, { precious: true });

export const linkManifestKey = (installId: string, mcVersion: string) =>
  `${installId}@${mcVersion}`;

/** Returns the mods that the setup added to a folder and that all worlds accept. */
export async function harmlessModsIn(folder: string): Promise<string[]> {
  const { linkManifests } = await setupState.read();
  return Object.values(linkManifests)
    .flatMap(({ entries }) => entries)
    .filter(
      ({ targetPath, isHarmless }) =>
        isHarmless && comparablePath(dirname(targetPath)) === comparablePath(folder),
    )
    .map(({ sourceName }) => sourceName);
}
