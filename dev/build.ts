import { join } from 'node:path';
import react from '@vitejs/plugin-react';
import { build as bundle } from 'rolldown';
import { build as buildPages } from 'vite';

export type Shell = 'electron' | 'browser';

const root = join(import.meta.dirname, '..');

/**
 * Builds the program into `dist`: the main process, the bridge scripts and the pages. For the
 * browser shell, `electron` is our own layer in `platform/browser-shell`.
 */
export async function build(shell: Shell): Promise<void> {
  const electron = (half: 'main' | 'bridge'): Record<string, string> =>
    shell === 'browser' ? { electron: join(root, `platform/browser-shell/${half}.ts`) } : {};
  const common = { cwd: root, logLevel: 'warn' } as const;

  await Promise.all([
    bundle({
      ...common,
      input: { index: 'src/main/app/index.ts' },
      platform: 'node',
      resolve: { alias: electron('main') },
      // Packages stay in node_modules, where those with native code find their files.
      external: (id) => /^[a-z@]/.test(id) && !(id === 'electron' && shell === 'browser'),
      output: { dir: 'dist/main', format: 'esm', sourcemap: true, cleanDir: true },
    }),
    bundle({
      ...common,
      input: { index: 'bridge/index.ts' },
      platform: 'browser',
      resolve: { alias: electron('bridge') },
      external: shell === 'electron' ? ['electron'] : [],
      output: { dir: 'dist/bridge', format: 'cjs', entryFileNames: '[name].cjs', cleanDir: true },
    }),
    buildPages({
      configFile: false,
      root: join(root, 'src/renderer'),
      base: './',
      plugins: [react()],
      logLevel: 'warn',
      build: { outDir: join(root, 'dist/renderer'), emptyOutDir: true, target: 'chrome140' },
    }),
  ]);
}
