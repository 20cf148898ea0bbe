import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { configDefaults, defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';
// Vite wants the extension in its configuration.
import { testsUseChromium } from './dev/testsUseChromium.ts';
import { waitMs } from './dev/waitMs.ts';

const electron = join(import.meta.dirname, 'platform/browser-shell/main.ts');
const CHROMIUM_TESTS = [
  'platform/**',
  'dev/driver/**',
  'src/main/computerUse/**',
  'src/main/kezlink/overDesktop/desktopStage.test.ts',
];

/** Tests with real sound or video, which stutters while other programs run. */
const SOUND_TESTS = ['tests/call.test.ts', 'tests/eyes.test.ts', 'tests/film.test.ts'];

/** Starts the longest files first, or all others would wait for them at the end. */
const LONGEST = [
  /tests\/(chess|control|damagedFiles|(desktop|velopack)Wine|firstRun(Kills)?|games|meet|minecraft|quit|roomEditor|screens|sharing|velopackKills)\.test/,
  /bot\/(dontstarve\/(join|survival|weather)|minecraft\/told|stardew\/join)\.test/,
];
class LongestFirst extends BaseSequencer {
  /** Vitest knows how long a file takes only after its first run. */
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files);
    const isLong = ({ moduleId }: { moduleId: string }) =>
      LONGEST.some((names) => names.test(moduleId));
    return [...sorted.filter(isLong), ...sorted.filter((file) => !isLong(file))];
  }
}

/** Newer versions of Node have an empty `localStorage`, which would hide that of the test page. */
const WEB_STORAGE = '--experimental-webstorage';
const execArgv = process.allowedNodeEnvironmentFlags.has(WEB_STORAGE)
  ? [WEB_STORAGE.replace('--', '--no-')]
  : [];

/** Tests of games and of the whole program mostly wait, so run more of them than there are cores. */
const workersFor = (perCore: number) => Math.ceil(availableParallelism() * perCore);

/** Tests of pages and of short functions. */
const PAGE_TESTS = ['src/{renderer,shared}/**/!(cutOut).test.{ts,tsx}'];

/** The settings of tests that don't start the whole program. */
const unit = {
  setupFiles: ['dev/patience.ts'],
  exclude: [...configDefaults.exclude, ...(testsUseChromium ? [] : CHROMIUM_TESTS)],
  env: { BROWSER_SHELL_HEADLESS: '1' },
  // So that @testing-library/react clears the page after each test.
  globals: true,
  maxWorkers: workersFor(1.5),
  // Some play a game whose time goes as slowly as the machine.
  testTimeout: 180_000,
  hookTimeout: 180_000,
};

/** The settings of tests that start the whole program. */
const wholeProgram = {
  globalSetup: 'dev/driver/install.ts',
  setupFiles: ['dev/patience.ts', 'dev/driver/afterTests.ts'],
  // Loading the driver and the local cloud takes seconds, so test files share them.
  isolate: false,
  // Longer than most tests take on a busy machine. Their waits have shorter limits, whose errors
  // name what is missing.
  testTimeout: 300_000,
  hookTimeout: 300_000,
  // As long as for the page.
  expect: { poll: { timeout: waitMs(60_000) } },
};

export default defineConfig({
  resolve: { alias: { electron } },
  test: {
    expect: { poll: { timeout: waitMs(20_000) } },
    silent: 'passed-only',
    sequence: { sequencer: LongestFirst },
    execArgv,
    projects: [
      {
        extends: true,
        test: {
          ...unit,
          name: 'unit',
          include: ['{src,bridge,platform,dev,art,lorewright,tbx-1,mosaicer}/**/*.test.{ts,tsx}'],
          exclude: [...unit.exclude, ...PAGE_TESTS],
          // A thread starts in a quarter less time than a process.
          pool: 'threads',
        },
      },
      {
        extends: true,
        test: {
          ...unit,
          name: 'page',
          include: PAGE_TESTS,
          // These tests leave nothing behind in their thread, so the next file can use it too. Long
          // calculations are several times slower there.
          pool: 'vmThreads',
        },
      },
      {
        extends: true,
        test: {
          ...wholeProgram,
          name: 'program',
          include: ['tests/**/*.test.ts'],
          exclude: [...configDefaults.exclude, ...SOUND_TESTS],
          maxWorkers: workersFor(1.25),
          sequence: { groupOrder: 1 },
        },
      },
      {
        extends: true,
        test: {
          ...wholeProgram,
          name: 'sound',
          include: SOUND_TESTS,
          // After all other tests. Each needs up to 2.5 processors for steady sound.
          maxWorkers: Math.max(1, Math.floor(availableParallelism() / 2.5)),
          sequence: { groupOrder: 2 },
        },
      },
    ],
  },
});
