import { execFile } from 'node:child_process';
import { createHash } from 'node:crypto';
import { promisify } from 'node:util';
import { createMp3Encoder } from 'wasm-media-encoders';
import { readWav } from './wav';

/** The length of a tone for each letter of its word. */
const LETTER_S = 0.03;
const PAUSE_S = 0.04;
const TONES_RATE = 22_050;

interface Sound {
  samples: Float32Array;
  sampleRate: number;
}

/**
 * Speaks a line as MP3. Each voice has its own pitch, and plays a tone for each word. With
 * `withWords` it speaks the words, if espeak-ng is installed.
 */
export async function speak(text: string, voiceId: string, withWords = false): Promise<Uint8Array> {
  const words = withWords ? await sayWords(text, voiceId).catch(() => null) : null;
  return encodeMp3(words ?? hum(text, pitchOf(voiceId)));
}

/** Returns a number from 0 to 1 that is always the same for a voice. */
const pitchOf = (voiceId: string) =>
  createHash('sha256').update(voiceId).digest().readUInt8() / 255;

async function sayWords(text: string, voiceId: string): Promise<Sound> {
  const pitch = String(Math.round(20 + 70 * pitchOf(voiceId)));
  const { stdout } = await promisify(execFile)('espeak-ng', ['--stdout', '-p', pitch, '--', text], {
    encoding: 'buffer',
    maxBuffer: 64 * 1024 * 1024,
  });
  return readWav(stdout);
}

function hum(text: string, pitch: number): Sound {
  const words = text.split(/\s+/).filter(Boolean);
  const lengths = words.map((word) => Math.round(word.length * LETTER_S * TONES_RATE));
  const pause = Math.round(PAUSE_S * TONES_RATE);
  const total = lengths.reduce((sum, length) => sum + length + pause, 0);
  const samples = new Float32Array(total);
  let at = 0;
  for (const length of lengths) {
    for (let i = 0; i < length; i++) {
      const swell = Math.sin((Math.PI * i) / length);
      const turn = (2 * Math.PI * (200 + 300 * pitch) * i) / TONES_RATE;
      samples[at + i] = 0.4 * swell * Math.sin(turn);
    }
    at += length + pause;
  }
  return { samples, sampleRate: TONES_RATE };
}

async function encodeMp3({ samples, sampleRate }: Sound): Promise<Uint8Array> {
  const encoder = await createMp3Encoder();
  // Like the real voice services, always answer at this rate.
  encoder.configure({ sampleRate, outputSampleRate: 44_100, channels: 1, bitrate: 128 });
  // Copy the result: the encoder reuses its memory for the next call.
  return Buffer.concat([Buffer.from(encoder.encode([samples])), encoder.finalize()]);
}
