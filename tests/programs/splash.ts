import { app } from 'electron';
import { createSplashWindow } from '../../src/main/windows/splash';
import { renderSplashFrames } from '../../src/main/windows/splashFrames';

// Shows only the splash, and then draws it as pictures, whose sizes are logged.
await app.whenReady();
await createSplashWindow('Opening Kez');
// Draw every picture, however busy the machine is.
AbortSignal.timeout = () => new AbortController().signal;
const frames = await renderSplashFrames({ update: 'Updating', open: 'Opening' }, 2, Infinity);
for (const [name, png] of Object.entries(frames)) {
  console.log(`${name}: ${png.readUInt32BE(16)}x${png.readUInt32BE(20)}`);
}
