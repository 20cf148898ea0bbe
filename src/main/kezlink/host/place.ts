import { setTimeout as sleep } from 'node:timers/promises';
import type { BrowserWindow } from 'electron';
import type { FromHost, VerifyReason } from '../pipe';
import { AttachError } from './attachError';
import type { Desktop } from './desktop';
import type { HostLog } from './log';

const SHELL_WAIT_MS = 30_000;
const SHELL_LOOK_MS = 100;
/** The system settles down after a change; a second look sees what came of it. */
const LOOKS_AFTER_CHANGE_MS = [300, 1500];

/** Wallpaper windows that some versions of Windows do without. */
const WORKER_REASONS: readonly VerifyReason[] = ['no-workerw', 'workerw-not-bottom'];
const isWorkerReason = (reason: VerifyReason) => WORKER_REASONS.includes(reason);

type AttachFailure = Extract<FromHost, { type: 'attach-failed' }>;

interface Surroundings {
  desktop: Desktop;
  log: HostLog;
  report: (message: FromHost) => void;
  openWindow: () => Promise<BrowserWindow>;
  /** The room has just taken its place. */
  onAttached: () => void;
}

export const failureOf = (error: unknown, detail = (error as Error).message): AttachFailure => ({
  type: 'attach-failed',
  failure: error instanceof AttachError ? error.failure : 'attach_failed',
  detail: detail.slice(0, 200),
});

/** Keeps the room's window behind the icons, whatever becomes of the desktop. */
export class RoomPlace {
  window: BrowserWindow | null = null;
  isAttached = false;
  private wasAttached = false;
  private isSettling = false;
  private hasEnded = false;
  private shellLost = false;
  private layout = '';
  private doesWithoutWorker = false;
  private lastFaults = '';

  constructor(private readonly around: Surroundings) {}

  /** Waits for the desktop, and puts a new window there. Rejects when that fails. */
  async settle(reason: string): Promise<void> {
    this.isSettling = true;
    try {
      await this.shellIsUp();
      const window = await this.around.openWindow();
      if (this.hasEnded) return window.destroy();
      this.window = window;
      window.once('closed', () => this.onClosed(window));
      await this.attach(window, this.shellLost ? `shell-lost:${reason}` : reason);
    } finally {
      this.isSettling = false;
    }
  }

  private async shellIsUp(): Promise<void> {
    const end = performance.now() + SHELL_WAIT_MS;
    while (!this.around.desktop.isUp()) {
      if (performance.now() > end) throw new AttachError('no_shell', 'no desktop shell after 30 s');
      await sleep(SHELL_LOOK_MS);
    }
  }

  private onClosed(window: BrowserWindow): void {
    if (this.window !== window) return;
    this.window = null;
    this.isAttached = false;
    // Only the end of the desktop takes the window with it.
    this.shellLost = !this.around.desktop.isUp();
    this.around.log.info(`room window closed${this.shellLost ? ' with the desktop' : ''}`);
    void this.recover('window-closed');
  }

  private async recover(reason: string): Promise<void> {
    if (this.isSettling || this.hasEnded) return;
    this.around.log.info(`recover (${reason})`);
    try {
      await this.settle(reason);
    } catch (error) {
      this.around.log.warn(`recover failed: ${(error as Error).message}`);
      this.around.report(failureOf(error, 'recover'));
    }
  }

  private async attach(window: BrowserWindow, reason: string): Promise<void> {
    const { desktop, log, report, onAttached } = this.around;
    const begun = performance.now();
    try {
      const { layout, method } = await desktop.attach(window);
      const attachMs = Math.round(performance.now() - begun);
      this.layout = layout;
      log.info(`attached (${reason}) ${layout} ${method} in ${attachMs} ms`);
      report({ type: 'attached', reattach: this.wasAttached, reason, layout, method, attachMs });
    } catch (error) {
      this.isAttached = false;
      log.warn(`attach failed (${reason}): ${(error as Error).message}`);
      report(failureOf(error));
      return;
    }
    this.isAttached = this.wasAttached = true;
    this.shellLost = false;
    onAttached();
  }

  /** Looks after the window now and again, once something has changed around it. */
  async checkAfter(trigger: string): Promise<void> {
    const [soon = 0, late = 0] = LOOKS_AFTER_CHANGE_MS;
    await sleep(soon);
    await this.check(trigger);
    await sleep(late - soon);
    await this.check(`${trigger}+${late}`);
  }

  /** Puts the window back where something has moved it. */
  async check(trigger: string): Promise<void> {
    const { window } = this;
    if (this.isSettling || this.hasEnded) return;
    if (!window) return this.recover('window-closed');

    const faults = this.faults();
    const isSeen = (fault: VerifyReason) => fault !== 'hidden' && fault !== 'not-visible';
    const misplaced = faults.filter(isSeen);
    if (misplaced.length === 0) {
      this.doesWithoutWorker = false;
      if (this.isAttached) this.note(faults, trigger);
      return;
    }
    if (this.doesWithoutWorker && misplaced.every(isWorkerReason)) return;
    const reasons = misplaced.join('+');
    this.around.log.info(`validate failed (${trigger}): ${reasons} [${this.layout}]`);
    // Until the desktop is back there is nothing to attach to.
    if (misplaced.includes('no-progman') || misplaced.includes('no-defview')) return;
    if (misplaced.includes('own-window-gone')) {
      this.window = null;
      window.destroy();
      return this.recover('own-window-gone');
    }
    this.isSettling = true;
    await this.attach(window, `validate:${trigger}:${reasons.replace('level-mismatch', 'level')}`);
    this.isSettling = false;
    this.doesWithoutWorker =
      this.layout === 'raised' &&
      misplaced.includes('no-workerw') &&
      this.faults().every(isWorkerReason);
  }

  /** What is wrong with the window, as it is told. */
  verify(): VerifyReason[] {
    return this.faults().filter((fault) => this.layout !== 'raised' || !isWorkerReason(fault));
  }

  private faults(): VerifyReason[] {
    if (!this.window) return ['own-window-gone'];
    const isHidden: VerifyReason[] = this.window.isVisible() ? [] : ['not-visible'];
    try {
      return [...this.around.desktop.faultsOf(this.window), ...isHidden];
    } catch {
      return ['other', ...isHidden];
    }
  }

  /** Tells of the same faults once. */
  private note(reasons: VerifyReason[], trigger: string): void {
    const faults = reasons.toSorted().join('+');
    if (faults === this.lastFaults) return;
    this.lastFaults = faults;
    if (!faults) return;
    this.around.log.info(`verify failed (${trigger}): ${faults}`);
    this.around.report({ type: 'verify-failed', reasons, trigger: trigger.replace(/\+.*/, '') });
  }

  /** Gives the desktop back. */
  end(): void {
    this.hasEnded = true;
    if (!this.window) return;
    try {
      this.around.desktop.leave(this.window);
    } catch (error) {
      this.around.log.info(`cleanup: ${(error as Error).message}`);
    }
  }
}
