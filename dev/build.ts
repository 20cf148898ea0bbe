import { readFileSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { join, parse } from 'node:path';
import react from '@vitejs/plugin-react';
import { build as bundle } from 'rolldown';
import { build as buildPages, type CSSOptions, normalizePath, type Plugin } from 'vite';
import { hasLive2DCore, live2dCore } from './live2dCore';

export type Shell = 'electron' | 'browser';

const root = join(import.meta.dirname, '..');

/** Settings that are built into a release. The README explains those to set by hand. */
const SETTINGS = [
  // "kez-channel=stable", "…=beta" or "…=test". `npm run package` sets it.
  'KEZ_CHANNEL_TAG',
  'KEZ_BUILD_API_URL',
  'KEZ_BUILD_SITE_URL',
  'KEZ_BUILD_MIRROR_URL',
  'KEZ_BUILD_RELEASES_URL',
  // The public half of the key that signs releases. `npm run package` sets it.
  'KEZ_BUILD_UPDATE_KEY',
  // The owner of the certificate for Windows programs. Empty without one.
  'KEZ_BUILD_PUBLISHER',
  // The SHA-256 of the list of game packs. `npm run package` sets it.
  'KEZ_BUILD_PACKS_SHA256',
  // A model of how people play chess: its address, digest and size.
  'KEZ_BUILD_CHESS_MODEL_URL',
  'KEZ_BUILD_CHESS_MODEL_SHA256',
  'KEZ_BUILD_CHESS_MODEL_BYTES',
  'KEZ_BUILD_COPYRIGHT_AGENT',
  'KEZ_BUILD_BACKEND_URL',
  'KEZ_BUILD_BACKEND_KEY',
  'KEZ_BUILD_POSTHOG_KEY',
  'KEZ_BUILD_POSTHOG_HOST',
];
/** The entry files of the main process's threads and child processes. */
const THREADS = [
  'src/bot/bot.ts',
  'src/main/service/certificatesThread.ts',
  'src/main/web/pageThread.ts',
  'src/main/companions/skins/skinThread.ts',
  'src/main/chess/engine/chessThread.ts',
  'src/main/voice/packs/unpackThread.ts',
  'src/main/voice/device/engineProcess.ts',
  'src/main/kezlink/host/windows/eventThread.ts',
  'src/main/kezlink/look/pictureThread.ts',
  'src/main/computerUse/input/mac/macInput.ts',
  'src/main/computerUse/input/mac/tapThread.ts',
];

/** Packages with native code, which can't be bundled. A release contains them as they are. */
export const NATIVE_PACKAGES = ['koffi', 'sharp', 'sherpa-onnx-node', 'velopack'];
/** The runtime of the chess model. `onnxruntime-web` looks for it beside the bundle. */
const MODEL_RUNTIME = 'ort-wasm-simd-threaded.mjs';

const readSettings = () =>
  Object.fromEntries(
    SETTINGS.map((name) => [`process.env.${name}`, JSON.stringify(process.env[name] ?? '')]),
  );

/**
 * Builds the main process, the bridge scripts and the pages into the folder `dist`. For the browser
 * shell, `electron` resolves to `platform/browser-shell`. `variants` are additional entry files of
 * the main process. Without `withLive2D`, the pages contain nothing of Live2D.
 */
export async function build(
  shell: Shell,
  dist = join(root, 'dist'),
  variants: string[] = [],
  withLive2D = shell === 'browser' || hasLive2DCore(),
): Promise<void> {
  const electron: Record<string, string> =
    shell === 'browser' ? { electron: join(root, 'platform/browser-shell/main.ts') } : {};
  const checks = {
    // The time that each plugin takes matters only to work on the build.
    bundlerTimings: false,
    // This warns if a late import gets no file of its own. Those of the main window share one.
    ineffectiveDynamicImport: false,
  };
  const common = { cwd: root, logLevel: 'warn', checks } as const;
  const page = join(root, 'src/renderer/src/app');
  const main = mainWindow(page);
  const start = programStart(join(root, 'src/main'));

  await Promise.all([
    bundle({
      ...common,
      input: ['src/main/app/index.ts', ...THREADS, ...variants],
      platform: 'node',
      resolve: { alias: electron },
      moduleTypes: { '.css': 'text' },
      transform: { define: readSettings() },
      external: [...NATIVE_PACKAGES, ...(shell === 'browser' ? [] : ['electron'])],
      plugins: [start.plugin],
      output: {
        dir: join(dist, 'main'),
        format: 'esm',
        sourcemap: true,
        cleanDir: true,
        codeSplitting: { groups: start.groups },
      },
    }).then(() => shareModelRuntime(join(dist, 'main'))),
    // One bundle for each script: a sandboxed page can't load a second file.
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
      define: withLive2D ? {} : { 'import.meta.env.KEZ_WITHOUT_LIVE2D': 'true' },
      plugins: [react(), main.plugin, lateParts(page), shell === 'browser' && live2dCore()],
      worker: {
        format: 'es',
        rolldownOptions: {
          checks,
          output: {
            // Without a hash, so that the main process finds the model runtime there.
            assetFileNames: ({ names: [name = ''] }) =>
              name.startsWith('ort-') ? 'assets/[name][extname]' : 'assets/[name]-[hash][extname]',
          },
        },
      },
      // The speech recogniser runs on the processor, and doesn't need the runtime for graphics
      // cards.
      resolve: { alias: { 'onnxruntime-web/webgpu': 'onnxruntime-web/wasm' } },
      css: STYLES,
      logLevel: 'warn',
      build: {
        outDir: join(dist, 'renderer'),
        emptyOutDir: true,
        target: 'chrome140',
        // Pages may load fonts only from files.
        assetsInlineLimit: (file) => (file.endsWith('.woff2') ? false : undefined),
        // Pages load from this machine, so a few large files are fastest.
        chunkSizeWarningLimit: 10_000,
        rolldownOptions: {
          checks,
          output: {
            codeSplitting: {
              groups: [
                // Code that every window starts with.
                {
                  name: 'react',
                  test: /node_modules\/(react|react-dom|scheduler)\/|preload-helper/,
                  priority: 100,
                },
                ...main.groups,
              ],
            },
          },
        },
      },
    }),
  ]);
}

