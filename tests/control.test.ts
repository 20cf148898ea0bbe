// This file mocks modules, so it doesn't share them with other files:
// @vitest-environment-options { "only": "control" }
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { Display, INPUT_HELPER, missingDisplay } from '../dev/driver/display';
import type { ActAction } from '../src/main/computerUse/actions';
import type { ControlStart } from '../src/main/computerUse/control';
import type { MacInputHelper } from '../src/main/computerUse/helper/client';
import type { Chooser, Outcome } from '../src/main/computerUse/run/types';
import { DENY_OWNER_NAMES } from '../src/main/computerUse/scope/protectedApps';

// A companion uses another program's window, and the user interrupts her.

const missing = missingDisplay();
const [HER, HIM] = ['her', 'him'];
const TYPING: ActAction = { name: 'type', input: { text: 'and on ' } };

const CLICK: ActAction = { name: 'click', input: { x: 300, y: 300, button: 'left' } };
const choose: Chooser['choose'] = async (_state, _options, history) => ({
  // Click first, and after each failure: another window may have taken the focus.
  action: history.at(-1)?.ok ? TYPING : CLICK,
});
vi.mock('../src/main/computerUse/choosers/buildChoosers', () => ({
  buildChoosers: async () => ({
    vision: { name: 'vision', model: 'scripted', choose },
    verify: async () => ({ achieved: false, why: 'never' }),
    budgetModel: 'scripted',
  }),
}));

let display: Display;

let sourceId: string;
let owner = '';
let control: typeof import('../src/main/computerUse/control');
let shell: typeof import('electron');
const helpers: MacInputHelper[] = [];
const log: string[] = [];
/** Called when the stop key is pressed. */
const byKey = vi.fn();

beforeAll(async () => {
  if (missing) return;
  display = await Display.open();
  // Set these before the shell checks whether there is a display.
  for (const [name, value] of Object.entries(display.env)) vi.stubEnv(name, value);
  vi.stubEnv('KEZ_INPUT_HELPER', INPUT_HELPER);
  shell = await import('electron');
  shell.app.setPath('userData', await mkdtemp(join(tmpdir(), 'kez-control-')));
  shell.app.on('window-all-closed', () => {}); // keep the program running
  const { MacInputHelper } = await import('../src/main/computerUse/helper/client');
  const { start } = MacInputHelper;
  vi.spyOn(MacInputHelper, 'start').mockImplementation(async (bin, options) => {
    const helper = await start(bin, { ...options, readyMs: 60_000 });
    helpers.push(helper);
    return helper;
  });
  control = await import('../src/main/computerUse/control');
  const { register } = shell.globalShortcut;
  vi.spyOn(shell.globalShortcut, 'register').mockImplementation((keys, stop) =>
    register(keys, () => {
      stop();
      byKey();
    }),
  );
  // Treat the windows of this test as other programs' windows.
  vi.spyOn(shell.app, 'getAppMetrics').mockReturnValue([]);
  await display.show('A form', '<textarea autofocus style="position: fixed; inset: 0">');
  const finder = await MacInputHelper.start(INPUT_HELPER);
  const window = await vi.waitUntil(
    async () => (await finder.windows()).find(({ title }) => title?.startsWith('A form')),
    { timeout: 20_000 },
  );
  await finder.dispose();
  sourceId = `window:${window.id}:0`;
  owner = window.owner ?? '';
});
afterAll(async () => {
  if (missing) return;
  await (await import('../platform/browser-shell/browser')).endBrowser();
  await rm(shell.app.getPath('userData'), { recursive: true, force: true });
  await display.end();
});

afterEach(async () => {
  if (missing) return;
  // Nothing may be left, whatever happened.
  await expect.poll(() => [HER, HIM].filter(control.isActing)).toEqual([]);
  expect(helpers.filter(({ alive }) => alive)).toEqual([]);
  expect(shell.BrowserWindow.getAllWindows()).toEqual([]);
  expect(shell.globalShortcut.isRegistered('Control+Shift+Escape')).toBe(false);
  log.length = 0;
  byKey.mockReset();
});

