// This file sets the display for its whole process, so it doesn't share it with other files:
// @vitest-environment-options { "only": "inputHelper" }
import sharp from 'sharp';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Display, INPUT_HELPER, missingDisplay, type ShownWindow } from '../dev/driver/display';
import type { ActAction } from '../src/main/computerUse/actions';
import { makeCapture } from '../src/main/computerUse/capture';
import { budgetForModel, globalToImage } from '../src/main/computerUse/frame';
import { MacInputHelper } from '../src/main/computerUse/helper/client';
import type { ActPlace, UserInput, WindowInfo } from '../src/main/computerUse/helper/protocol';
import { makePerceive } from '../src/main/computerUse/perception/makePerceive';
import { ActRun } from '../src/main/computerUse/run/actRun';
import type { StepState } from '../src/main/computerUse/run/types';
import { makeScope } from '../src/main/computerUse/scope/makeScope';

// Companions use a mouse and a keyboard on a real display with windows.

const FORM = `<body style="margin: 0">
<textarea style="position: fixed; inset: 0 0 50% 0"></textarea>
<button style="position: fixed; inset: 50% 0 0 0; width: 100%"
  onclick="this.textContent = event.detail">A button</button>`;
const [FIELD, BUTTON] = [0.25, 0.75];

const missing = missingDisplay();
const { signal } = new AbortController();
let display: Display;
let shown: ShownWindow;
let helper: MacInputHelper;
let window: WindowInfo;
let place: ActPlace;

const windowNamed = async (title: string) =>
  (await helper.windows()).find((it) => it.title?.startsWith(title));
const at = (down: number) => {
  const { x, y, w, h } = window.bounds;
  return { x: x + w / 2, y: y + h * down };
};
const click = (down: number, count = 1) => helper.act({ cmd: 'click', ...at(down), count }, signal);
const type = (text: string) => helper.act({ cmd: 'type', text }, signal);
const field = () => shown.page.inputValue('textarea');

beforeAll(async () => {
  if (missing) return;
  display = await Display.open();
  vi.stubEnv('DISPLAY', display.env.DISPLAY);
  helper = await MacInputHelper.start(INPUT_HELPER, { readyMs: 60_000, log: console.warn });
  shown = await display.show('A form', FORM);
  window = await vi.waitUntil(() => windowNamed('A form'), { timeout: 20_000 });
  place = { pid: window.pid, windowId: window.id, through: [] };
});
afterAll(async () => {
  await helper?.dispose();
  await display?.end();
});

beforeEach(async () => {
  if (!missing) await helper.watch(place);
});
afterEach(async () => {
  if (!missing) await helper.watch(null);
});

test.skipIf(missing)('clicks, types, presses and drags', async () => {
  await click(BUTTON, 2);
  await expect.poll(() => shown.page.textContent('button')).toBe('2');
  await click(FIELD);
  await type('Hello, Zoë! 你好\n');
  await expect.poll(field).toBe('Hello, Zoë! 你好\n');
  await helper.act({ cmd: 'key', key: 'a', modifiers: ['cmd'] }, signal);
  await helper.act({ cmd: 'key', key: 'b', modifiers: ['shift'], repeat: 2 }, signal);
  await expect.poll(field).toBe('BB');
  const { x, y, h } = window.bounds;
  const line = y + h - (await shown.page.evaluate(() => innerHeight)) + 10;
  await helper.act({ cmd: 'drag', from: [x + 90, line], to: [x + 1, line] }, signal);
  await type('over it');
  await expect.poll(field).toBe('over it');
});

test.skipIf(missing)('stops at the first input of the user', async () => {
  const inputs: UserInput[] = [];
  helper.onUserInput((input) => inputs.push(input));
  await click(FIELD);
  const busy = [
    helper.act({ cmd: 'hold', key: 'up', ms: 3000 }, signal),
    helper.act({ cmd: 'type', text: 'too late' }, signal),
  ].map((work) => expect(work).rejects.toThrow('cancelled: user input'));
  display.movePointer(1500, 800);
  await Promise.all(busy);
  await expect(click(FIELD)).rejects.toThrow('until the watcher is re-armed');
  display.movePointer(1500, 810);
  await expect.poll(() => helper.request('cursor', {})).toEqual({ x: 1500, y: 810 });
  expect(inputs).toMatchObject([{ kind: 'mouse' }]);

  await helper.watch(place);
  await click(FIELD);
  display.press('Shift');
  await expect.poll(() => inputs.length).toBe(2);
  expect(inputs[1]).toMatchObject({ kind: 'key' });
});