/** Removes the older copy of each font, which packages add for browsers without `.woff2`. */
const STYLES: CSSOptions = {
  postcss: {
    plugins: [
      {
        postcssPlugin: 'without-old-fonts',
        Once(css) {
          css.walkDecls('src', (source) => {
            source.value = source.value.replace(/,\s*url\([^)]*\.woff\) format\('woff'\)/, '');
          });
        },
      },
    ],
  },
};

/** Lets the main process use the 14 MB runtime of the pages' speech recogniser. */
const shareModelRuntime = (folder: string): Promise<void> =>
  writeFile(
    join(folder, MODEL_RUNTIME),
    `export { default } from '../renderer/assets/${MODEL_RUNTIME}';\n`,
  );

/** The entry files of each stage of the start. */
const START = {
  launch: ['app/launch.ts'],
  startup: ['app/startup.ts'],
  profile: ['app/firstProfile.ts'],
  home: ['config', 'companions', 'conversation', 'games', 'app'].map((it) => `${it}/handlers.ts`),
  // The services that the page calls once the home screen is usable.
  idle: [
    'account',
    'calls',
    'calls/overlay',
    'chess',
    'companions/cloud',
    'companions/portraits',
    'companions/world',
    'draw',
    'kezlink',
    'llm',
    'llm/chatgpt',
    'llm/usage',
    'updates',
    'voice',
  ].map((it) => `${it}/handlers.ts`),
};

/**
 * Bundles the start of the program into few files: reading hundreds of small ones takes longer than
 * running them. Modules share a file only if the same stages and other entry files use them, so
 * that no file runs code too early.
 */
function programStart(folder: string) {
  const parts = Object.entries(START).map(([part, files]) => ({
    part,
    files: files.map((file) => join(folder, file)),
  }));
  const entryFiles = parts.flatMap(({ files }) => files);
  const threads = THREADS.map((file) => join(root, file));
  const entriesOf = new Map<string, Set<string>>();
  const files = new Map<string, string>();
  const plugin: Plugin = {
    name: 'program-start',
    buildEnd() {
      const note = (entry: string, files: readonly string[], withLate = false) => {
        const found = new Set(files);
        for (const id of found) {
          entriesOf.set(id, (entriesOf.get(id) ?? new Set()).add(entry));
          const { importedIds = [], dynamicallyImportedIds = [] } = this.getModuleInfo(id) ?? {};
          for (const imported of [...importedIds, ...(withLate ? dynamicallyImportedIds : [])]) {
            if (!entryFiles.includes(imported)) found.add(imported);
          }
        }
      };
      for (const { part, files } of parts) note(part, files);
      const startModules = new Set(entriesOf.keys());
      // Safe mode, and everything else that can replace a normal start.
      note('instead', parts[0]?.files ?? [], true);
      for (const id of this.getModuleIds()) {
        if (!this.getModuleInfo(id)?.isEntry) continue;
        note(threads.includes(id) ? 'threads' : parse(id).name, [id], true);
      }
      // Number the files, because the names of all their entry files would be too long.
      const names = new Map<string, string>();
      for (const id of startModules) {
        if (entryFiles.includes(id)) continue;
        const key = [...(entriesOf.get(id) ?? [])].sort().join();
        if (!names.has(key)) names.set(key, `start-${names.size + 1}`);
        files.set(id, names.get(key) ?? '');
      }
    },
  };
  return { plugin, groups: groupsByEntryFiles(entriesOf, (id) => files.get(id) ?? null) };
}

