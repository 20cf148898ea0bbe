import { execFileSync } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';

// Builds the programs in Swift that Kez runs on a Mac. It takes a Mac with Apple's command line tools.

const root = join(import.meta.dirname, '..');

/** The folders of `native`, and where Kez looks for the program that each becomes. */
const PROGRAMS = {
  'mac-audio-tap': 'audio-tap/kez-audio-tap',
  'mac-input': 'mac-input/kez-mac-input',
};

for (const [source, program] of Object.entries(PROGRAMS)) {
  // For both processors at once, Swift would need all of Xcode.
  const built = ['arm64', 'x86_64'].map((processor) => {
    const folder = join(root, 'native', source);
    const build = ['build', '-c', 'release', '--arch', processor, '--package-path', folder];
    execFileSync('swift', build, { stdio: 'inherit' });
    const path = execFileSync('swift', [...build, '--show-bin-path'], { encoding: 'utf8' });
    return join(path.trim(), basename(program));
  });
  const place = join(root, 'resources', program);
  mkdirSync(dirname(place), { recursive: true });
  execFileSync('lipo', ['-create', ...built, '-output', place]);
}
