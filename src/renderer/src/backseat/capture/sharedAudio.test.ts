import { afterEach, expect, test, vi } from 'vitest';
import { testKez } from '../../link/testKez';
import { downmixInterleaved, resampleMono, startAudioPipeline } from './sharedAudio';

vi.mock('../../link/kez', () => import('../../link/testKez'));
afterEach(() => vi.unstubAllGlobals());

test.each([
  [48_000, 480],
  [44_100, 441],
  [16_000, 160],
])('10 ms at %i Hz are resampled to 160 samples with the same tone', (rate, length) => {
  const tone = (samples: number, hertz: number) =>
    Float32Array.from({ length: samples }, (_, i) => Math.sin((2 * Math.PI * 200 * i) / hertz));
  const resampled = resampleMono(tone(length, rate), rate, 16_000);
  expect(resampled).toHaveLength(160);
  const off = tone(160, 16_000).map((sample, i) => Math.abs(sample - (resampled[i] ?? 0)));
  expect(Math.max(...off)).toBeLessThan(0.06);
});

test('channels are mixed into one, and an incomplete frame is dropped', () => {
  expect([...downmixInterleaved(Float32Array.of(0, 1, 0.5, 0.5, 1, 0, 9), 2)]).toEqual([
    0.5, 0.5, 0.5,
  ]);
  expect([...downmixInterleaved(Float32Array.of(0, 3, 6), 3)]).toEqual([3]);
});

test('on a Mac, sound from the main process is heard and added to the recorded stream', () => {
  const written: { timestamp: number; numberOfFrames: number }[] = [];
  const writer = {
    write: async (frame: never) => void written.push(frame),
    close: vi.fn(async () => {}),
  };
  vi.stubGlobal('AudioData', function (this: object, init: object) {
    Object.assign(this, init);
  });
  vi.stubGlobal('MediaStreamTrackGenerator', function (this: object) {
    Object.assign(this, { writable: { getWriter: () => writer } });
  });
  const stream = { addTrack: vi.fn() };
  const kez = testKez({ backseatAudioStop: async () => {} });
  const heard: Float32Array[] = [];
  const format = { kind: 'tap', sampleRate: 16_000, channels: 2 } as const;
  const pipeline = startAudioPipeline(format, stream as never, (chunk) => void heard.push(chunk));
  expect(stream.addTrack).toHaveBeenCalledOnce();

  // The bytes of a message may start anywhere in their buffer.
  const push = (...samples: number[]) => {
    const bytes = new Uint8Array(1 + samples.length * 4);
    bytes.set(new Uint8Array(Float32Array.from(samples).buffer), 1);
    kez.push('onBackseatPcm', bytes.subarray(1));
  };
  push(0, 1, 1, 0, 0.5, 0.5, 9);
  push(1);
  push(1, 1);
  expect(heard.map((chunk) => [...chunk])).toEqual([[0.5, 0.5, 0.5], [1]]);
  const [first, second] = written;
  expect(written.map(({ numberOfFrames }) => numberOfFrames)).toEqual([3, 1]);
  expect((second?.timestamp ?? 0) - (first?.timestamp ?? 0)).toBeCloseTo((3 / 16_000) * 1e6);

  pipeline.stop();
  push(1, 1);
  expect(heard).toHaveLength(2);
  expect(writer.close).toHaveBeenCalledOnce();
  expect(kez.backseatAudioStop).toHaveBeenCalledOnce();
});

interface Frame {
  numberOfChannels: number;
  numberOfFrames: number;
  sampleRate: number;
  copyTo(target: Float32Array, options: { planeIndex: number }): void;
  close(): void;
}

/** Follows a track whose frames have arrived while the page was busy. Returns what was heard. */
function hearTrack(frames: readonly Frame[]): number[][] {
  vi.stubGlobal(
    'MediaStreamTrackProcessor',
    function (this: object, { maxBufferSize = 10 }: { maxBufferSize?: number }) {
      const start = (controller: ReadableStreamDefaultController) => {
        // Browsers drop the oldest frames.
        for (const frame of frames.slice(-maxBufferSize)) controller.enqueue(frame);
        controller.close();
      };
      Object.assign(this, { readable: new ReadableStream({ start }) });
    },
  );
  const heard: number[][] = [];
  const source = { kind: 'track', track: {} as MediaStreamAudioTrack } as const;
  startAudioPipeline(source, {} as MediaStream, (chunk) => void heard.push([...chunk]));
  return heard;
}

const close = vi.fn();
const frame = (...planes: number[][]): Frame => ({
  numberOfChannels: planes.length,
  numberOfFrames: planes[0]?.length ?? 0,
  sampleRate: 16_000,
  copyTo(target, { planeIndex }) {
    if (planes[planeIndex]?.[0] === Number.POSITIVE_INFINITY) throw new Error('broken');
    target.set(planes[planeIndex] ?? []);
  },
  close,
});

test('uses the first two channels of a track, and continues after a broken frame', async () => {
  const broken = frame([Number.POSITIVE_INFINITY]);
  const heard = hearTrack([frame([1, 1], [0, 0], [9, 9]), broken, frame([0.25])]);
  await expect.poll(() => heard).toEqual([[0.5, 0.5], [0.25]]);
  expect(close).toHaveBeenCalledTimes(3);
});

test('hears a track completely although the page was busy for seconds', async () => {
  const sounds = Array.from({ length: 500 }, (_, i) => [i]);
  const heard = hearTrack(sounds.map((sound) => frame(sound)));
  await expect.poll(() => heard).toEqual(sounds);
});
