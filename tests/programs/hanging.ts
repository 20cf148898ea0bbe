import { app } from 'electron';
import { onProfileEnd } from '../../src/main/service/endings';

// Kez, with a service that never finishes. Also logs when its window opens again.
onProfileEnd('a deaf service', () => new Promise(() => {}));
app.on('browser-window-created', (_event, window) => {
  window.on('restore', () => console.log('window restored'));
});
await import('../../src/main/app/index');
