import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { build } from 'rolldown';
import { userDataRoot } from './scope';

/** Bundles a module of the main process into a script. Tests run it and kill it. */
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
  // The shell looks for a `package.json` in the folders above the script.
  await writeFile(join(userDataRoot(), 'package.json'), '{}');
  return file;
}
