// Plain JavaScript, since nothing may be installed yet: `node dev/run.mjs NAME` installs the
// packages of the lock file where they are missing, then goes on in NAME.ts.
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Kez needs Node 20.19 or newer; this is ${process.versions.node}.`);
  process.exit(1);
}

if (!packagesInstalled()) {
  console.log('Installing packages …');
  // No package needs its install script: native code comes prebuilt in packages of its own, and
  // Electron's program is fetched when `npm start` first wants it.
  const command = 'npm ci --ignore-scripts --include=dev --no-audit --no-fund';
  const { status } = spawnSync(command, { shell: true, stdio: 'inherit' });
  if (status !== 0) process.exit(status ?? 1);
}

process.env.TSX_DISABLE_CACHE = '1';
const { register } = await import('tsx/esm/api');
register();
await import(`./${process.argv[2]}.ts`);

/** Whether npm's own record of what it installed agrees with the lock file. */
function packagesInstalled() {
  const packages = (path) => Object.entries(JSON.parse(readFileSync(path, 'utf8')).packages);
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
