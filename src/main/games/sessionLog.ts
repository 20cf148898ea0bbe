import { IpcChannel } from '#shared/ipc/contract';
import type { LogBatch } from '#shared/ipc/games/bots';
import { pushTo } from '../windows/push';
import { createLogRouter, type LogRouter } from './logRouter';

const timeNow = () => new Date().toISOString().slice(11, 23);

/** The log of one chess game or screen share, in the window's console and a file. */
export class SessionLog {
  private readonly router: Promise<LogRouter | null>;

  constructor(
    private readonly name: 'chess' | 'backseat',
    characterId: string,
  ) {
    const sendBatch = (batch: LogBatch) => pushTo('main', IpcChannel.bot.logBatch, batch);
    // Without a log file, the session continues.
    this.router = createLogRouter({ characterId: `${name}-${characterId}`, sendBatch }).catch(
      () => null,
    );
  }

  line(message: string): void {
    this.append(`[${timeNow()}] [${this.name}] ${message.replace(/\s*\n\s*/g, ' | ')}`);
  }

  /** Logs several lines as one entry. */
  block(tag: string, body: string): void {
    const head = `[${timeNow()}] [${this.name}:${tag}]`;
    for (const line of [
      `${head} begin`,
      ...body.split('\n').map((text) => `  ${text}`),
      `${head} end`,
    ]) {
      this.append(line);
    }
  }

  close(): void {
    void this.router.then((router) => router?.close());
  }

  private append(line: string): void {
    void this.router.then((router) => router?.append(line));
  }
}
