import { app, Menu } from 'electron';
import { loggerFor } from '../../service/log';

type Minimized = { ok: true; minimized?: number } | { ok: false; error: 'failed' | 'unsupported' };

/** Minimises or hides the windows of other programs. Closes none of them. */
export async function minimizeOtherWindows(): Promise<Minimized> {
  try {
    if (process.platform === 'darwin') {
      Menu.sendActionToFirstResponder('hideOtherApplications:');
      return { ok: true };
    }
    if (process.platform !== 'win32') return { ok: false, error: 'unsupported' };
    const { minimizeWindows } = await import('../host/windows/minimize');
    const own = [process.pid, ...app.getAppMetrics().map(({ pid }) => pid)];
    return { ok: true, minimized: minimizeWindows(own) };
  } catch (error) {
    loggerFor('kezlink').warn(`other windows stay where they are: ${(error as Error).message}`);
    return { ok: false, error: 'failed' };
  }
}
