import { chmod, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { writeWav } from '../cloud/wav';

const RATE = 48_000;
const VOWEL_S = 0.11;
const CONSONANT_S = 0.06;
const PAUSE_S = 0.05;

/** The two strongest frequencies of each vowel, in hertz. */
const FORMANTS: Readonly<Record<string, readonly [number, number]>> = {
  a: [800, 1200],
  e: [500, 1900],
  i: [300, 2300],
  o: [500, 900],
  u: [320, 800],
};

/** A microphone for the program's browser, with a simulated user who speaks into it. */
export class Microphone {
  private constructor(private readonly folder: string) {}

  static async prepare(): Promise<Microphone> {
    const microphone = new Microphone(await mkdtemp(join(tmpdir(), 'kez-microphone-')));
    await microphone.setInput(1);
    const chromium = process.env.BROWSER_SHELL_CHROMIUM ?? 'chromium';
    const file = `--use-file-for-fake-audio-capture=${microphone.file}`;
    // On a display, a browser would look for a real microphone.
    const flags = `--use-fake-device-for-media-stream '${file}'`;
    await writeFile(microphone.browser, `#!/bin/sh\nexec ${chromium} "$@" ${flags}\n`);
    await chmod(microphone.browser, 0o755);
    return microphone;
  }

  /** The environment for the program that should use this microphone. */
  get env(): NodeJS.ProcessEnv {
    return { BROWSER_SHELL_CHROMIUM: this.browser };
  }

  /**
   * Sets the input of the next call: sentences, and seconds of silence. It starts when the call
   * opens the microphone, and repeats.
   */
  async setInput(...script: (string | number)[]): Promise<void> {
    const sounds = script.map((part) =>
      typeof part === 'string' ? babble(part) : new Float32Array(part * RATE),
    );
    await writeFile(this.file, writeWav(concat(sounds), RATE));
  }

  end(): Promise<void> {
    return rm(this.folder, { recursive: true });
  }

  private get file(): string {
    return join(this.folder, 'microphone.wav');
  }

  private get browser(): string {
    return join(this.folder, 'chromium');
  }
}

const recordings = new Map<string, Uint8Array>();

/** Returns the sound of a sentence. Add it to the recognisers that should understand it. */
export function recordingOf(text: string): Uint8Array {
  const recording = recordings.get(text) ?? writeWav(babble(text), RATE);
  recordings.set(text, recording);
  return recording;
}

/**
 * Generates speech-like sound, different for every sentence. The browser would filter out a steady
 * tone as noise.
 */
function babble(text: string): Float32Array {
  const letters = [...text.toLowerCase()];
  const sounds = letters.map((letter, n) => {
    const formants = FORMANTS[letter];
    if (formants) return vowel(formants, 150 - (40 * n) / letters.length);
    return /[a-z]/.test(letter) ? hiss(letter) : new Float32Array(PAUSE_S * RATE);
  });
  return concat(sounds);
}

function vowel(formants: readonly number[], pitch: number): Float32Array {
  const length = Math.round(VOWEL_S * RATE);
  const overtones = Array.from({ length: Math.floor(3500 / pitch) }, (_, i) => {
    const hertz = pitch * (i + 1);
    const loud = formants.reduce((sum, at) => sum + 1 / (1 + ((hertz - at) / 90) ** 2), 0);
    return { turn: (2 * Math.PI * hertz) / RATE, loud: 0.25 * loud };
  });
  return Float32Array.from({ length }, (_, i) => {
    const swell = Math.sqrt(Math.sin((Math.PI * i) / length));
    return swell * overtones.reduce((sum, { turn, loud }) => sum + loud * Math.sin(turn * i), 0);
  });
}

function hiss(letter: string): Float32Array {
  const loud = 'sfzxcthk'.includes(letter) ? 0.08 : 0.02;
  return Float32Array.from({ length: CONSONANT_S * RATE }, () => loud * (Math.random() - 0.5));
}

function concat(sounds: readonly Float32Array[]): Float32Array {
  const whole = new Float32Array(sounds.reduce((sum, { length }) => sum + length, 0));
  let at = 0;
  for (const sound of sounds) {
    whole.set(sound, at);
    at += sound.length;
  }
  return whole;
}
