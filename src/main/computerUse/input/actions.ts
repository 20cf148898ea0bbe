/*
 * Carries out parsed orders as timed steps on `Hands`. `execute` picks the function by `cmd`, and
 * the functions keep no state of their own. It must run inside `hands.do`, which sets what the
 * checks in `Hands` compare with, and releases everything if a step throws.
 */
import type { Point } from '../../kezlink/host/geometry';
import type { Hands } from './hands';
import type { Order } from './orders';

/** Menus need this long to notice the pointer. */
const HOVER_MS = 50;
const DRAG_STEP_MS = 16;
/** While typing, check the keyboard focus once for this many characters. */
const FOCUS_CHECK_INTERVAL = 4;

/**
 * One function for each `cmd`: an order without one doesn't compile.
 */
type Actions = {
  [Cmd in Order['cmd']]: (hands: Hands, order: Extract<Order, { cmd: Cmd }>) => Promise<void>;
};

const ACTIONS: Actions = {
  async move(hands, { x, y }) {
    hands.move({ x, y });
  },

  async click(hands, { x, y, button, count, modifiers }) {
    const point = { x, y };
    hands.move(point);
    await hands.pause(HOVER_MS);
    await hands.withModifiers(modifiers, async () => {
      for (let nth = 1; nth <= count; nth++) {
        if (nth > 1) await hands.pause(40);
        // `nth` tells the machine which click of a series this is: a `count` of 3 sends 1, 2 and
        // 3.
        await hands.click(button, point, nth);
      }
    });
  },

  async drag(hands, { from, to, button, durationMs, modifiers }) {
    const start: Point = { x: from[0], y: from[1] };
    const distance: Point = { x: to[0] - start.x, y: to[1] - start.y };
    // 50 ms gives 3 steps of 16.7 ms each. Even a duration of 0 gives 2 steps.
    const steps = Math.max(2, Math.trunc(durationMs / DRAG_STEP_MS));
    hands.move(start);
    await hands.pause(HOVER_MS);
    await hands.withModifiers(modifiers, async () => {
      hands.pressButton(button, start);
      for (let step = 1; step <= steps; step++) {
        const part = step / steps;
        hands.move({ x: start.x + distance.x * part, y: start.y + distance.y * part });
        await hands.pause(durationMs / steps);
      }
      hands.releaseButton(button, { x: to[0], y: to[1] });
    });
  },

  async scroll(hands, { x, y, dx, dy }) {
    const point = { x, y };
    hands.move(point);
    await hands.pause(30);
    for (let notch = 0; notch < Math.max(Math.abs(dx), Math.abs(dy)); notch++) {
      // With `dx` -2 and `dy` 3, the turns are (-1, 1), (-1, 1) and (0, 1).
      const part = (all: number) => (notch < Math.abs(all) ? Math.sign(all) : 0);
      hands.turnWheel(point, part(dx), part(dy));
      await hands.pause(15);
    }
  },

  async key(hands, { key, modifiers, repeat }) {
    // Modifiers are keys too: check the focus before pressing them.
    hands.watch.checkKeys(false);
    await hands.withModifiers(modifiers, async () => {
      for (let nth = 0; nth < repeat; nth++) {
        await hands.tap(key);
        await hands.pause(30);
      }
    });
  },

  async key_down(hands, { key }) {
    hands.press(key);
  },

  async key_up(hands, { key }) {
    hands.releaseKey(key);
  },

  async hold(hands, { key, ms }) {
    hands.press(key);
    // The pause throws if the command is cancelled, and the key must come up then too.
    try {
      await hands.pause(ms);
    } finally {
      hands.releaseKey(key);
    }
  },

  async type(hands, { text }) {
    for (const [i, character] of text.entries()) {
      // An element that begins with a line break, even `\r\n`, is one press of Return. `tap`
      // checks the focus itself, so these need no turn in the interval.
      if (/^[\r\n]/.test(character)) await hands.tap('return');
      else if (character === '\t') await hands.tap('tab');
      else hands.typeCharacter(character, i % FOCUS_CHECK_INTERVAL === 0);
      await hands.pause(8);
    }
  },

  wait: (hands, { ms }) => hands.pause(ms),
};

export const execute = (hands: Hands, order: Order): Promise<void> =>
  (ACTIONS[order.cmd] as (hands: Hands, order: Order) => Promise<void>)(hands, order);
