import type { RoomState } from '#shared/rooms/state';
import { startKit } from './kit';
import type { Program } from './program';

/** The functions of the kit's room page. */
interface KitRoom {
  showRoom(state: Partial<RoomState>, props?: object): Promise<void>;
  changeRoom(state: Partial<RoomState>): Promise<void>;
  timeMix(state: Partial<RoomState>, t: number): Promise<number>;
}

/** Opens the kit's room, next to the program's own page. */
export async function openRoomPage(program: Program, width = 1280, height = 720) {
  const kit = await startKit('room.html');
  const page = await program.page.context().newPage();
  await page.setViewportSize({ width, height });
  await page.goto(kit.url);
  await page.waitForFunction(() => 'showRoom' in window);
  return {
    page,
    /** Draws a room. `props` are those of `RoomCanvas`. */
    show: (state: Partial<RoomState>, props = {}) =>
      page.evaluate(([state, props]) => (window as never as KitRoom).showRoom(state, props), [
        state,
        props,
      ] as const),
    /** Changes the furniture on the screen, without waiting for the result. */
    change: (state: Partial<RoomState>) =>
      page.evaluate((state) => (window as never as KitRoom).changeRoom(state), state),
    /**
     * Returns how many milliseconds it takes to blend the finished pictures of two times of day.
     */
    timeMix: (state: Partial<RoomState>, t: number) =>
      page.evaluate(([state, t]) => (window as never as KitRoom).timeMix(state, t), [
        state,
        t,
      ] as const),
    close: () => kit.close(),
  };
}
