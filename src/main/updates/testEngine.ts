import { EventEmitter } from 'node:events';
import type { UpdateEngine } from './engine';

/** An engine for tests, with scripted results. */
export class TestEngine extends EventEmitter implements UpdateEngine {
  logger = null;
  autoDownload = true;
  autoInstallOnAppQuit = false;
  autoRunAppAfterInstall = false;
  allowPrerelease = false;
  /** The result of the next checks: a version, `null` for no update, or an error. */
  latest: string | Error | null = null;
  /** The error of the next downloads, if they should fail. */
  downloadError: Error | null = null;
  /** The calls to this engine, in order. */
  readonly calls: string[] = [];

  setFeedURL(feed: { url: string; channel: string }): void {
    this.calls.push(`feed ${feed.url} ${feed.channel}`);
  }

  async checkForUpdates(): Promise<void> {
    this.calls.push('check');
    this.emit('checking-for-update');
    const { latest } = this;
    if (latest instanceof Error) this.fail(latest);
    if (latest === null) this.emit('update-not-available');
    else this.emit('update-available', { version: latest });
  }

  async downloadUpdate(): Promise<void> {
    this.calls.push('download');
    if (this.downloadError) this.fail(this.downloadError);
    this.emit('download-progress', { percent: 40 });
    this.emit('update-downloaded', { version: this.latest });
  }

  quitAndInstall(): void {
    this.calls.push('install');
  }

  async discardUpdate(): Promise<void> {
    this.calls.push('discard');
  }

  private fail(error: Error): never {
    this.emit('error', error);
    throw error;
  }
}
