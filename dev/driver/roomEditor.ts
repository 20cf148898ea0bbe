import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { defaultRoomState, type RoomState } from '#shared/rooms/state';
import type { Program } from './program';

type Point = readonly [x: number, y: number];

const WIDTH = 1280;
/** Window pixels for each pixel of the room. */
const SCALE = WIDTH / 2560;

/**
 * Opens the editor of Juk's room, in a program of the variant "brush". `change` furnishes it first.
 */
export async function openRoomEditor({ page, pid }: Program, change?: Partial<RoomState>) {
  await page.setViewportSize({ width: WIDTH, height: WIDTH * (9 / 16) });
  if (change) {
    const room = { ...defaultRoomState(), time: 'day' as const, ...change };
    const { juk } = DEFAULT_CHARACTER_UUIDS;
    await page.evaluate(([id, room]) => window.kez.kezlinkRoomSet(id, room), [juk, room] as const);
  }
  if (pid) process.kill(pid, 'SIGUSR2');
  await page.locator('[data-tone] [aria-busy="false"]').waitFor();
}

interface Frame {
  /** Whether the room itself shows the item. */
  inRoom: boolean;
  /** Whether the item is shown as dragged, above the room. */
  held: boolean;
  /** Milliseconds from a pointer movement to the frame that shows the item there. */
  delay: number | null;
}

/**
 * Drags an item from one point of the room to another, and describes every frame. The item must be
 * darker than the background at both points.
 */
export async function dragItem({ page }: Program, from: Point, to: Point): Promise<Frame[]> {
  const frames = await page.evaluateHandle(
    (points) => {
      const room = document.querySelector('canvas') as HTMLCanvasElement;
      const dot = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true });
      const watch = {
        frames: [] as Frame[],
        moved: 0,
        place: '',
        isDark([x, y]: Point) {
          const at = room.width / 2560;
          dot?.drawImage(room, x * at, y * at, 1, 1, 0, 0, 1, 1);
          const [r = 0, g = 0, b = 0] = dot?.getImageData(0, 0, 1, 1).data ?? [];
          return r + g + b < 420;
        },
        look() {
          const item = document.querySelector<HTMLElement>('[data-held="item"]');
          const held = item !== null && item.style.visibility !== 'hidden';
          const frame: Frame = { held, inRoom: points.some(watch.isDark), delay: null };
          watch.frames.push(frame);
          if (held && watch.moved && item.style.translate !== watch.place) {
            const since = watch.moved;
            watch.moved = 0;
            watch.place = item.style.translate;
            // Message events run after the frame is drawn.
            const { port1, port2 } = new MessageChannel();
            port1.onmessage = () => {
              frame.delay = performance.now() - since;
            };
            port2.postMessage(null);
          }
          watch.next = requestAnimationFrame(watch.look);
        },
        next: 0,
      };
      window.addEventListener(
        'pointermove',
        ({ buttons }) => {
          if (buttons) watch.moved ||= performance.now();
        },
        true,
      );
      watch.look();
      return watch.frames;
    },
    [from, to],
  );
  await page.mouse.move(from[0] * SCALE, from[1] * SCALE);
  await page.mouse.down();
  const STEPS = 40;
  for (let step = 1; step <= STEPS; step++) {
    const [x, y] = from.map((start, axis) => start + ((to[axis] ?? 0) - start) * (step / STEPS));
    await page.mouse.move((x ?? 0) * SCALE, (y ?? 0) * SCALE);
  }
  await page.mouse.up();
  await page.getByRole('button', { name: 'Undo' }).and(page.locator(':enabled')).waitFor();
  await page.waitForFunction((seen) => seen.at(-1)?.held === false, frames);
  return frames.jsonValue();
}
