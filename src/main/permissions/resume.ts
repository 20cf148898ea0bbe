import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { app } from 'electron';
import { z } from 'zod';
import { type PermissionResume, PermissionResumeSchema } from '#shared/permissions';
import { userDataRoot } from '../profile/scope';
import { relaunch } from '../run/relaunch';
import { atomicWriteSync } from '../storage/durable';

const PERMISSION_RESUME_TTL_MS = 600_000;
const CLOCK_SLACK_MS = 60_000;

const StoredSchema = z.object({ resume: PermissionResumeSchema, at: z.number() });

const resumeFile = () => join(userDataRoot(), 'permission-resume.json');

/** Saves what to resume after a restart. */
export function armResume(resume: PermissionResume): void {
  atomicWriteSync(resumeFile(), `${JSON.stringify({ resume, at: Date.now() })}\n`);
}

export function clearResume(): void {
  try {
    rmSync(resumeFile(), { force: true });
  } catch {
    // Ignore the error: the file expires soon.
  }
}

/** Returns what the last run saved, if it is recent, and deletes it. */
export function takeResume(): PermissionResume | null {
  try {
    const { resume, at } = StoredSchema.parse(JSON.parse(readFileSync(resumeFile(), 'utf8')));
    const age = Date.now() - at;
    return age >= -CLOCK_SLACK_MS && age <= PERMISSION_RESUME_TTL_MS ? resume : null;
  } catch {
    return null;
  } finally {
    clearResume();
  }
}

export function relaunchForResume(resume: PermissionResume): void {
  armResume(resume);
  relaunch();
  app.quit();
}
