import { readdirSync } from 'node:fs';

const UNPACKED = /^v(.+)\.ok$/;

/** Returns the versions that the update tool has unpacked. */
export function unpackedVersions(stageDir: string): string[] {
  try {
    return readdirSync(stageDir).flatMap((name) => UNPACKED.exec(name)?.[1] ?? []);
  } catch {
    return [];
  }
}
