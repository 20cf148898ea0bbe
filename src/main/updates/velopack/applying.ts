import { readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { outputOf } from '../../processes/outputOf';
import { log } from './log';
import { APPLYING_MARK, RELAUNCH_MARK } from './tool';

const APPLY_MAX_MS = 10 * 60_000;
const RELAUNCH_MAX_MS = 30_000;
const TASKLIST_MS = 3000;

/**
 * Whether an update is being put in place of the program. This copy then leaves, so as not to be in its way, and asks
 * the tool to start the new one.
 */
export async function mustLeave(
  stageDir: string,
  programOf: typeof imageOf = imageOf,
): Promise<boolean> {
  const applying = join(stageDir, APPLYING_MARK);
  const relaunch = join(stageDir, RELAUNCH_MARK);
  const age = ageOf(applying);
  if (age !== null) {
    const pid = Number(readFileSync(applying, 'utf8').trim());
    if (age < APPLY_MAX_MS && (await isUpdateTool(pid, programOf))) {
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
async function isUpdateTool(pid: number, programOf: typeof imageOf): Promise<boolean> {
  if (!(Number.isInteger(pid) && pid > 0 && isAlive(pid))) return false;
  const image = await programOf(pid).catch(() => null);
  if (image === null || /^(update|squirrel)\.exe$/i.test(image)) return true;
  const now = image || 'not listed';
  log(`applying.pid names pid ${pid}, now ${now}; treating the marker as stale`);
  return false;
}

function isAlive(pid: number): boolean {
  try {
    return process.kill(pid, 0);
  } catch (error) {
    return codeOf(error) === 'EPERM';
  }
}

/** The name of a process's program; empty when there is no such process. */
async function imageOf(pid: number): Promise<string> {
  const filter = ['/FI', `PID eq ${pid}`, '/FO', 'CSV', '/NH'];
  const list = await outputOf('tasklist.exe', filter, { ms: TASKLIST_MS });
  return /^"([^"]+)"/m.exec(list)?.[1] ?? '';
}
