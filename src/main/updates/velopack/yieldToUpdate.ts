import { readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { isAlive, programOf } from '../../processes/programOf';
import { log } from './log';
import { APPLYING_MARK, RELAUNCH_MARK } from './updateTool';

const APPLY_MAX_MS = 10 * 60_000;
const RELAUNCH_MAX_MS = 30_000;

/**
 * Whether an update is replacing the program now. If so, asks the update tool to start the new
 * version, and this copy must end.
 */
export async function mustLeave(stageDir: string, getProgram = programOf): Promise<boolean> {
  const applying = join(stageDir, APPLYING_MARK);
  const relaunch = join(stageDir, RELAUNCH_MARK);
  const age = ageOf(applying);
  if (age !== null) {
    const pid = Number(readFileSync(applying, 'utf8').trim());
    if (age < APPLY_MAX_MS && (await isUpdateTool(pid, getProgram))) {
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

/**
 * Returns a file's age, or `null` if it doesn't exist. A date in the future counts as old: the clock
 * was wrong when the file was written.
 */
function ageOf(file: string): number | null {
  const found = statSync(file, { throwIfNoEntry: false });
  return found ? Math.abs(Date.now() - found.mtimeMs) : null;
}

/** Whether a process is the update tool. Checks its program, since process ids are reused. */
async function isUpdateTool(pid: number, getProgram: typeof programOf): Promise<boolean> {
  if (!isAlive(pid)) return false;
  const program = await getProgram(pid).catch(() => null);
  if (program === null || /^(update|squirrel)\.exe$/i.test(program)) return true;
  const currentName = program || 'not listed';
  log(`applying.pid names pid ${pid}, now ${currentName}; treating the marker as stale`);
  return false;
}
