import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { BrowserWindow } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { freshUserData } from '../../profile/freshUserData';
import { userDataRoot } from '../../profile/scope';
import { windowNamed } from '../../windows/named';
import { inside, type Point, pressTarget } from '../host/geometry';
import type { FromHost } from '../pipe';
import { reportHappening } from '../session/happenings';
import { liveRoom } from '../session/live';
import type { RoomSession } from '../session/roomSession';
import { takeMouse } from './mouse';
import { checkMouse } from './mouseSteps';
import { Run } from './run';

vi.mock('./mouse');
vi.mock('../session/live');
vi.mock('../../windows/named');
// Fake timers don't replace this module by themselves.
vi.mock('node:timers/promises', () => ({
  setTimeout: (ms: number) => new Promise((resolve) => setTimeout(resolve, ms)),
}));
freshUserData();

const her = { x: 700, y: 300, w: 400, h: 700 };
const dock = [{ id: 'deafen' as const, x: 1840, y: 1030, w: 28, h: 28 }];
const sendFromHost = (message: FromHost) => reportHappening({ from: 'host', message });

let pointer: Point;
let isMainShown: boolean;
/** Whether a double click opens the chat, which then covers the next clicks. */
let opensChat: boolean;

function click(at: Point, count = 1): void {
  pointer = at;
  const target = pressTarget(at, her, dock);
  if (target === 'deafen') sendFromHost({ type: 'dock', action: target });
  if (target !== 'her') return;
  sendFromHost({ type: 'click', kind: count === 2 ? 'dblclick' : 'click' });
  if (count === 2) isMainShown = opensChat;
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockReturnValue();
  isMainShown = false;
  opensChat = true;
  vi.mocked(takeMouse).mockResolvedValue({
    click,
    moveTo: (to) => {
      pointer = to;
    },
  });
  vi.mocked(windowNamed).mockReturnValue({
    hide: () => {
      isMainShown = false;
    },
    isVisible: () => isMainShown,
  } as BrowserWindow);
  const answer = ({ id }: { id: number }) => {
    const hover = dock.some((button) => inside(pointer, button));
    const page = { pageAwake: hover, pagePressed: false, cursorSamples: 3, maxPollGapMs: 150 };
    sendFromHost({ type: 'test-probe', id, hover, fps: 30, reason: 'visible', ...page });
  };
  vi.mocked(liveRoom).mockReturnValue({ pipe: { send: answer } } as unknown as RoomSession);
});
afterEach(() => void vi.useRealTimers());

async function check() {
  const run = await Run.begin(userDataRoot());
  sendFromHost({ type: 'box', screen: her, dock });
  const checked = checkMouse(run);
  await vi.advanceTimersByTimeAsync(120_000);
  await checked;
  await run.finish();
  return JSON.parse(await readFile(join(userDataRoot(), 'result.json'), 'utf8')).checks;
}

test('the mouse test passes for a working room, and names what fails', async () => {
  const ok = { ok: true };
  expect(await check()).toMatchObject({ click: ok, dock: ok, hover: ok });
  opensChat = false;
  expect((await check()).click).toMatchObject({
    ok: false,
    detail:
      'click true mainAfterClick false stray false dbl true mainShownAfterDbl false singleAfterDbl false',
  });
});
