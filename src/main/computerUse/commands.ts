import type { Point } from '../kezlink/host/geometry';
import type { ActAction } from './actions';
import { type FrameGeometry, imageToGlobal } from './frame';
import type { ActCommand } from './helper/protocol';
import { blockedCombo, entersText, normalizeKey, parseCombo } from './keys';

/** What an action affects, to check it before it runs. */
export interface Touch {
  /** Where the mouse acts on the screen. */
  points: Point[];
  /** Whether the action presses keys. */
  keyboard: boolean;
  /** Whether it enters text into the focused field. */
  typing: boolean;
}

type Translation = { ok: true; command: ActCommand; touch: Touch } | { ok: false; error: string };

const DRAG_MS = 400;
const SEVERAL_FIELDS = /[\t\r\n]/;

const refuse = (error: string): Translation => ({ ok: false, error });
const mouseCommand = (command: ActCommand, ...points: Point[]): Translation => ({
  ok: true,
  command,
  touch: { points, keyboard: false, typing: false },
});
const keyboardCommand = (command: ActCommand, typing: boolean): Translation => ({
  ok: true,
  command,
  touch: { points: [], keyboard: true, typing },
});

/** Translates an action into a command for the helper. Its points are pixels of the picture. */
export function toHelperCommand({ name, input }: ActAction, frame: FrameGeometry): Translation {
  const at = (point: Point) => imageToGlobal(point, frame);
  switch (name) {
    case 'move': {
      const point = at(input);
      return mouseCommand({ cmd: 'move', ...point }, point);
    }
    case 'click': {
      const point = at(input);
      const { button } = input;
      return mouseCommand({ cmd: 'click', ...point, button, count: 1, modifiers: [] }, point);
    }
    case 'double_click': {
      const point = at(input);
      return mouseCommand(
        { cmd: 'click', ...point, button: 'left', count: 2, modifiers: [] },
        point,
      );
    }
    case 'drag': {
      const from = at({ x: input.from_x, y: input.from_y });
      const to = at({ x: input.to_x, y: input.to_y });
      return mouseCommand(
        { cmd: 'drag', from: [from.x, from.y], to: [to.x, to.y], durationMs: DRAG_MS },
        from,
        to,
      );
    }
    case 'scroll': {
      const point = at(input);
      const { direction, amount } = input;
      const notches = direction === 'up' || direction === 'left' ? amount : -amount;
      const isSideways = direction === 'left' || direction === 'right';
      const [dx, dy] = isSideways ? [notches, 0] : [0, notches];
      return mouseCommand({ cmd: 'scroll', ...point, dx, dy }, point);
    }
    case 'key': {
      const combo = parseCombo(input.keys);
      if ('error' in combo) return refuse(combo.error);
      const { key, modifiers } = combo;
      const blocked = blockedCombo(key, modifiers);
      if (blocked) return refuse(`refused: ${input.keys} is not allowed (${blocked})`);
      return keyboardCommand({ cmd: 'key', key, modifiers, repeat: 1 }, entersText(key, modifiers));
    }
    case 'hold_key': {
      const key = normalizeKey(input.key);
      if (!key) return refuse(`unknown key "${input.key}"`);
      return keyboardCommand({ cmd: 'hold', key, ms: input.ms }, entersText(key, []));
    }
    case 'type':
      if (SEVERAL_FIELDS.test(input.text.replace(/\r?\n$/, ''))) {
        return refuse(
          'type fills one field at a time: no tabs, and a newline only at the very end. Use the key tool for tab or return, as its own step',
        );
      }
      return keyboardCommand({ cmd: 'type', text: input.text }, true);
    default:
      return refuse(`${name} is not an input action`);
  }
}

const LABEL_TEXT_CHARS = 40;

/** Describes an action in a few words, for the log and for the model's next step. */
export function describeAction({ name, input }: ActAction): string {
  switch (name) {
    case 'click':
      return `${input.button === 'right' ? 'right click' : 'click'} ${pixelOf(input)}`;
    case 'double_click':
      return `double click ${pixelOf(input)}`;
    case 'move':
      return `move ${pixelOf(input)}`;
    case 'drag': {
      const [from, to] = [
        { x: input.from_x, y: input.from_y },
        { x: input.to_x, y: input.to_y },
      ];
      return `drag ${pixelOf(from)} to ${pixelOf(to)}`;
    }
    case 'scroll':
      return `scroll ${input.direction} ${input.amount} at ${pixelOf(input)}`;
    case 'key':
      return `key ${input.keys}`;
    case 'hold_key':
      return `hold ${input.key} ${input.ms} ms`;
    case 'type': {
      const { text } = input;
      const isLong = text.length > LABEL_TEXT_CHARS;
      return `type "${text.slice(0, LABEL_TEXT_CHARS)}${isLong ? '...' : ''}"`;
    }
    case 'wait':
      return `wait ${input.ms} ms`;
    default:
      return name;
  }
}

const pixelOf = ({ x, y }: Point) => `(${Math.round(x)}, ${Math.round(y)})`;
