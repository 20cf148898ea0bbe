import { ClipRecorder } from './clipRecorder';
import { CELL_H, CELL_W, drawGrid } from './grid';
import { halved } from './halved';
import type { FromEyes, ToEyes } from './messages';
import { Moments } from './moments';
import { SceneWatch } from './sceneWatch';
import { type FrameBytes, Stillness } from './stillness';
import { THUMB_H, THUMB_W, type Thumbnail } from './thumbnail';

/** While something moves, clips show it at so many frames a second; else a look now and then will do. */
const MOVING_MS = 1000 / 30;
const LOOK_MS = 100;
const MOVES_ON_MS = 1000;
const THUMB_MS = 500;
const STATS_MS = 10_000;
/** Some systems send no frames while nothing changes, and none of a window that is put away. */
const STILL_THERE_MS = 30_000;

const half = surface(1, 1);
const cell = surface(CELL_W, CELL_H);
const small = surface(THUMB_W, THUMB_H);
const stillness = new Stillness();
const moments = new Moments<ImageBitmap>((picture) => picture.close());
const scene = new SceneWatch();
const clips = new ClipRecorder();

let thumb: Thumbnail | undefined;
/** What it shows isn't among the moments yet. */
let isUnseen = false;
let frameAt = 0;
let movedAt = 0;
let isMoving = true;
let lookedAt = 0;
let toldAt = 0;
let stats = { since: Date.now(), frames: 0, drawn: 0 };

const post = (message: FromEyes) => postMessage(message);

function surface(width: number, height: number) {
  // The processor draws them, as the graphics card has a game to show.
  const canvas = new OffscreenCanvas(width, height);
  const pen = canvas.getContext('2d', { alpha: false, willReadFrequently: true });
  if (!pen) throw new Error('nothing can be drawn here');
  return pen;
}

async function watch(frames: ReadableStream<VideoFrame>): Promise<void> {
  for await (const frame of frames) {
    const now = Date.now();
    try {
      await see(frame, now);
    } catch (error) {
      console.warn('[backseat] a frame was lost:', error);
    } finally {
      frame.close();
    }
    const moves = now - movedAt < MOVES_ON_MS;
    if (moves !== isMoving) post({ type: 'pace', isMoving: moves });
    isMoving = moves;
    const rest = isMoving ? MOVING_MS : LOOK_MS;
    await new Promise((resolve) => setTimeout(resolve, now + rest - Date.now()));
  }
}

async function see(frame: VideoFrame, now: number): Promise<void> {
  const { isNew, ...bytes } = await stillness.look(frame);
  frameAt = now;
  stats.frames++;
  if (isNew) {
    movedAt = now;
    isUnseen = true;
  }
  clips.see(frame, now, isNew);
  if (now - lookedAt >= LOOK_MS) {
    lookedAt = now;
    look(frame, bytes, now);
  }
}

function look(frame: VideoFrame, bytes: FrameBytes, now: number): void {
  if (isUnseen || !thumb) {
    isUnseen = false;
    stats.drawn++;
    thumb = draw(frame, bytes);
    moments.add(now, thumb, cell.canvas.transferToImageBitmap());
  } else moments.last(now);

  const { colorDelta, colorThr, isNew } = scene.see(now, thumb);
  if (isNew && colorDelta !== null) post({ type: 'scene', colorDelta });
  if (now - toldAt >= THUMB_MS) {
    toldAt = now;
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
  // A small window is shown as sharp as it is.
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
  if (now - frameAt < STILL_THERE_MS) moments.last(now);
  return drawGrid(moments.pick(now));
}

addEventListener('message', async ({ data }: MessageEvent<ToEyes>) => {
  if (data.type === 'look') {
    if (data.sound) void clips.listen(data.sound);
    await watch(data.frames);
    return;
  }
  const { id, type } = data;
  const given = await answer(type).catch((error) => {
    console.warn(`[backseat] no ${type}:`, error);
    return null;
  });
  post({ type: 'answer', id, answer: given });
});
