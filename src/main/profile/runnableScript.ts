import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { build } from 'rolldown';
import { userDataRoot } from './scope';

/** Makes a script of a module of the main process, for tests that run it on its own and kill it. */
export async function runnableScript(module: string): Promise<string> {
  const file = join(userDataRoot(), 'script.mjs');
  await build({
    input: module,
    platform: 'node',
    logLevel: 'warn',
    resolve: {
      alias: { electron: join(import.meta.dirname, '../../../platform/browser-shell/main.ts') },
    },
    treeshake: { moduleSideEffects: false },
    output: { file, codeSplitting: false },
  });
  // The shell looks for the program's own above its code.
  await writeFile(join(userDataRoot(), 'package.json'), '{}');
  return file;
}
