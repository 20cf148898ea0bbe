import { readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { isAlive, programOf } from '../../processes/programOf';
import { log } from './log';
import { APPLYING_MARK, RELAUNCH_MARK } from './updateTool';

const APPLY_MAX_MS = 10 * 60_000;
const RELAUNCH_MAX_MS = 30_000;

/**
 * Whether an update is just taking the program's place. This copy then leaves, so as not to be in its
 * way, and asks the tool to start the new one.
 */
export async function mustLeave(stageDir: string, imageOf = programOf): Promise<boolean> {
  const applying = join(stageDir, APPLYING_MARK);
  const relaunch = join(stageDir, RELAUNCH_MARK);
  const age = ageOf(applying);
  if (age !== null) {
    const pid = Number(readFileSync(applying, 'utf8').trim());
    if (age < APPLY_MAX_MS && (await isUpdateTool(pid, imageOf))) {
      writeFileSync(relaunch, `${process.pid}`);
      log(
        `launched during an update (Update.exe pid ${pid}), leaving a relaunch request and exiting`,
      );
      return true;
    }
    rmSync(applying, { force: true });
  }
  if ((ageOf(relaunch) ?? 0) > RELAUNCH_MAX_MS) {
    rmSync(relaunch);
    log('removed a leftover relaunch request');
  }
  return false;
}

/** Null for a file that isn't there. */
function ageOf(file: string): number | null {
  const found = statSync(file, { throwIfNoEntry: false });
  return found ? Date.now() - found.mtimeMs : null;
}

/** The system gives a process's number to others, once it has ended. */
async function isUpdateTool(pid: number, imageOf: typeof programOf): Promise<boolean> {
  if (!isAlive(pid)) return false;
  const image = await imageOf(pid).catch(() => null);
  if (image === null || /^(update|squirrel)\.exe$/i.test(image)) return true;
  const now = image || 'not listed';
  log(`applying.pid names pid ${pid}, now ${now}; treating the marker as stale`);
  return false;
}
