import { join } from 'node:path';
import { app, type BrowserWindow, powerMonitor } from 'electron';
import { wasToldToEnd } from '../processes/startProcess';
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

/** Watches this process, its pages and its helpers from now on, and tells how the last run ended. */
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
  const watch = createCrashReporter({
    crashDir: join(paths.logsDir(), 'crash'),
    version,
    previous,
    marker,
    capture,
    surface: currentSurface,
  });
  reporter = watch;

  onStartFailed(() => marker.close('start_failed'));
  onSurfaceChange((surface) => marker.update({ surface }));
  setInterval(() => marker.update(), HEARTBEAT_MS).unref();

  process.on('uncaughtException', watch.onUncaught);
  process.on('unhandledRejection', watch.onRejection);
  app.on('render-process-gone', (_event, page, details) =>
    watch.onRendererGone({ ...details, page: pageName(page.getURL()) }),
  );
  app.on('child-process-gone', (_event, details) => {
    if (!wasToldToEnd(details.serviceName)) watch.onChildGone(details);
  });
  const endWithSystem = () => marker.close('os_shutdown');
  powerMonitor.on('shutdown', endWithSystem);
  app.on('browser-window-created', (_event, window) => {
    watchWindow(window, watch);
    window.on('session-end', endWithSystem);
  });

  app.on('before-quit', () => marker.closing());
  app.on('quit', (_event, exitCode) => marker.close(exitCode === 0 ? 'closed' : 'start_failed'));
}

function watchWindow(window: BrowserWindow, watch: NonNullable<typeof reporter>): void {
  const { id } = window;
  window.on('unresponsive', () => watch.onUnresponsive(id, pageName(window.webContents.getURL())));
  window.on('responsive', () => watch.onResponsive(id));
  window.on('closed', () => watch.onWindowClosed(id));
  // Whoever ends a page that hangs ends the hang too.
  window.webContents.on('render-process-gone', () => watch.onWindowClosed(id));
}

/** How the last run ended, for the event that tells of this start. */
export const previousExitProps = () =>
  reporter?.appOpenedProps() ?? { prev_exit: 'unknown', prev_version: null };
