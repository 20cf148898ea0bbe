/*
 * Runs `store.endless.ts` as a separate process, kills it at a random moment, and compares the
 * files it leaves with the counts it printed. Each printed count is a change that was reported as
 * saved, so the file must hold at least that count.
 */
import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { runnableScript } from '../profile/runnableScript';
import { userDataRoot } from '../profile/scope';
import { configPathOf } from './copies';

freshUserData();

const KILLS = 12;
/**
 * Twelve kills run in three rounds of four, each with 25 profiles of its own.
 */
const PROFILES = 25;

test('no setting is lost when the program is killed amid its changes', async () => {
  const script = await runnableScript(join(import.meta.dirname, 'store.endless.ts'));

  const killOne = async () => {
    const scopes = Array.from({ length: PROFILES }, () => randomUUID());
    for (const scope of scopes) {
      await mkdir(dirname(configPathOf(scope)), { recursive: true });
      // The program changes neither of these settings, so both must survive each rewrite.
      await writeFile(configPathOf(scope), '{ "theme_mode": "ice", "later_idea": 1 }');
    }
    const program = spawn(process.execPath, [script, userDataRoot(), ...scopes]);
    const promised = new Map<string, number>();
    let output = '';
    program.stdout.on('data', (text) => (output += text));
    const closed = once(program, 'close');
    // Also wait for the exit, or a program that fails before its first output would hang the test.
    await Promise.race([once(program.stdout, 'data'), closed]);
    await sleep(Math.random() * 100);
    program.kill('SIGKILL');
    expect(await closed).toEqual([null, 'SIGKILL']);

    for (const [, scope = '', total] of output.matchAll(/^(\S+) (\d+)$/gm)) {
      // Later lines replace earlier ones, which leaves the last count printed for each profile.
      promised.set(scope, Number(total));
    }
    for (const scope of scopes) {
      const config = JSON.parse(await readFile(configPathOf(scope), 'utf8'));
      expect(config).toMatchObject({ theme_mode: 'ice', later_idea: 1 });
      const total = config.total_playtime_ms ?? 0;
      // The file may be ahead of the output, since the kill can fall between the write and the
      // print.
      expect(total).toBeGreaterThanOrEqual(promised.get(scope) ?? 0);
      // One change sets both values, so they must match. Without a total, no change reached the
      // disk, and there is no name yet.
      expect(config.preferred_name).toBe(total ? `after ${total}` : undefined);
    }
  };
  for (let kills = 0; kills < KILLS; kills += 4) {
    await Promise.all([killOne(), killOne(), killOne(), killOne()]);
  }
});
