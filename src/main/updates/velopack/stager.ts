import { join } from 'node:path';
import type { ResultPromise } from 'execa';
import { settlesWithin } from '../../service/settlesWithin';
import { readIfThere } from '../../storage/files';
import type { VelopackPaths } from './installPaths';
import { log } from './log';

const STAGE_TIMEOUT_MS = 10 * 60_000;

/** Unpacks packages with the update tool, one at a time. */
export class Stager {
  private running: ResultPromise | undefined;

  constructor(private readonly paths: VelopackPaths) {}

  /**
   * Resolves once the tool has ended, or after `waitMs`. The tool then continues in the background.
   */
  async stage(packagePath: string, waitMs: number): Promise<void> {
    const { root, packagesDir, updateExe } = this.paths;
    const { execa } = await import('execa');
    this.stop();
    const startedAt = Date.now();
    const args = ['stage', '--package', packagePath, '--silent'];
    const tool = execa(updateExe, [...args, '--root', root, '--packageDir', packagesDir], {
      cwd: root,
      stdio: 'ignore',
      timeout: STAGE_TIMEOUT_MS,
      reject: false,
    });
    this.running = tool;
    const ended = tool.then(async ({ exitCode, shortMessage }) => {
      if (this.running === tool) this.running = undefined;
      const result = await this.lastResult();
      const how = exitCode === undefined ? `failed: ${shortMessage}` : `exited ${exitCode}`;
      log(`stage ${how} after ${Date.now() - startedAt} ms: ${result}`);
    });
    await settlesWithin(ended, waitMs);
  }

  stop(): void {
    if (!this.running) return;
    log('stopping the running stage');
    this.running.kill();
    this.running = undefined;
  }

  private async lastResult(): Promise<string> {
    const text = await readIfThere(join(this.paths.stageDir, 'last-result.txt')).catch(() => '');
    return text?.trim() || '(no result)';
  }
}
