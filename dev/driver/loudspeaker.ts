import type { Page } from 'playwright-core';
import type { Kez } from '#shared/ipc/contract';
import { Recordings } from '../cloud/recordings';
import { writeWav } from '../cloud/wav';

const RATE = 16_000;

declare global {
  interface Window {
    readonly kez: Kez;
    /**
     * The recorded sound of each spoken line, or `null` while it is still being spoken. It is empty
     * until it is decoded.
     */
    spoken: (number[] | null)[];
    /** When the last line started and stopped, and when the user last clicked. */
    times: { begun: number; silent: number; click: number };
  }
}

/** Listens to what companions say on a page. */
export class Loudspeaker {
  /** Accept less similar sounds, because lines stutter on a busy machine. */
  private readonly known = new Recordings(0.3);

  private constructor(private readonly page: Page) {}

  static async on(page: Page): Promise<Loudspeaker> {
    await page.evaluate(record, RATE);
    return new Loudspeaker(page);
  }

  /** Learns how a companion says a line. */
  async learn(characterId: string, text: string): Promise<void> {
    const samples = await this.page.evaluate(
      async ({ line, rate }) => {
        const clip = new Uint8Array(await window.kez.voiceTts(line));
        const sound = await new OfflineAudioContext(1, 1, rate).decodeAudioData(clip.buffer);
        return [...sound.getChannelData(0)];
      },
      { line: { characterId, text }, rate: RATE },
    );
    this.known.add(writeWav(Float32Array.from(samples), RATE), text);
  }

  /** Returns all lines so far. Unknown ones are empty. */
  async spokenLines(): Promise<string[]> {
    const lines = await this.page.evaluate(() => window.spoken);
    return lines.flatMap((samples) =>
      samples ? [this.known.recognise(writeWav(Float32Array.from(samples), RATE))] : [],
    );
  }

  isPlaying(): Promise<boolean> {
    return this.page.evaluate(() => window.spoken.at(-1) === null);
  }

  /** Returns when the first line after a moment became audible, as in `Date.now()`. */
  async firstSoundAfter(moment: number): Promise<number> {
    const begun = (after: number) => window.times.begun > after && window.times.begun;
    return Number(await (await this.page.waitForFunction(begun, moment)).jsonValue());
  }

  async fallsSilent(): Promise<void> {
    await this.page.waitForFunction(() => window.spoken.every((line) => line !== null));
  }

  /** Returns how long she went on speaking after the user's last click, in milliseconds. */
  silencedWithin(): Promise<number> {
    return this.page.evaluate(() => window.times.silent - window.times.click);
  }
}

// This function runs in the page, so it can't use names from this file.
function record(rate: number): void {
  window.spoken = [];
  window.times = { begun: 0, silent: 0, click: 0 };
  document.addEventListener(
    'click',
    () => Object.assign(window.times, { click: Date.now() }),
    true,
  );
  const { play } = HTMLMediaElement.prototype;
  HTMLMediaElement.prototype.play = function (
    this: HTMLMediaElement & { captureStream?(): MediaStream },
  ) {
    // The sound waits for the recorder, since a busy page hears late that it is playing.
    this.playbackRate = 0;
    this.addEventListener(
      'playing',
      () => {
        window.times.begun = Date.now();
        const line = window.spoken.push(null) - 1;
        const recorder = new MediaRecorder(this.captureStream?.() as MediaStream);
        recorder.ondataavailable = async ({ data }) => {
          const decoder = new OfflineAudioContext(1, 1, rate);
          // A line that was cut at its start has no sound to decode.
          const sound = await decoder.decodeAudioData(await data.arrayBuffer()).catch(() => null);
          if (sound) window.spoken[line] = [...sound.getChannelData(0)];
        };
        recorder.start();
        this.playbackRate = 1;
        // Count only the first event: a line may be paused and then removed.
        const silence = new AbortController();
        for (const event of ['pause', 'emptied']) {
          this.addEventListener(
            event,
            () => {
              silence.abort();
              window.times.silent = Date.now();
              window.spoken[line] = [];
              if (recorder.state !== 'inactive') recorder.stop();
            },
            { signal: silence.signal },
          );
        }
      },
      { once: true },
    );
    return play.call(this);
  };
}
