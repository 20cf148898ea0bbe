import { ClipRecorder } from './clipRecorder';
import { CELL_H, CELL_W, drawGrid } from './grid';
import { halved } from './halved';
import type { FromEyes, ToEyes } from './messages';
import { Moments } from './moments';
import { SceneWatch } from './sceneWatch';
import { type FrameBytes, Stillness } from './stillness';
import { THUMB_H, THUMB_W, type Thumbnail } from './thumbnail';

/** Clips get this frame rate while something moves. Otherwise, an occasional look is enough. */
const MOVING_MS = 1000 / 30;
const LOOK_MS = 100;
const STILL_MOVING_MS = 1000;
const THUMB_MS = 500;
const STATS_MS = 10_000;
/** How long the last frame counts as current: some systems send none while nothing changes. */
const MAX_FRAME_AGE_MS = 30_000;

const half = surface(1, 1);
const cell = surface(CELL_W, CELL_H);
const small = surface(THUMB_W, THUMB_H);
const stillness = new Stillness();
const moments = new Moments<ImageBitmap>((picture) => picture.close());
const scene = new SceneWatch();
const clips = new ClipRecorder();

let thumb: Thumbnail | undefined;
/** The latest frame has changed, and isn't among the moments yet. */
let isUnseen = false;
let frameAt = 0;
let movedAt = 0;
let isMoving = true;
let analysedAt = 0;
let thumbSentAt = 0;
let stats = { since: Date.now(), frames: 0, drawn: 0 };

const post = (message: FromEyes) => postMessage(message);

function surface(width: number, height: number) {
  // Draw on the processor, because the graphics card is busy with the game.
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d', { alpha: false, willReadFrequently: true });
  if (!context) throw new Error('nothing can be drawn here');
  return context;
}

async function watch(frames: ReadableStream<VideoFrame>): Promise<void> {
  for await (const frame of frames) {
    const now = Date.now();
    try {
      await handleFrame(frame, now);
    } catch (error) {
      console.warn('[backseat] a frame was lost:', error);
    } finally {
      frame.close();
    }
    const isNowMoving = now - movedAt < STILL_MOVING_MS;
    if (isNowMoving !== isMoving) post({ type: 'pace', isMoving: isNowMoving });
    isMoving = isNowMoving;
    const intervalMs = isMoving ? MOVING_MS : LOOK_MS;
    await new Promise((resolve) => setTimeout(resolve, now + intervalMs - Date.now()));
  }
}

async function handleFrame(frame: VideoFrame, now: number): Promise<void> {
  const { isNew, ...bytes } = await stillness.look(frame);
  frameAt = now;
  stats.frames++;
  if (isNew) {
    movedAt = now;
    isUnseen = true;
  }
  clips.see(frame, now, isNew);
  if (now - analysedAt >= LOOK_MS) {
    analysedAt = now;
    analyse(frame, bytes, now);
  }
}

function analyse(frame: VideoFrame, bytes: FrameBytes, now: number): void {
  if (isUnseen || !thumb) {
    isUnseen = false;
    stats.drawn++;
    thumb = draw(frame, bytes);
    moments.add(now, thumb, cell.canvas.transferToImageBitmap());
  } else moments.extendLatest(now);

  const { colorDelta, colorThr, isNew } = scene.see(now, thumb);
  if (isNew && colorDelta !== null) post({ type: 'scene', colorDelta });
  if (now - thumbSentAt >= THUMB_MS) {
    thumbSentAt = now;
    post({ type: 'thumb', at: now, thumb });
  }
  const ms = now - stats.since;
  if (ms >= STATS_MS) {
    const perSecond = (count: number) => Math.round((count * 1000) / ms);
    const [fps, drawn] = [perSecond(stats.frames), perSecond(stats.drawn)];
    post({ type: 'stats', fps, drawn, colorDelta, colorThr });
    stats = { since: now, frames: 0, drawn: 0 };
  }
}

function draw(frame: VideoFrame, bytes: FrameBytes): Thumbnail {
  const { width, height } = bytes;
  const scale = Math.min(CELL_W / width, CELL_H / height);
  const place = [
    (CELL_W - width * scale) / 2,
    (CELL_H - height * scale) / 2,
    width * scale,
    height * scale,
  ] as const;
  cell.fillRect(0, 0, CELL_W, CELL_H);
  // Small windows are drawn directly, to keep them sharp.
  const image = scale < 0.6 ? halved(bytes) : null;
  if (image) {
    half.canvas.width = image.width;
    half.canvas.height = image.height;
    half.putImageData(image, 0, 0);
    cell.drawImage(half.canvas, ...place);
  } else cell.drawImage(frame, ...place);
  small.drawImage(cell.canvas, 0, 0, THUMB_W, THUMB_H);
  return small.getImageData(0, 0, THUMB_W, THUMB_H).data;
}

async function answer(type: 'grid' | 'clip') {
  if (type === 'clip') return clips.take();
  const now = Date.now();
  if (now - frameAt < MAX_FRAME_AGE_MS) moments.extendLatest(now);
  return drawGrid(moments.pick(now));
}

addEventListener('message', async ({ data }: MessageEvent<ToEyes>) => {
  if (data.type === 'look') {
    if (data.sound) void clips.listen(data.sound);
    await watch(data.frames);
    return;
  }
  const { id, type } = data;
  const result = await answer(type).catch((error) => {
    console.warn(`[backseat] no ${type}:`, error);
    return null;
  });
  post({ type: 'answer', id, answer: result });
});
