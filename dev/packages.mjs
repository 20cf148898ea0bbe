// Plain JavaScript, because it installs the first packages.
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { createWriteStream, mkdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const LOG = '.cache/packages.log';
/** How long npm may be silent before a message says that it is still working. */
const QUIET_S = 15;
/** How long to wait for the very first package. */
const PATIENCE_S = 60;

// No package needs its install script: native code comes prebuilt, and `npm start` downloads
// Electron on its first run.
const INSTALL = 'ci --ignore-scripts --include=dev --no-audit --no-fund --loglevel=http';

const ARRIVED = /^npm http (cache|fetch \w+ [23]\d\d) /m;
const NO_NETWORK =
  /\b(EAI_AGAIN|ENOTFOUND|ECONN(REFUSED|RESET|ABORTED)|ENETUNREACH|EHOSTUNREACH|\w*TIMEDOUT|ERR_SOCKET_TIMEOUT)\b/;

const giveUp = (why) => {
  console.error(why);
  process.exit(1);
};

/**
 * Installs the packages of a folder's lock file if they are missing. If that fails, `fail` is
 * called with the reason. By default, it ends the whole run.
 */
export async function installPackages(folder = '.', fail = giveUp) {
  if (areInstalled(folder)) return;
  console.log('Installing packages …');
  const npm = runNpm(INSTALL, folder);
  const stop = () => npm.kill();
  process.once('exit', stop);
  let messages = '';
  let hasArrived = false;
  let arrivedAt = Date.now();
  mkdirSync('.cache', { recursive: true });
  // If the disk is full, the log fails too.
  const log = createWriteStream(LOG).on('error', () => {});
  for (const output of [npm.stdout, npm.stderr]) {
    output.setEncoding('utf8').on('data', (text) => {
      log.write(text);
      messages += text;
      if (!ARRIVED.test(text)) return;
      hasArrived = true;
      arrivedAt = Date.now();
    });
  }

  let hasWarned = false;
  let isGivenUp = false;
  const watch = setInterval(() => {
    const quiet = (Date.now() - arrivedAt) / 1000;
    if (quiet > QUIET_S && !hasWarned) {
      hasWarned = true;
      console.log(`No package has come from ${registry()} for ${QUIET_S} seconds. Still trying …`);
    }
    if (quiet < PATIENCE_S || hasArrived) return;
    isGivenUp = true;
    npm.kill();
  }, 1000);
  const [status] = await once(npm, 'exit');
  clearInterval(watch);
  process.off('exit', stop);
  if (status === 0 && areInstalled(folder)) return;
  fail(`${isGivenUp ? noNetwork() : reasonIn(messages)}\nAll that npm said is in ${LOG}.`);
}

/** Returns whether npm's record of installed packages matches the lock file. */
function areInstalled(folder) {
  const packages = (path) =>
    Object.entries(JSON.parse(readFileSync(join(folder, path), 'utf8')).packages);
  try {
    const installed = new Map(packages('node_modules/.package-lock.json'));
    return packages('package-lock.json').every(
      ([path, { version, optional }]) =>
        path === '' || optional || installed.get(path)?.version === version,
    );
  } catch {
    return false;
  }
}

/**
 * Uses the npm that started this process, if there is one. A shell in between would survive being
 * killed.
 */
export function runNpm(args, cwd, stdio = ['ignore', 'pipe', 'pipe']) {
  const { npm_execpath: npm } = process.env;
  return npm?.endsWith('npm-cli.js')
    ? spawn(process.execPath, [npm, ...args.split(' ')], { stdio, cwd })
    : spawn(`npm ${args}`, { shell: true, stdio, cwd });
}

function registry() {
  const { stdout } = spawnSync('npm config get registry', { shell: true, encoding: 'utf8' });
  return URL.canParse(stdout) ? new URL(stdout).host : 'the registry';
}

const noNetwork = () =>
  `No packages arrive from ${registry()}: check the internet connection, then try again.`;

function reasonIn(messages) {
  if (/\b(ENOSPC|EDQUOT)\b/.test(messages))
    return 'The disk is full: make some room, then try again.';
  if (NO_NETWORK.test(messages)) return noNetwork();
  const [, words = 'npm gave no reason'] =
    /^npm error (?!(?:code|errno|syscall|path|dest|command) )(.+)$/m.exec(messages) ?? [];
  return `The packages can't be installed: ${words}`;
}
