import type { RoomState } from '#shared/rooms/state';
import { startKit } from './kit';
import type { Program } from './program';

/** What the kit's room offers in its page. */
interface KitRoom {
  showRoom(state: Partial<RoomState>, props?: object): Promise<void>;
  changeRoom(state: Partial<RoomState>): Promise<void>;
  timeMix(state: Partial<RoomState>, t: number): Promise<number>;
}

/** The kit's room, in a page beside the program's own. */
export async function openRoomPage(program: Program, width = 1280, height = 720) {
  const kit = await startKit();
  const page = await program.page.context().newPage();
  await page.setViewportSize({ width, height });
  await page.goto(`${kit.url}room.html`);
  await page.waitForFunction(() => 'showRoom' in window);
  return {
    page,
    /** Draws a room, with properties of `RoomCanvas`. */
    show: (state: Partial<RoomState>, props = {}) =>
      page.evaluate(([state, props]) => (window as never as KitRoom).showRoom(state, props), [
        state,
        props,
      ] as const),
    /** Furnishes the room on screen in another way, without waiting for it. */
    change: (state: Partial<RoomState>) =>
      page.evaluate((state) => (window as never as KitRoom).changeRoom(state), state),
    /** Milliseconds that it takes to lay the finished pictures of two times of day on one another. */
    timeMix: (state: Partial<RoomState>, t: number) =>
      page.evaluate(([state, t]) => (window as never as KitRoom).timeMix(state, t), [
        state,
        t,
      ] as const),
    close: () => kit.close(),
  };
}
