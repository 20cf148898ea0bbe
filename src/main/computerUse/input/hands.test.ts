/*
 * Runs real orders through `Hands` against a fake machine, and compares the recorded input. `act`
 * parses and queues an order as one command, while the tests change `state` to move the focus,
 * rearrange windows or play the user. The watcher must be started before an order may act, and
 * `noteFocus` stands for a new look at the screen.
 */
import { expect, test } from 'vitest';
import type { WindowInfo } from '../helper/protocol';
import { execute } from './actions';
import { Hands } from './hands';
import type { KeyFocus, Machine } from './machine';
import { parseOrder } from './orders';

const PID = 10;
const windowAt = (id: number, x: number, w = 100): WindowInfo => ({
  id,
  pid: PID,
  layer: 0,
  alpha: 1,
  onScreen: true,
  title: `${id}`,
  bounds: { x, y: 0, w, h: 100 },
});

/** Returns a fake machine that records its input. */
function fakeMachine() {
  const done: string[] = [];
  // The machine reads this at each call, so a test can change it while a command runs. Windows go
  // from front to back: 4 is a palette at the side, 2 an untitled dialog over 1, and 3 lies behind
  // 1.
  const state = {
    windows: [
      { ...windowAt(4, 300), layer: 3 },
      { ...windowAt(2, 10, 80), title: '' },
      windowAt(1, 0),
      windowAt(3, 60),
    ],
    focus: { pid: PID, windowId: 1, isSecret: false } as KeyFocus,
    user: null as ReturnType<Machine['userInput']>,
  };
  const note = (words: string) => void done.push(words);
  const way = (isDown: boolean) => (isDown ? 'down' : 'up');
  // `satisfies` checks the methods that are here. The cast hides that others are absent, such as
  // `turnWheel`, which a scroll would need.
  const machine = {
    movePointer: ({ x }, held) => note(`${held ? 'drag' : 'move'} ${x}`),
    pressButton: (button, isDown, { x }) => note(`${button} ${way(isDown)} ${x}`),
    // With cmd held, c is noted as `cmd+c down`. `Hands` counts a modifier as held before pressing
    // it, so cmd alone is `cmd down`.
    pressKey: (key, isDown, held) => note(`${[...held, key].join('+')} ${way(isDown)}`),
    // Don't record releases, since most of these modifiers aren't held.
    pressModifier: (_key, isDown, held) => isDown && note(`${held.join('+')} ${way(isDown)}`),
    typeCharacter: note,
    cursor: () => ({ x: 1, y: 1 }),
    windows: () => state.windows,
    keyFocus: () => state.focus,
    startWatching: async () => {},
    stopWatching: () => {},
    userInput: () => state.user,
  } satisfies Partial<Machine> as unknown as Machine;
  // The user's input goes into the same list as the machine's.
  const hands = new Hands(machine, ({ kind }) => note(`the user's ${kind}`));
  // Parsing happens inside the command, so an invalid order rejects and doesn't throw at once.
  const act = (order: object) => hands.do(() => execute(hands, parseOrder(order)));
  return { done, state, hands, act };
}

const PLACE = { pid: PID, windowId: 1, through: [] };

test('doesn’t type into a window that has taken the focus since the last look', async () => {
  const { done, state, hands, act } = fakeMachine();
  await hands.watch.start(PLACE);
  const typing = act({ cmd: 'type', text: 'delete it\n' });
  await expect.poll(() => done).toContain('d');
  state.focus = { pid: PID, windowId: 2, isSecret: false };
  await expect(typing).rejects.toThrow('another window has the keyboard focus');
  // The focus is checked at indexes 0, 4 and 8. If it moves right after `d`, the text stops after
  // `dele`, which makes four entries.
  expect(done.length).toBeLessThan(6);
  await expect(act({ cmd: 'key', key: 'return' })).rejects.toThrow('since the last look');
  hands.watch.noteFocus();
  await act({ cmd: 'key', key: 'return' });
  expect(done.slice(-2)).toEqual(['return down', 'return up']);

  // Another window of the same program, which isn't shared.
  state.focus = { pid: PID, windowId: 3, isSecret: false };
  hands.watch.noteFocus();
  await expect(act({ cmd: 'type', text: 'x' })).rejects.toThrow('not on the shared window');

  // A palette of the shared window may be beside it.
  state.focus = { pid: PID, windowId: 4, isSecret: false };
  hands.watch.noteFocus();
  await act({ cmd: 'type', text: 'x' });

  state.focus = { pid: PID, windowId: 2, isSecret: true };
  hands.watch.noteFocus();
  await expect(act({ cmd: 'key', key: 'a' })).rejects.toThrow(/^refused: secure input/);
  // With cmd held, c enters no text, so it may go to a password field.
  await act({ cmd: 'key', key: 'c', modifiers: ['cmd'] });
  hands.watch.stop();
});

