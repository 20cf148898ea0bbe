import { isAbsolute, join } from 'node:path';
import react from '@vitejs/plugin-react';
import { build as bundle } from 'rolldown';
import { build as buildPages, type Plugin } from 'vite';
import { live2dCore } from './live2dCore';

export type Shell = 'electron' | 'browser';

const root = join(import.meta.dirname, '..');

/** Settings of a release: its channel, as "kez-channel=stable", "…=beta" or "…=test", its cloud and its analytics. */
const SETTINGS = [
  'KEZ_CHANNEL_TAG',
  'KEZ_BUILD_API_URL',
  'KEZ_BUILD_SITE_URL',
  'KEZ_BUILD_MIRROR_URL',
  'KEZ_BUILD_COPYRIGHT_AGENT',
  'KEZ_BUILD_BACKEND_URL',
  'KEZ_BUILD_BACKEND_KEY',
  'KEZ_BUILD_POSTHOG_KEY',
  'KEZ_BUILD_POSTHOG_HOST',
];
/** What the main process runs in threads and processes of their own, each under the name of its file. */
const THREADS = [
  'src/main/conversation/web/pageThread.ts',
  'src/main/voice/packs/unpackThread.ts',
  'src/main/voice/device/engineProcess.ts',
  'src/main/kezlink/host/windows/mouseThread.ts',
  'src/main/kezlink/look/pictureThread.ts',
];

const settings = Object.fromEntries(
  SETTINGS.map((name) => [`process.env.${name}`, JSON.stringify(process.env[name] ?? '')]),
);

/**
 * Builds the program into the folder `dist`: the main process, the bridge scripts and the pages. For
 * the browser shell, `electron` is our own layer in `platform/browser-shell`. `variants` are other
 * files that the main process can begin with.
 */
export async function build(
  shell: Shell,
  dist = join(root, 'dist'),
  variants: string[] = [],
): Promise<void> {
  const electron: Record<string, string> =
    shell === 'browser' ? { electron: join(root, 'platform/browser-shell/main.ts') } : {};
  const common = { cwd: root, logLevel: 'warn' } as const;
  const page = join(root, 'src/renderer/src/app');
  const mainWindow = asOne('main', join(page, 'MainRoot.tsx'), join(page, 'main.tsx'));

  await Promise.all([
    bundle({
      ...common,
      input: ['src/main/app/index.ts', ...THREADS, ...variants],
      platform: 'node',
      resolve: { alias: electron },
      moduleTypes: { '.css': 'text' },
      transform: { define: settings },
      // Packages stay in node_modules, where those with native code find their files. Some have so
      // many files of their own that they load several times faster as one.
      external: (id) =>
        // An absolute path on Windows begins with a letter too.
        /^[a-z@]/.test(id) &&
        !isAbsolute(id) &&
        !/^(lorewright|zod|semver|execa|mrmime|image-size|eventsource-parser|@anthropic-ai|@supabase|tslib)\b/.test(
          id,
        ) &&
        !(id === 'electron' && shell === 'browser'),
      output: { dir: join(dist, 'main'), format: 'esm', sourcemap: true, cleanDir: true },
    }),
    // One bundle each: a sandboxed page can't load a second file.
    ...['index', 'roomHost', 'safeMode'].map((name) =>
      bundle({
        ...common,
        input: { [name]: `bridge/${name}.ts` },
        platform: 'browser',
        external: ['electron'],
        output: { dir: join(dist, 'bridge'), format: 'cjs', entryFileNames: '[name].cjs' },
      }),
    ),
    buildPages({
      configFile: false,
      root: join(root, 'src/renderer'),
      base: './',
      plugins: [react(), mainWindow.plugin, shell === 'browser' && live2dCore()],
      worker: { format: 'es' },
      logLevel: 'warn',
      build: {
        outDir: join(dist, 'renderer'),
        emptyOutDir: true,
        target: 'chrome140',
        // Pages load from this machine, so few large files serve them best.
        chunkSizeWarningLimit: 10_000,
        rolldownOptions: {
          output: {
            codeSplitting: {
              groups: [
                // What every window begins with.
                {
                  name: 'react',
                  test: /node_modules\/(react|react-dom|scheduler)\/|preload-helper/,
                  priority: 1,
                },
                { name: 'main', test: (id) => mainWindow.files.has(id) },
              ],
            },
          },
        },
      },
    }),
  ]);
}

/**
 * Has a part of the page that loads by itself travel as one file, with all that it can't begin
 * without, and on its way as soon as the page is.
 */
function asOne(name: string, part: string, entry: string): { files: Set<string>; plugin: Plugin } {
  const files = new Set<string>();
  return {
    files,
    plugin: {
      name: 'as-one',
      buildEnd() {
        const withImports = (file: string) => {
          const found = new Set([file]);
          for (const id of found) {
            for (const imported of this.getModuleInfo(id)?.importedIds ?? []) found.add(imported);
          }
          return found;
        };
        const there = withImports(entry);
        for (const id of withImports(part)) if (!there.has(id)) files.add(id);
      },
      transformIndexHtml: (_html, { bundle = {} }) =>
        Object.values(bundle)
          .filter((file) => file.fileName.startsWith(`assets/${name}-`))
          .map(({ fileName }) => ({
            tag: 'link',
            attrs: {
              ...(fileName.endsWith('.css')
                ? { rel: 'preload', as: 'style' }
                : { rel: 'modulepreload' }),
              crossorigin: true,
              href: `./${fileName}`,
            },
          })),
    },
  };
}
