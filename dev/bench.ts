import { compare } from './bench/compare';
import { programStart } from './bench/programStart';
import { ensureChromium } from './chromium';
import { makeScratchFolder } from './scratch';

process.on('SIGINT', () => process.exit(130));
makeScratchFolder();
ensureChromium();

await compare({
  name: 'start to the usable window, against a bare window',
  aim: 1.5,
  rounds: 9,
  ours: await programStart(),
  base: await programStart('dev/bench/bareWindow.ts', 'Bare'),
});
