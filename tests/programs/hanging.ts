import { app } from 'electron';
import { trackScopedWrite } from '../../src/main/profile/barrier';
import { endsWithProfile } from '../../src/main/profile/endings';
import { withFileLock } from '../../src/main/storage/fileLock';

// Kez with a service that never answers, a record never written and a file never done. It also
// tells when its window comes back.
const never = () => new Promise<void>(() => {});
endsWithProfile('a deaf service', never);
void trackScopedWrite(never());
void withFileLock('a file', never);
app.on('browser-window-created', (_event, window) => {
  window.on('restore', () => console.log('window restored'));
});
await import('../../src/main/app/index');
