import { describe, expect, test } from 'vitest';
import { ACT_TOOLS, parseAction } from './actions';
import { describeAction, toHelperCommand } from './commands';
import { budgetForModel, fitToBudget, planCapture } from './frame';
import { normalizeKey, parseCombo } from './keys';

const FRAME = { rect: { x: 100, y: 50, w: 1440, h: 900 }, width: 1280, height: 800 };

function done(name: string, input: object) {
  const parsed = parseAction(name, input);
  return parsed.ok ? toHelperCommand(parsed.action, FRAME) : parsed;
}

test.each([
  ['click', { x: 0, y: 0 }, { cmd: 'click', x: 100.5625, y: 50.5625, button: 'left', count: 1 }],
  ['double_click', { x: 2000, y: -5 }, { x: 1539.4375, y: 50.5625, count: 2 }],
  ['scroll', { x: 1, y: 1, direction: 'down' }, { dx: 0, dy: -3 }],
  ['scroll', { x: 1, y: 1, direction: 'left', amount: 2 }, { dx: 2, dy: 0 }],
  ['key', { keys: 'Command+shift+cmd+T' }, { key: 't', modifiers: ['cmd', 'shift'], repeat: 1 }],
  ['hold_key', { key: 'left_shift', ms: 50 }, { cmd: 'hold', key: 'shift', ms: 50 }],
  ['type', { text: 'two words\n' }, { cmd: 'type', text: 'two words\n' }],
])('translates the action %s %o into a command', (name, input, command) => {
  expect(done(name, input)).toMatchObject({ ok: true, command });
});

test.each([
  ['fly', {}, 'unknown tool fly'],
  ['click', { x: 1 }, 'invalid input: y: '],
  ['scroll', { x: 1, y: 1, direction: 'down', amount: 16 }, 'invalid input: amount: '],
  ['type', { text: 'one\ntwo' }, 'type fills one field'],
  ['type', { text: 'a\tb' }, 'type fills one field'],
  ['key', { keys: 'ctrl+capslock+a' }, '"capslock" is not a modifier'],
  ['key', { keys: 'cmd++' }, 'unknown key "+"'],
  ['key', { keys: 'cmd+ctrl+q' }, 'quitting apps'],
  ['key', { keys: 'cmd+tab' }, 'switching to another app'],
  ['key', { keys: 'ctrl+f2' }, 'outside the shared window'],
  ['key', { keys: 'ctrl+up' }, 'outside the shared window'],
  ['key', { keys: 'cmd+ctrl+shift+3' }, 'a picture of the whole screen'],
  ['key', { keys: 'Command+Option+Esc' }, 'force quit'],
  ['key', { keys: 'alt+space' }, 'launcher'],
  ['key', { keys: 'cmd+shift+bksp' }, 'Trash'],
  ['hold_key', { key: 'power', ms: 50 }, 'unknown key "power"'],
  ['done', {}, 'done is not an input action'],
])('refuses the action %s %o', (name, input, error) => {
  expect(done(name, input)).toMatchObject({ ok: false, error: expect.stringContaining(error) });
});

test('recognises keys that type into a field', () => {
  const typing = (name: string, input: object) => {
    const result = done(name, input);
    return 'touch' in result && result.touch.typing;
  };
  for (const keys of ['a', 'shift+a', 'space']) expect(typing('key', { keys }), keys).toBe(true);
  for (const keys of ['return', 'tab', 'cmd+v']) expect(typing('key', { keys }), keys).toBe(false);
  expect(typing('hold_key', { key: 'w', ms: 50 })).toBe(true);
});

test('accepts several names for the same key', () => {
  const names = { 'page down': 'pagedown', 'Page-Down': 'pagedown', ' ': 'space', rshift: 'shift' };
  for (const [name, key] of Object.entries(names)) expect(normalizeKey(name), name).toBe(key);
  for (const name of ['left shift', '', 'constructor']) expect(normalizeKey(name)).toBeUndefined();
  expect(parseCombo('+')).toEqual({ error: 'unknown key "+"' });
});

test('describes an action briefly', () => {
  const said = (name: string, input: object) => {
    const parsed = parseAction(name, input);
    return parsed.ok && describeAction(parsed.action);
  };
  expect(said('click', { x: 640.4, y: 399.6 })).toBe('click (640, 400)');
  expect(said('type', { text: 'x'.repeat(41) })).toBe(`type "${'x'.repeat(40)}..."`);
});

test('the tool schema contains the limits that actions are checked against', () => {
  const { input_schema } = ACT_TOOLS.find(({ name }) => name === 'scroll') ?? {};
  expect(input_schema).toMatchObject({
    type: 'object',
    required: ['x', 'y', 'direction'],
    properties: { amount: { type: 'integer', minimum: 1, maximum: 15, default: 3 } },
  });
});

describe('a picture', () => {
  const [SHARP, OTHER] = [budgetForModel('Claude-Sonnet-5'), budgetForModel('another')];

  test.each([
    [2000, 2000, SHARP, 1280, 1280],
    [2000, 2000, OTHER, 1092, 1092],
    [800, 600, OTHER, 800, 600],
  ])('of %i x %i pixels fits the model', (w, h, budget, width, height) => {
    expect(fitToBudget(w, h, budget)).toMatchObject({ width, height });
  });

  test('shows the part of a window that is on its display', () => {
    const displays = [
      { id: 1, bounds: { x: 0, y: 0, w: 1440, h: 900 }, scale: 2, main: true },
      { id: 2, bounds: { x: 1440, y: 0, w: 1000, h: 900 }, scale: 1, main: false },
    ];
    expect(planCapture({ x: 0, y: 0, w: 1440, h: 900 }, displays, OTHER)).toEqual({
      rect: { x: 0, y: 0, w: 1440, h: 900 },
      displayId: 1,
      width: 1280,
      height: 800,
    });
    expect(planCapture({ x: 1340, y: 800, w: 400, h: 400 }, displays, OTHER)).toMatchObject({
      rect: { x: 1440, y: 800, w: 300, h: 100 },
      displayId: 2,
    });
    expect(planCapture({ x: 0, y: 900, w: 10, h: 10 }, displays, OTHER)).toBeUndefined();
  });
});
