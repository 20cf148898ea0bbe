import { execFileSync } from 'node:child_process';
import { copyFileSync, mkdirSync } from 'node:fs';
import { dirname, join } from 'node:path';

// Builds the programs in Swift that Kez runs on a Mac. It takes a Mac with Apple's command line tools.

const root = join(import.meta.dirname, '..');

/** The folders of `native`, and where Kez looks for the program that each becomes. */
const PROGRAMS = {
  'mac-audio-tap': 'audio-tap/kez-audio-tap',
  'mac-input': 'mac-input/kez-mac-input',
};

for (const [source, program] of Object.entries(PROGRAMS)) {
  const forEveryMac = ['-c', 'release', '--arch', 'arm64', '--arch', 'x86_64'];
  const build = ['build', ...forEveryMac, '--package-path', join(root, 'native', source)];
  execFileSync('swift', build, { stdio: 'inherit' });
  const built = execFileSync('swift', [...build, '--show-bin-path'], { encoding: 'utf8' }).trim();
  const place = join(root, 'resources', program);
  mkdirSync(dirname(place), { recursive: true });
  copyFileSync(join(built, program.replace(/.*\//, '')), place);
}
