import { kez } from '../../link/kez';
import type { AudioSource } from './stream';

/** The sample rate that speech recognisers expect. */
export const STT_SAMPLE_RATE = 16_000;

/**
 * About 10 s. By default, the browser drops sound if the page is busy for 0.1 s. The companion then
 * mistakes a film for the user.
 */
const MAX_WAITING_FRAMES = 1000;

type Listener = (chunk: Float32Array) => void;

interface AudioPipeline {
  stop(): void;
}

/**
 * Reports the computer's sound as one channel at 16 kHz. Sound from the main process is also added
 * to the stream, for recordings.
 */
export function startAudioPipeline(
  source: AudioSource,
  stream: MediaStream,
  onPcm16k: Listener,
): AudioPipeline {
  if (source.kind === 'track') return followTrack(source.track, onPcm16k);
  if (source.kind === 'tap') return followTap(source, stream, onPcm16k);
  return { stop() {} };
}

function followTrack(track: MediaStreamAudioTrack, onPcm16k: Listener): AudioPipeline {
  const reader = new MediaStreamTrackProcessor({
    track,
    maxBufferSize: MAX_WAITING_FRAMES,
  }).readable.getReader();
  let stopped = false;
  const read = async () => {
    while (!stopped) {
      const { done, value: frame } = await reader.read();
      if (done) return;
      try {
        if (!stopped) onPcm16k(resampleMono(monoOf(frame), frame.sampleRate, STT_SAMPLE_RATE));
      } catch {
        // Skip a frame that can't be read.
      } finally {
        frame.close();
      }
    }
  };
  read().catch(() => {}); // the track has ended
  return {
    stop() {
      stopped = true;
      reader.cancel().catch(() => {});
    },
  };
}

function monoOf(frame: AudioData): Float32Array {
  const planes = Array.from({ length: frame.numberOfChannels > 1 ? 2 : 1 }, (_, planeIndex) => {
    const plane = new Float32Array(frame.numberOfFrames);
    frame.copyTo(plane, { planeIndex, format: 'f32-planar' });
    return plane;
  });
  const [left = new Float32Array(), right] = planes;
  return right ? left.map((sample, i) => (sample + (right[i] ?? 0)) / 2) : left;
}

function followTap(
  { sampleRate, channels }: Extract<AudioSource, { kind: 'tap' }>,
  stream: MediaStream,
  onPcm16k: Listener,
): AudioPipeline {
  const writer = joinStream(stream);
  const startedAt = performance.now() * 1000;
  let written = 0;
  const stopListening = kez.onBackseatPcm((bytes) => {
    const samples = floatsOf(bytes);
    const numberOfFrames = Math.floor(samples.length / channels);
    if (numberOfFrames === 0) return;
    if (writer) {
      const frame = new AudioData({
        format: 'f32',
        sampleRate,
        numberOfChannels: channels,
        numberOfFrames,
        timestamp: startedAt + (written / sampleRate) * 1_000_000,
        data: samples,
      });
      writer.write(frame).catch(() => {}); // the recorder has ended the track
      written += numberOfFrames;
    }
    onPcm16k(resampleMono(downmixInterleaved(samples, channels), sampleRate, STT_SAMPLE_RATE));
  });
  return {
    stop() {
      stopListening();
      writer?.close().catch(() => {});
      kez.backseatAudioStop().catch(() => {});
    },
  };
}

function joinStream(stream: MediaStream): WritableStreamDefaultWriter<AudioData> | null {
  if (!('MediaStreamTrackGenerator' in globalThis)) return null;
  const track = new MediaStreamTrackGenerator({ kind: 'audio' });
  stream.addTrack(track);
  return track.writable.getWriter();
}

/** Returns the bytes as floats. Copied, because floats need an aligned buffer. */
function floatsOf(bytes: Uint8Array): Float32Array<ArrayBuffer> {
  return new Float32Array(bytes.slice(0, bytes.length - (bytes.length % 4)).buffer);
}

/** Returns the mean of all channels. The samples of each frame follow one another. */
export function downmixInterleaved(samples: Float32Array, channels: number): Float32Array {
  if (channels <= 1) return samples.slice();
  return Float32Array.from({ length: Math.floor(samples.length / channels) }, (_, frame) => {
    let sum = 0;
    for (let channel = 0; channel < channels; channel++) {
      sum += samples[frame * channels + channel] ?? 0;
    }
    return sum / channels;
  });
}

export function resampleMono(
  samples: Float32Array,
  fromRate: number,
  toRate: number,
): Float32Array {
  if (fromRate === toRate || samples.length === 0) return samples.slice();
  let from = samples;
  let rate = fromRate;
  // Average pairs first: otherwise high tones would turn into low ones.
  for (; rate >= 2 * toRate; rate /= 2) from = downmixInterleaved(from, 2);
  const length = Math.max(1, Math.round((from.length * toRate) / rate));
  const step = from.length / length;
  const last = from.length - 1;
  return Float32Array.from({ length }, (_, i) => {
    const before = Math.min(Math.floor(i * step), last);
    const a = from[before] ?? 0;
    const b = from[Math.min(before + 1, last)] ?? 0;
    return a + (b - a) * (i * step - before);
  });
}