/** Starts a companion's task. `ended` resolves with the outcome. */
function start(characterId = HER, more: Partial<ControlStart> = {}) {
  let end = (_outcome: Outcome) => {};
  const ended = new Promise<Outcome>((resolve) => {
    end = resolve;
  });
  const started = control.startControl({
    characterId,
    sourceId,
    sourceName: 'A form',
    goal: 'write on',
    stopSignal: control.currentStopSignal(),
    actor: async () => ({ characterName: characterId, playerName: 'Jo' }),
    log: (line) => void log.push(line),
    // The shell's windows appear in front of others before they reach their place.
    limits: { maxScopeRefusals: 100 },
    speak: () => {},
    onEnd: end,
    ...more,
  });
  return { started, ended };
}
/** Presses the stop key until it is noticed. */
const pressStop = () =>
  vi.waitFor(async () => {
    const [overlay] = shell.BrowserWindow.getAllWindows();
    await overlay?.webContents.executeJavaScript('document.querySelector("button").click()');
    expect(log.join()).toContain('(Stop button)');
  });
const isTyping = () =>
  expect
    .poll(() => log.filter((line) => /^act action.*-> ok/.test(line)).length)
    .toBeGreaterThan(1);

test.skipIf(missing).each<[string, () => unknown]>([
  ['the stop key', () => display.press('Control', 'Shift', 'Escape')],
  ['the Stop button', pressStop],
  ['a request to stop', () => control.actPlayerLine(HIM, 'стой!')],
  ['a moved mouse', () => display.movePointer(1500, 800)],
  ['the end of the share', () => control.stopAct(HER)],
])('%s ends a task', async (_what, stop) => {
  const { started, ended } = start();
  expect(await started).toEqual({ ok: true });
  await isTyping();
  await stop();
  expect(await ended).toMatchObject({ status: 'aborted' });
});

test.skipIf(missing).each<[string, () => unknown]>([
  [
    'the stop key',
    () => {
      display.press('Control', 'Shift', 'Escape');
      return vi.waitFor(() => expect(byKey).toHaveBeenCalled());
    },
  ],
  ['a request to stop', () => expect(control.actPlayerLine(HER, 'arrete')).toBe('cancelled')],
  ['the end of the share', () => control.stopAct(HER)],
])('%s stops a task before it starts', async (_what, stop) => {
  const { started } = start(HER, {
    async actor() {
      await stop();
      return { characterName: HER, playerName: 'Jo' };
    },
  });
  expect(await started).toEqual({ ok: false, error: control.ACT_CANCELLED });
  expect(log.join()).not.toContain('act start');
});

test.skipIf(missing).each<[string, () => unknown]>([
  ['word', () => control.actPlayerLine(HIM, 'stop')],
  [
    'key, while her permission is checked',
    () =>
      control.prepareControl({ characterId: HER, log: () => {} }, () =>
        // The system takes a moment to register the key.
        vi.waitFor(() => {
          display.press('Control', 'Shift', 'Escape');
          expect(byKey).toHaveBeenCalled();
        }),
      ),
  ],
])('a task requested before the stop %s never starts', async (_which, stop) => {
  const stopSignal = control.currentStopSignal();
  await stop();
  expect(await start(HER, { stopSignal }).started).toEqual({
    ok: false,
    error: control.ACT_CANCELLED,
  });
});

test.skipIf(missing)('the latest task gets the mouse, and the stop key ends it', async () => {
  const first = start(HER);
  const second = start(HER);
  expect(await first.started).toEqual({ ok: false, error: control.ACT_CANCELLED });
  expect(await second.started).toEqual({ ok: true });
  const third = start(HIM);
  expect(await second.ended).toMatchObject({ reason: 'replaced' });
  expect(await third.started).toEqual({ ok: true });
  log.length = 0;
  await isTyping();
  display.press('Control', 'Shift', 'Escape');
  expect(await third.ended).toMatchObject({ status: 'aborted' });
});

test.skipIf(missing)('a crash of the helper ends the task', async () => {
  const { started, ended } = start();
  await started;
  await isTyping();
  process.kill((await helpers.at(-1)?.ready)?.pid ?? 0, 'SIGKILL');
  expect(await ended).toMatchObject({ reason: 'error' });
});

test.skipIf(missing)('a task never uses a protected program or a closed window', async () => {
  const names = DENY_OWNER_NAMES as Set<string>;
  names.add(owner);
  const refused = await start().started;
  names.delete(owner);
  expect(refused).toEqual({ ok: false, error: `ACT_PROTECTED: a protected app (${owner})` });
  const gone = { sourceId: 'window:7:0' };
  expect(await start(HER, gone).started).toEqual({ ok: false, error: 'ACT_TARGET_GONE' });
});