test('doesn’t touch another window that covers the shared one', async () => {
  const { done, state, hands, act } = fakeMachine();
  const dialog = { ...windowAt(2, 20, 50), title: '' };
  // At x = 30 the dialog is in front, which counts as part of the shared window. At x = 10 it is
  // window 3, which doesn't.
  state.windows = [windowAt(3, 0, 15), dialog, windowAt(1, 0)];
  await hands.watch.start(PLACE);
  await act({ cmd: 'click', x: 30, y: 10 });
  await expect(act({ cmd: 'click', x: 10, y: 10 })).rejects.toThrow('another window covers');
  state.focus = { pid: PID, windowId: 3, isSecret: false };
  hands.watch.noteFocus();
  await expect(act({ cmd: 'key', key: 'return' })).rejects.toThrow('not on the shared window');
  // The refused click didn't even move the pointer, since `move` checks the point first.
  expect(done).toEqual(['move 30', 'left down 30', 'left up 30']);
  hands.watch.stop();
});

test('doesn’t drag anything out of the shared window', async () => {
  const { done, state, hands, act } = fakeMachine();
  await hands.watch.start(PLACE);
  const drag = { cmd: 'drag', from: [10, 10], to: [90, 10], durationMs: 5000 };
  await expect(act({ ...drag, to: [200, 10], durationMs: 50 })).rejects.toThrow('outside');
  // 50 ms makes 3 steps: 73.3, 136.7 and 200. The shared window ends at 100, so the second is
  // refused. The button then comes up at the fake cursor, which is always at 1.
  expect(done.slice(-3)).toEqual(['left down 10', 'drag 73.33333333333333', 'left up 1']);

  const dragging = act(drag);
  await expect.poll(() => done.at(-1)).toMatch(/^drag/);
  state.user = { kind: 'mouse', source: '5' };
  await expect(dragging).rejects.toThrow('cancelled: user input');
  // Sorted, as the order of the two doesn't matter. The release that the watcher queues finds no
  // button held and adds nothing.
  expect(done.slice(-2).sort()).toEqual(['left up 1', "the user's mouse"]);
  await expect(act({ cmd: 'move', x: 1, y: 1 })).rejects.toThrow('until the watcher is re-armed');
});

test.each([
  [{ cmd: 'click', x: 1 }, 'missing or invalid coordinates'],
  [{ cmd: 'drag', from: [1], to: [1, 2] }, 'expected [x, y]'],
  [{ cmd: 'key', key: 'power' }, 'unknown key power'],
  [{ cmd: 'key', key: 'a', modifiers: ['hyper'] }, 'unknown modifier'],
  [{ cmd: 'type', text: 'x'.repeat(201) }, 'text too long'],
])('refuses the invalid order %o', (order, error) => {
  expect(() => parseOrder(order)).toThrow(error);
});

test('reduces excessive values to the maximum', () => {
  expect(parseOrder({ cmd: 'click', x: 1, y: 1, count: 5 })).toMatchObject({ count: 3 });
  expect(parseOrder({ cmd: 'hold', key: 'w', ms: 20_000 })).toMatchObject({ ms: 3000 });
  // Each of these is 4 UTF-16 units, so the text has 800. It passes where 201 letters fail,
  // because the limit counts whole characters.
  expect(parseOrder({ cmd: 'type', text: '👍🏽'.repeat(200) })).toMatchObject({ cmd: 'type' });
});