/** More entry files than any module has. */
const MAX_ENTRY_FILES = 40;

/**
 * Groups modules by name, those with the most entry files first. Imports have at least as many, so
 * they are already in a group of their own.
 */
const groupsByEntryFiles = (
  entriesOf: ReadonlyMap<string, readonly string[] | ReadonlySet<string>>,
  name: (id: string) => string | null,
  priority = 0,
) =>
  Array.from({ length: MAX_ENTRY_FILES }, (_, i) => ({
    name,
    debugName: `shared by ${i + 1}`,
    test: (id: string) => new Set(entriesOf.get(id)).size === i + 1,
    priority: priority + i + 1,
  }));

/** The files that load the rest of the main window while it is idle. */
const LATE_LOADERS = ['App.tsx', 'screens.ts', 'dialogs.ts'];

/**
 * Lets the late imports of these files load one common file. Otherwise, each would load a small file
 * of its own that only refers to the common one.
 */
function lateParts(folder: string): Plugin {
  const imports = /\bimport\('(\.[^']+)'\)/g;
  const loaders = LATE_LOADERS.map((file) => normalizePath(join(folder, file)));
  const parts = loaders.flatMap((file) =>
    Array.from(readFileSync(file, 'utf8').matchAll(imports), ([, part]) => part),
  );
  const common = normalizePath(join(folder, 'lateParts.js')); // only the bundler knows this file
  return {
    name: 'late-parts',
    enforce: 'pre',
    resolveId: (id) => (id === './lateParts' ? common : null),
    load: (id) =>
      id === common
        ? parts.map((part, i) => `export { default as part${i} } from '${part}';`).join('\n')
        : null,
    transform: (code, id) =>
      loaders.includes(id)
        ? code.replace(imports, (_, part) => {
            const name = `part${parts.indexOf(part)}`;
            return `import('./lateParts').then((it) => ({ default: it.${name} }))`;
          })
        : null,
  };
}

/**
 * Bundles the start of the main window into few files, which load together with the page. What it
 * loads while it is idle is in others. Modules that other windows also use are separate, because a
 * file always runs as a whole.
 */
function mainWindow(folder: string) {
  // Vite names modules with slashes, on Windows too.
  const entry = normalizePath(join(folder, 'main.tsx'));
  const root = normalizePath(join(folder, 'MainRoot.tsx'));
  /** The root components of the windows that need a module at the start. */
  const startsOf = new Map<string, string[]>();
  /** The root components of the windows that need a module at any time. */
  const usersOf = new Map<string, string[]>();
  const nameBy = (part: string, windows: ReadonlyMap<string, string[]>) => (id: string) => {
    const roots = windows.get(id);
    if (!roots?.includes(root)) return null;
    const others = roots.filter((it) => it !== root).map((it) => parse(it).name);
    return [part, ...others].join('-');
  };
  const plugin: Plugin = {
    name: 'main-window',
    buildEnd() {
      const lateImports = (id: string) => this.getModuleInfo(id)?.dynamicallyImportedIds ?? [];
      const withImports = (files: readonly string[], withLate = false) => {
        const found = new Set(files);
        for (const id of found) {
          for (const imported of this.getModuleInfo(id)?.importedIds ?? []) found.add(imported);
          if (withLate) for (const imported of lateImports(id)) found.add(imported);
        }
        return found;
      };
      const first = withImports([entry]);
      const note = (windows: Map<string, string[]>, window: string, ids: ReadonlySet<string>) => {
        for (const id of ids) {
          if (!first.has(id)) windows.set(id, [...(windows.get(id) ?? []), window]);
        }
      };
      for (const window of lateImports(entry)) {
        note(startsOf, window, withImports([window]));
        if (window !== root) note(usersOf, window, withImports([window], true));
      }
      const idle = LATE_LOADERS.flatMap((it) => lateImports(normalizePath(join(folder, it))));
      note(usersOf, root, withImports(idle));
    },
    transformIndexHtml: (_html, { bundle = {} }) =>
      Object.keys(bundle)
        .filter((file) => file.startsWith('assets/main-'))
        .map((file) => ({
          tag: 'link',
          attrs: {
            ...(file.endsWith('.css') ? { rel: 'preload', as: 'style' } : { rel: 'modulepreload' }),
            crossorigin: true,
            href: `./${file}`,
          },
        })),
  };
  const groups = [
    ...groupsByEntryFiles(startsOf, nameBy('main', startsOf), MAX_ENTRY_FILES),
    ...groupsByEntryFiles(usersOf, nameBy('idle', usersOf)),
  ];
  return { plugin, groups };
}
