// Plain JavaScript, because nothing may be installed yet: `node dev/run.mjs NAME` installs missing
// packages of the lock file, and then runs NAME.ts.
import { fileURLToPath } from 'node:url';
import { installPackages } from './packages.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Kez needs Node 20.19 or newer; this is ${process.versions.node}.`);
  process.exit(1);
}

// Vite reads what follows these characters as part of a URL, not of the path.
const [sign] = /[#?]/.exec(process.cwd()) ?? [];
if (sign) {
  console.error(
    `Kez can't be built in a folder with "${sign}" in its path. Move it to another one.`,
  );
  process.exit(1);
}

const [, , name] = process.argv;
await installPackages();
// Tests and measurements let companions play in a Minecraft world of our own.
if (['test', 'bench'].includes(name)) await installPackages('packs/minecraft');

process.env.TSX_DISABLE_CACHE = '1';
const { register } = await import('tsx/esm/api');
register();
await import(`./${name}.ts`);
