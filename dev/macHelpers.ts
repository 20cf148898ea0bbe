import { execFileSync } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';

// Builds Kez's Swift programs for macOS. Needs a Mac with Apple's command line tools.

const root = join(import.meta.dirname, '..');

/** The folders in `native`, and the paths at which Kez looks for the built programs. */
const PROGRAMS = {
  'mac-audio-tap': 'audio-tap/kez-audio-tap',
  'mac-input': 'mac-input/kez-mac-input',
};

for (const [source, program] of Object.entries(PROGRAMS)) {
  // Build for each processor separately: for both at once, Swift needs all of Xcode.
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
