import { setTimeout as sleep } from 'node:timers/promises';
import type { BrowserWindow } from 'electron';
import type { FromHost, VerifyReason } from '../pipe';
import { AttachError } from './attachError';
import type { Desktop } from './desktop';
import type { HostLog } from './log';

const SHELL_WAIT_MS = 30_000;
const SHELL_POLL_MS = 100;
/** Check the window again this long after a change, because the system needs time to settle. */
const RECHECK_DELAYS_MS = [300, 1500];

/** Faults of the wallpaper window, which some versions of Windows do without. */
const WORKER_REASONS: readonly VerifyReason[] = ['no-workerw', 'workerw-not-bottom'];
const isWorkerReason = (reason: VerifyReason) => WORKER_REASONS.includes(reason);
const isMisplaced = (reason: VerifyReason) => reason !== 'hidden' && reason !== 'not-visible';

type AttachFailure = Extract<FromHost, { type: 'attach-failed' }>;

interface Deps {
  desktop: Desktop;
  log: HostLog;
  report: (message: FromHost) => void;
  openWindow: () => Promise<BrowserWindow>;
  /** Called when the room has taken its place. */
  onAttached: () => void;
}

export const failureOf = (error: unknown, detail = (error as Error).message): AttachFailure => ({
  type: 'attach-failed',
  failure: error instanceof AttachError ? error.failure : 'attach_failed',
  detail: detail.slice(0, 200),
});

/** Keeps the room's window behind the icons, even if the system's desktop restarts. */
export class RoomPlace {
  window: BrowserWindow | null = null;
  isAttached = false;
  private wasAttached = false;
  private isSettling = false;
  private hasEnded = false;
  private shellLost = false;
  private layout = '';
  private isWorkerOptional = false;
  private lastFaults = '';

  constructor(private readonly deps: Deps) {}

  /** Waits for the desktop and puts a new window there. Rejects if that fails. */
  async settle(reason: string): Promise<void> {
    this.isSettling = true;
    try {
      await this.waitForShell();
      const window = await this.deps.openWindow();
      if (this.hasEnded) return window.destroy();
      this.window = window;
      window.once('closed', () => this.onClosed(window));
      await this.attach(window, this.shellLost ? `shell-lost:${reason}` : reason);
    } finally {
      this.isSettling = false;
    }
  }

  private async waitForShell(): Promise<void> {
    const end = performance.now() + SHELL_WAIT_MS;
    while (!this.deps.desktop.isUp()) {
      if (performance.now() > end) throw new AttachError('no_shell', 'no desktop shell after 30 s');
      await sleep(SHELL_POLL_MS);
    }
  }

  private onClosed(window: BrowserWindow): void {
    if (this.window !== window) return;
    this.window = null;
    this.isAttached = false;
    // If the window closes by itself, the desktop has usually ended with it.
    this.shellLost = !this.deps.desktop.isUp();
    this.deps.log.info(`room window closed${this.shellLost ? ' with the desktop' : ''}`);
    void this.recover('window-closed');
  }

  private async recover(reason: string): Promise<void> {
    if (this.isSettling || this.hasEnded) return;
    this.deps.log.info(`recover (${reason})`);
    try {
      await this.settle(reason);
    } catch (error) {
      this.deps.log.warn(`recover failed: ${(error as Error).message}`);
      this.deps.report(failureOf(error, 'recover'));
    }
  }

  private async attach(window: BrowserWindow, reason: string): Promise<void> {
    const { desktop, log, report, onAttached } = this.deps;
    const startedAt = performance.now();
    try {
      const { layout, method } = await desktop.attach(window);
      const attachMs = Math.round(performance.now() - startedAt);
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

  /** Checks the window twice after something has changed around it. */
  async checkAfter(trigger: string): Promise<void> {
    const [soon = 0, late = 0] = RECHECK_DELAYS_MS;
    await sleep(soon);
    await this.check(trigger);
    await sleep(late - soon);
    await this.check(`${trigger}+${late}`);
  }

  /** Puts the window back if something has moved it. */
  async check(trigger: string): Promise<void> {
    const { window } = this;
    if (this.isSettling || this.hasEnded) return;
    if (!window) return this.recover('window-closed');

    const faults = this.faults();
    const misplaced = faults.filter(isMisplaced);
    if (misplaced.length === 0) {
      this.isWorkerOptional = false;
      if (this.isAttached) this.reportFaults(faults, trigger);
      return;
    }
    if (this.isWorkerOptional && misplaced.every(isWorkerReason)) return;
    const reasons = misplaced.join('+');
    this.deps.log.info(`validate failed (${trigger}): ${reasons} [${this.layout}]`);
    // Without the system's desktop there is nothing to attach to.
    if (misplaced.includes('no-progman') || misplaced.includes('no-defview')) return;
    if (misplaced.includes('own-window-gone')) {
      this.window = null;
      window.destroy();
      return this.recover('own-window-gone');
    }
    this.isSettling = true;
    await this.attach(window, `validate:${trigger}:${reasons.replace('level-mismatch', 'level')}`);
    this.isSettling = false;
    const left = this.faults().filter(isMisplaced);
    this.isWorkerOptional =
      this.layout === 'raised' && left.length > 0 && left.every(isWorkerReason);
  }

  /** Returns what is wrong with the window, without faults that don't matter on this system. */
  verify(): VerifyReason[] {
    return this.faults().filter((fault) => this.layout !== 'raised' || !isWorkerReason(fault));
  }

  private faults(): VerifyReason[] {
    if (!this.window) return ['own-window-gone'];
    const visibilityFaults: VerifyReason[] = this.window.isVisible() ? [] : ['not-visible'];
    try {
      return [...this.deps.desktop.faultsOf(this.window), ...visibilityFaults];
    } catch {
      return ['other', ...visibilityFaults];
    }
  }

  /** Reports faults, but not the same ones twice in a row. */
  private reportFaults(reasons: VerifyReason[], trigger: string): void {
    const faults = reasons.toSorted().join('+');
    if (faults === this.lastFaults) return;
    this.lastFaults = faults;
    if (!faults) return;
    this.deps.log.info(`verify failed (${trigger}): ${faults}`);
    this.deps.report({ type: 'verify-failed', reasons, trigger: trigger.replace(/\+.*/, '') });
  }

  /** Removes the window from the desktop. */
  end(): void {
    this.hasEnded = true;
    if (!this.window) return;
    try {
      this.deps.desktop.leave(this.window);
    } catch (error) {
      this.deps.log.info(`cleanup: ${(error as Error).message}`);
    }
  }
}
