import { Program } from '../driver/program';
import { dragItem, openRoomEditor } from '../driver/roomEditor';
import type { Contender } from './compare';

const LOWER = [1600, 700] as const;
const UPPER = [1720, 518] as const;

/** Drags an item from one shelf to another, and measures how late it follows the pointer. */
export async function carriedItem(folder: string): Promise<Contender> {
  const program = await Program.start(folder, { variant: 'brush' });
  await openRoomEditor(program, { items: [{ id: 'radio', x: 1600, y: 744 }] });
  let isUp = false;
  return {
    async measure() {
      const frames = await dragItem(program, isUp ? UPPER : LOWER, isUp ? LOWER : UPPER);
      isUp = !isUp;
      const delays = frames.flatMap(({ delay }) => delay ?? []).sort((a, b) => a - b);
      return delays[Math.floor(delays.length / 2)] ?? Number.NaN;
    },
    end: () => program.end(),
  };
}
