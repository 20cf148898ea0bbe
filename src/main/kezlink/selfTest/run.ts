import { mkdir, writeFile } from 'node:fs/promises';
import { arch, release } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { desktopCapturer, screen } from 'electron';
import { windowNamed } from '../../windows/named';
import { isFakeDesktop } from '../host/addon';
import { Reports } from './reports';

interface Check {
  ok: boolean;
  /** How long the checked step took. */
  ms?: number;
  detail?: string;
}

/** What the steps of a self-test share: the reports, the results, and the folder for both. */
export class Run {
  readonly isFake = isFakeDesktop();
  readonly reports = new Reports((line) => this.log(line));
  private readonly startedAt = performance.now();
  private readonly checks: Record<string, Check> = {};
  private readonly timings: Record<string, number> = {};
  private readonly lines: string[] = [];
  private written = Promise.resolve();

  private constructor(readonly folder: string) {}

  static async begin(folder: string): Promise<Run> {
    await mkdir(folder, { recursive: true });
    return new Run(folder);
  }

  log(text: string): void {
    const seconds = ((performance.now() - this.startedAt) / 1000).toFixed(2);
    const line = `[selftest +${seconds}s] ${text}`;
    console.log(line);
    this.lines.push(line);
    const all = `${this.lines.join('\n')}\n`;
    this.written = this.written
      .then(() => writeFile(join(this.folder, 'selftest.log'), all))
      .catch(() => {}); // it was printed anyway
  }

  check(name: string, check: Check): void {
    this.checks[name] = check;
  }

  /** Records the time until a report; -1 if it never came. */
  time(name: string, from: number, report: { at: number } | null): number {
    const ms = report ? Math.round(report.at - from) : -1;
    this.timings[name] = ms;
    return ms;
  }

  /** Waits for changes to appear on a real desktop. */
  async settle(ms: number): Promise<void> {
    if (!this.isFake) await sleep(ms);
  }

  /** Saves a picture of the display, if the system allows it. */
  async shot(name: string): Promise<void> {
    const { size, scaleFactor } = screen.getPrimaryDisplay();
    const thumbnailSize = {
      width: Math.round(size.width * scaleFactor),
      height: Math.round(size.height * scaleFactor),
    };
    try {
      const [display] = await desktopCapturer.getSources({ types: ['screen'], thumbnailSize });
      if (!display || display.thumbnail.isEmpty()) return;
      await writeFile(join(this.folder, `${name}.png`), display.thumbnail.toPNG());
      this.log(`shot ${name}: ok`);
    } catch (error) {
      this.log(`shot ${name}: ${(error as Error).message}`);
    }
  }

  hideMain(): void {
    windowNamed('main')?.hide();
  }

  get isMainShown(): boolean {
    return windowNamed('main')?.isVisible() ?? false;
  }

  /** Writes the results to a file. Returns whether all checks passed. */
  async finish(): Promise<boolean> {
    const { checks, timings } = this;
    const { events, beats } = this.reports;
    const all = Object.values(checks);
    const ok = all.length > 0 && all.every((check) => check.ok);
    const result = {
      ok,
      platform: process.platform,
      arch: arch(),
      osRelease: release(),
      electron: process.versions.electron,
      checks,
      timings,
      heartbeatFps: { samples: beats.length, max: Math.max(0, ...beats.map(({ fps }) => fps)) },
      events: events.map(({ at, report }) => ({ t: Math.round(at - this.startedAt), ...report })),
    };
    await writeFile(join(this.folder, 'result.json'), JSON.stringify(result, null, 2));
    this.log(`done: ${ok ? 'PASS' : 'FAIL'} ${JSON.stringify(checks)}`);
    await this.written;
    return ok;
  }
}