test.skipIf(missing)('releases all keys and buttons at the end', async () => {
  await shown.page.evaluate(() => {
    addEventListener('keyup', ({ key }) => {
      document.title = `A form without ${key}`;
    });
  });
  const other = await MacInputHelper.start(INPUT_HELPER, { readyMs: 60_000 });
  await other.watch(place);
  await other.act({ cmd: 'click', ...at(FIELD) }, signal);
  await other.act({ cmd: 'key_down', key: 'w' }, signal);
  await other.dispose();
  await expect.poll(() => shown.page.title()).toBe('A form without w');
  await expect(other.windows()).rejects.toThrow('not running');
});

test.skipIf(missing)('a companion reaches a goal, and the user takes over', async () => {
  const target = { kind: 'window', windowId: window.id, label: 'A form', pid: window.pid } as const;
  const ownPids = () => new Set([process.pid]);
  const steps: ((state: StepState) => ActAction)[] = [
    ({ frame }) => {
      const input = globalToImage(at(FIELD), frame);
      return { name: 'click', input: { ...input, button: 'left' } };
    },
    () => ({ name: 'key', input: { keys: 'cmd+a' } }),
    () => ({ name: 'type', input: { text: 'Dear Zoë' } }),
    () => ({ name: 'done', input: { summary: 'wrote it' } }),
  ];
  const start = (choose: (state: StepState) => ActAction) =>
    new ActRun({
      goal: 'write to Zoë',
      executor: helper,
      place: () => place,
      vision: {
        name: 'vision',
        model: 'scripted',
        choose: async (state) => ({ action: choose(state) }),
      },
      // The other program may still be reading the last keys.
      verify: async () => {
        await expect.poll(field).toBe('Dear Zoë');
        return { achieved: true, why: 'read' };
      },
      capture: makeCapture({
        executor: helper,
        target,
        excludePids: [],
        budget: budgetForModel('scripted'),
      }),
      perceive: makePerceive({ executor: helper, target, ownPids, log: console.warn }),
      scope: makeScope({ executor: helper, target, ownPids }),
      onEvent: () => {},
    });
  const run = start((state) => (steps[state.step - 1] as (typeof steps)[0])(state));
  expect(await run.run()).toMatchObject({ reason: 'done', summary: 'wrote it', steps: 4 });

  const typing = start(() => ({ name: 'type', input: { text: 'and on '.repeat(20) } })).run();
  await expect.poll(field).toContain('and on');
  display.movePointer(1400, 700);
  expect(await typing).toMatchObject({ reason: 'user_input', status: 'aborted' });
  const written = await field();
  await expect(click(FIELD)).rejects.toThrow('refused');
  expect(await field()).toBe(written);
});

test.skipIf(missing)('leaves another window of the same program alone', async () => {
  await click(FIELD);
  const opened = shown.page.waitForEvent('popup');
  await shown.page.evaluate(() => void open('', '', 'popup,left=200,top=0,width=400,height=300'));
  const other = await opened;
  await other.setContent('<title>A bank</title><textarea autofocus>');
  const bank = await vi.waitUntil(() => windowNamed('A bank'), { timeout: 20_000 });
  await other.setContent('<title>A bank</title><body style="background: red"><textarea autofocus>');
  // Windows in front of the shared one aren't in the picture.
  const { data } = await helper.request('screenshot', {
    rect: bank.bounds,
    windowIds: [window.id],
  });
  const { channels } = await sharp(Buffer.from(data, 'base64')).stats();
  expect(channels.map(({ max }) => max)).toEqual([0, 0, 0]);
  await expect(click(FIELD)).rejects.toThrow('another window covers');
  await expect(type('x')).rejects.toThrow('not on the shared window');
  expect(await other.inputValue('textarea')).toBe('');
  await other.close();
});

test.skipIf(missing)('uses only the shared window', async () => {
  const { x, y, w } = window.bounds;
  const beside = helper.act({ cmd: 'click', x: x + w + 5, y }, signal);
  await expect(beside).rejects.toThrow('outside the shared window');

  await click(FIELD);
  const typeOn = async (): Promise<void> => type('x'.repeat(200)).then(typeOn);
  const typing = expect(typeOn()).rejects.toThrow('refused: the keyboard focus');
  const popup = await display.show('A popup', '<textarea autofocus>');
  await typing;
  await expect(click(FIELD)).rejects.toThrow('another window covers');
  expect(await popup.page.inputValue('textarea')).toBe('');

  await helper.watch(null);
  await expect(click(FIELD)).rejects.toThrow('nobody watches');
});
