import { expect, test, vi } from 'vitest';
import { ClipRecorder } from './clipRecorder';

test('if a video encoder fails, another one replaces it, and sharing goes on', () => {
  const encoders: TestEncoder[] = [];
  class TestEncoder {
    state = 'unconfigured';
    encodeQueueSize = 0;
    frames = 0;
    constructor() {
      encoders.push(this);
    }
    configure() {
      this.state = 'configured';
    }
    encode() {
      if (this.state !== 'configured') throw new DOMException('closed', 'InvalidStateError');
      this.frames++;
    }
  }
  vi.stubGlobal('VideoEncoder', TestEncoder);
  vi.stubGlobal(
    'VideoFrame',
    class {
      close() {}
    },
  );
  const clips = new ClipRecorder();
  const frame = { displayWidth: 640, displayHeight: 360 } as VideoFrame;
  clips.see(frame, 10_000, true);
  for (const encoder of encoders) encoder.state = 'closed';
  clips.see(frame, 10_100, true);
  clips.see(frame, 13_000, true);
  expect(encoders.map(({ frames }) => frames)).toEqual([1, 1]);
});
