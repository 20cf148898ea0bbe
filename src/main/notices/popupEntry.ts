import semver from 'semver';
import { z } from 'zod';
import type { StartupPopup } from '#shared/ipc/program';
import { isAllowedPopupUrl } from './popupUrls';

interface Conditions {
  appVersion: string;
  now: number;
  /** The sites that popups may come from. */
  origins: readonly string[];
}

const version = z
  .string()
  .transform((text) => semver.valid(text.trim().replace(/^v/i, '')))
  .pipe(z.string());
const side = z.number().min(120).max(4000).transform(Math.round).optional().catch(undefined);

/** Returns the popup of a feed entry, or `null` if it doesn't apply now. */
export function coerceStartupPopup(
  raw: unknown,
  { appVersion, now, origins }: Conditions,
): StartupPopup | null {
  // Without a valid version of its own, the program skips entries with version limits.
  const running = semver.valid(appVersion);
  const entry = z
    .object({
      id: z.string().trim().min(1).max(200),
      url: z
        .string()
        .refine((url) => isAllowedPopupUrl(url, origins))
        .transform((url) => new URL(url).href),
      minVersion: version.refine((min) => running !== null && semver.gte(running, min)).optional(),
      maxVersion: version.refine((max) => running !== null && semver.lte(running, max)).optional(),
      until: z
        .string()
        .refine((until) => now <= Date.parse(until))
        .optional(),
      skipIf: z.literal('chatgpt-connected').optional(),
      width: side,
      height: side,
    })
    .safeParse(raw);
  if (!entry.success) return null;
  const { id, url, skipIf, width, height } = entry.data;
  return { id, url, ...(skipIf && { skipIf }), ...(width && height && { width, height }) };
}
