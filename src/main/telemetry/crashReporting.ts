import { join } from 'node:path';
import { app, type BrowserWindow, powerMonitor } from 'electron';
import { wasEndedByUs } from '../processes/startProcess';
import { paths } from '../profile/paths';
import { onStartFailed } from '../run/bootGuard';
import { bakedChannel, resolveChannel } from '../run/buildChannel';
import { processSessionId } from '../run/sessionId';
import {
  createSessionMarker,
  readPreviousSession,
  SESSION_MARKER_FILE,
} from '../run/sessionMarker';
import { capture } from './analytics';
import { createCrashReporter, pageName } from './crashReporter';
import { currentSurface, onSurfaceChange } from './surfaces';

const HEARTBEAT_MS = 60_000;

let reporter: ReturnType<typeof createCrashReporter> | null = null;

/**
 * Reports how the last run ended. From now on, reports crashes of this process, its pages and
 * helpers.
 */
export function startCrashReporting(): void {
  const packaged = app.isPackaged;
  const version = app.getVersion();
  const file = join(paths.userData(), SESSION_MARKER_FILE);
  const previous = readPreviousSession(file);
  const marker = createSessionMarker(file, {
    sessionId: processSessionId(),
    version,
    channel: resolveChannel({ packaged, baked: bakedChannel(), version }),
    packaged,
  });
  const crashReporter = createCrashReporter({
    crashDir: join(paths.logsDir(), 'crash'),
    version,
    previous,
    marker,
    capture,
    surface: currentSurface,
  });
  reporter = crashReporter;

  onStartFailed(() => marker.close('start_failed'));
  onSurfaceChange((surface) => marker.update({ surface }));
  setInterval(() => marker.update(), HEARTBEAT_MS).unref();

  process.on('uncaughtException', crashReporter.onUncaught);
  process.on('unhandledRejection', crashReporter.onRejection);
  app.on('render-process-gone', (_event, page, details) =>
    crashReporter.onRendererGone({ ...details, page: pageName(page.getURL()) }),
  );
  app.on('child-process-gone', (_event, details) => {
    if (!wasEndedByUs(details.serviceName)) crashReporter.onChildGone(details);
  });
  const endWithSystem = () => marker.close('os_shutdown');
  powerMonitor.on('shutdown', endWithSystem);
  app.on('browser-window-created', (_event, window) => {
    watchWindow(window, crashReporter);
    window.on('session-end', endWithSystem);
  });

  app.on('before-quit', () => marker.closing());
  app.on('quit', (_event, exitCode) => marker.close(exitCode === 0 ? 'closed' : 'start_failed'));
}

function watchWindow(window: BrowserWindow, crashReporter: NonNullable<typeof reporter>): void {
  const { id } = window;
  window.on('unresponsive', () =>
    crashReporter.onUnresponsive(id, pageName(window.webContents.getURL())),
  );
  window.on('responsive', () => crashReporter.onResponsive(id));
  window.on('closed', () => crashReporter.onWindowClosed(id));
  // A page that is gone no longer hangs.
  window.webContents.on('render-process-gone', () => crashReporter.onWindowClosed(id));
}

/** Returns how the last run ended, for the event that reports this start. */
export const previousExitProps = () =>
  reporter?.appOpenedProps() ?? { prev_exit: 'unknown', prev_version: null };
