import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { execa } from 'execa';
import { ensureChromium } from './chromium';
import { killAllOn } from './driver/processes';
import { ensureGo } from './go';
import { makeScratchFolder } from './scratch';
import { testsUseChromium } from './testsUseChromium';

/** The part of Vitest's JSON report that is used here. */
interface Report {
  numPassedTests: number;
  numFailedTests: number;
  testResults: { status: string; assertionResults: unknown[] }[];
}

// By default, each of the many short processes and threads fills some 30 MB before it collects garbage.
// On some virtual machines, using new memory costs a third of the processor's time.
process.env.NODE_OPTIONS = `${process.env.NODE_OPTIONS ?? ''} --max-semi-space-size=2`;

const scratch = makeScratchFolder();
const sum = { passed: 0, failed: 0 };
const failures: string[] = [];
const colors = process.stdout.isTTY;

const stopped = new AbortController();
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.on(signal, () => {
    failures.push('stopped');
    stopped.abort();
  });
}
/** The settings of the tools that run here. */
const options = {
  preferLocal: true,
  reject: false,
  stdin: 'ignore',
  cancelSignal: stopped.signal,
} as const;

if (testsUseChromium) ensureChromium();
if (!ensureGo()) console.log("Without Go, the update tool isn't tested.");
if (!stopped.signal.aborted) {
  await Promise.all([
    check('types', 'tsc', '-b'),
    check('lint', 'biome', 'ci', `--colors=${colors ? 'force' : 'off'}`),
    check('translations', 'tsx', 'dev/english/check.ts'),
    runTests(),
  ]);
}
if (!testsUseChromium) {
  console.log(
    process.platform === 'win32'
      ? "\nThe whole-program tests don't run on Windows, which has no signals for them."
      : '\nTo run the whole-program tests too, name the program of Chromium in BROWSER_SHELL_CHROMIUM.',
  );
}
// After Ctrl+C, some programs may still be writing.
await killAllOn(scratch);

if (sum.passed + sum.failed === 0) failures.push('no test ran');
if (failures.length) console.log(`\nFAILED: ${failures.join(', ')}`);
console.log(`tests: ${sum.passed} passed, ${sum.failed} failed`);
process.exitCode = failures.length ? 1 : 0;

/** Runs an installed tool, and prints its output once it has ended. */
async function check(name: string, tool: string, ...args: string[]): Promise<void> {
  const start = performance.now();
  const { failed, all } = await execa(tool, args, {
    ...options,
    all: true,
    env: { [colors ? 'FORCE_COLOR' : 'NO_COLOR']: '1' },
  });
  const seconds = ((performance.now() - start) / 1000).toFixed(1);
  console.log(`\n── ${name}: ${failed ? 'FAILED' : 'passed'} after ${seconds} s`);
  console.log(all.trim());
  if (failed) failures.push(name);
}

/** Builds the program and runs all tests. Prints the results of each file at once. */
async function runTests(): Promise<void> {
  const file = join(scratch, 'tests.json');
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${file}`];
  const projects = ['unit', 'page', ...(testsUseChromium ? ['program', 'sound'] : [])];
  const chosen = projects.map((project) => `--project=${project}`);
  const { failed } = await execa('vitest', ['run', ...chosen, ...reporters], {
    ...options,
    stdout: 'inherit',
    stderr: 'inherit',
  });
  if (failed) failures.push('tests');
  if (!existsSync(file)) return; // it crashed, and has printed the reason
  const report: Report = JSON.parse(await readFile(file, 'utf8'));
  // A file that can't be loaded has no tests, and counts as one failure.
  const broken = report.testResults.filter(
    ({ status, assertionResults }) => status === 'failed' && assertionResults.length === 0,
  );
  sum.passed = report.numPassedTests;
  sum.failed = report.numFailedTests + broken.length;
}
