import { Program } from '../driver/program';
import { openRoomPage } from '../driver/roomPage';
import type { Contender } from './compare';

/** Times one step from dusk to night in a room of full size. */
export async function roomPictures(folder: string): Promise<Contender> {
  const program = await Program.start(folder, { variant: 'bareWindow', window: 'Bare' });
  const room = await openRoomPage(program, 2560, 1440);
  let t = 0;
  const measure = () => {
    t = (t + 0.11) % 1;
    return room.timeMix({}, t);
  };
  // The first step also paints both pictures.
  await measure();
  return {
    measure,
    async end() {
      await room.close();
      await program.end();
    },
  };
}
