import { setTimeout as sleep } from 'node:timers/promises';
import { giveGraphicsCard, openChess } from '../driver/chess';
import { Program } from '../driver/program';
import type { Contender } from './compare';

const REST_MS = 3000;

/** Opens a board. Its page records when each frame starts to be drawn. */
async function openBoard(folder: string) {
  const program = await Program.start(folder, {
    prepare: (_userData, cloud) => cloud.reply('oh hi'),
  });
  await giveGraphicsCard(program.page);
  await program.page.evaluate(() => {
    const { prototype } = WebGL2RenderingContext;
    const { clear } = prototype;
    Object.assign(window, { drawnAt: [] as number[] });
    prototype.clear = function (mask) {
      (window as unknown as { drawnAt: number[] }).drawnAt.push(performance.now());
      clear.call(this, mask);
    };
  });
  const { board, launch } = await openChess(program);
  await launch();
  await sleep(REST_MS);
  const box = await board.boundingBox();
  if (!box) throw new Error('no board');
  return { program, box };
}

/**
 * Drags a piece over the board, and measures how long each frame starts after the pointer moved.
 */
export async function carriedPiece(folder: string): Promise<Contender> {
  const { program, box } = await openBoard(folder);
  const { page } = program;
  const at = (column: number, row: number) =>
    [box.x + box.width / 2 + column * 0.09 * box.height, box.y + row * box.height] as const;
  await page.mouse.move(...at(0.55, 0.62));
  await page.mouse.down();
  await page.mouse.move(...at(0.53, 0.54));
  let isUp = false;
  return {
    async measure() {
      isUp = !isUp;
      await sleep(500);
      const late = page.evaluate(
        () =>
          new Promise<number>((resolve) => {
            const { drawnAt } = window as unknown as { drawnAt: number[] };
            addEventListener(
              'pointermove',
              ({ timeStamp: moved }) => {
                const timer = setInterval(() => {
                  const drawn = drawnAt.find((time) => time >= moved);
                  if (drawn === undefined) return;
                  clearInterval(timer);
                  resolve(drawn - moved);
                }, 1);
              },
              { once: true, capture: true },
            );
          }),
      );
      await page.mouse.move(...at(0.5, isUp ? 0.42 : 0.54));
      return late;
    },
    end: () => program.end(),
  };
}

/** Measures how many frames of a board are drawn in a second while nothing happens. */
export async function restingBoard(folder: string): Promise<Contender> {
  const { program } = await openBoard(folder);
  const drawn = () =>
    program.page.evaluate(() => (window as unknown as { drawnAt: number[] }).drawnAt.length);
  return {
    async measure() {
      const before = await drawn();
      await sleep(1000);
      return (await drawn()) - before;
    },
    end: () => program.end(),
  };
}
