import { setTimeout as sleep } from 'node:timers/promises';
import { screen } from 'electron';
import type { Rect } from '#shared/entrance/rect';
import { clamp } from '#shared/numbers';
import { inside, type Point } from '../host/geometry';
import { liveRoom } from '../session/live';
import { type Mouse, takeMouse } from './mouse';
import type { ReportOf } from './reports';
import type { Run } from './run';

const centreOf = ({ x, y, w, h }: Rect): Point => rounded({ x: x + w / 2, y: y + h / 2 });
/** Returns a point on the companion's body, because the top of her box may be empty. */
const bodyOf = ({ x, y, w, h }: Rect): Point => rounded({ x: x + w / 2, y: y + h * 0.6 });
const rounded = ({ x, y }: Point): Point => ({ x: Math.round(x), y: Math.round(y) });

const herBox = ({ reports }: Run) => reports.last('box', (it) => it.screen !== null)?.screen;
const deafenButton = ({ reports }: Run) =>
  reports.last('box', (it) => it.dock !== undefined)?.dock?.find(({ id }) => id === 'deafen');

/**
 * Clicks the companion, the bare wallpaper and the dock. Checks whether the dock wakes and sleeps.
 */
export async function checkMouse(run: Run): Promise<void> {
  const mouse = await takeMouse();
  await checkClicks(run, mouse);
  await checkDock(run, mouse);
  await checkHover(run, mouse);
}

async function checkClicks(run: Run, mouse: Mouse): Promise<void> {
  const { reports } = run;
  const box = herBox(run);
  if (!box) return run.check('click', { ok: false, detail: 'no box reported' });
  const hide = async () => {
    run.hideMain();
    await sleep(800);
  };

  await hide();
  const her = bodyOf(box);
  const clicked = performance.now();
  run.log(`click her at ${her.x},${her.y}`);
  mouse.click(her);
  const click = await reports.next(clicked, 'click', 5000, ({ kind }) => kind === 'click');
  const ms = run.time('clickMs', clicked, click);
  await sleep(800);
  const mainAfterClick = run.isMainShown;
  await hide();

  const bare = pointBeside(box);
  const isInside = inside(bare, box);
  const pressed = performance.now();
  run.log(`click bare wallpaper at ${bare.x},${bare.y}${isInside ? ', INSIDE her box' : ''}`);
  mouse.click(bare);
  const stray = (await reports.next(pressed, 'click', 2000)) !== null;
  if (stray) await hide();

  const twice = performance.now();
  mouse.click(her, 2);
  const dbl = (await reports.next(twice, 'click', 3000, (it) => it.kind === 'dblclick')) !== null;
  await sleep(1200);
  const mainShownAfterDbl = run.isMainShown;
  const singleAfterDbl = reports.since(twice, 'click', (it) => it.kind === 'click') !== undefined;
  const hidden = performance.now();
  run.hideMain();
  if (reports.last('activity')?.covered) {
    await reports.next(hidden, 'activity', 6000, (it) => !it.covered);
    await sleep(300);
  }

  const found = { mainAfterClick, stray, dbl, mainShownAfterDbl, singleAfterDbl };
  const isRight = dbl && mainShownAfterDbl && !mainAfterClick && !stray && !singleAfterDbl;
  run.check('click', {
    ok: click !== null && isRight && !isInside,
    ms,
    detail: Object.entries({ click: click !== null, ...found })
      .flat()
      .join(' '),
  });
}

/** Returns a point of the wallpaper beside the companion, on the side with more space. */
function pointBeside({ x, y, w, h }: Rect): Point {
  const area = screen.getPrimaryDisplay().workArea;
  const left = x - area.x;
  const right = area.x + area.width - (x + w);
  const middle = y + h / 2;
  return rounded({
    x: right >= left ? x + w + right / 3 : x - left / 3,
    y: clamp(middle, area.y + 20, area.y + area.height - 20),
  });
}

/** Turns the companion's idle lines off and on again, so that the setting stays the same. */
async function checkDock(run: Run, mouse: Mouse): Promise<void> {
  const { reports } = run;
  const button = deafenButton(run);
  if (!button) return run.check('dock', { ok: false, detail: 'no dock reported' });
  const at = centreOf(button);
  const press = async () => {
    const pressed = performance.now();
    mouse.click(at);
    const heard = await reports.next(pressed, 'dock', 4000, ({ action }) => action === 'deafen');
    await sleep(600);
    return heard;
  };
  const t = performance.now();
  run.log(`press the dock's deafen at ${at.x},${at.y}`);
  const first = await press();
  const second = await press();
  const openedChat = reports.since(t, 'click') !== undefined;
  run.hideMain();
  run.check('dock', {
    ok: first !== null && second !== null && !openedChat,
    ms: run.time('dockMs', t, first),
    detail: `first ${first !== null} second ${second !== null} openedChat ${openedChat}`,
  });
}

/**
 * Checks that the dock wakes when the pointer comes near, and sleeps again. Repeats this after
 * each kind of press.
 */
async function checkHover(run: Run, mouse: Mouse): Promise<void> {
  const [button, box] = [deafenButton(run), herBox(run)];
  if (!button || !box) return run.check('hover', { ok: false, detail: 'no dock or box reported' });
  const { x, y, width, height } = screen.getPrimaryDisplay().workArea;
  const near = centreOf(button);
  const far = rounded({ x: x + width * 0.25, y: y + height * 0.3 });
  const her = bodyOf(box);
  const found: { ok: boolean; text: string }[] = [];

  const move = async (to: Point, ms = 900) => {
    mouse.moveTo(to);
    await sleep(ms);
  };
  const click = async (at: Point, ms: number, count = 1) => {
    mouse.click(at, count);
    await sleep(ms);
  };
  /**
   * Asks the host whether the dock is awake. With `isFed`, the companion's eyes must have followed
   * the pointer.
   */
  const expect = async (label: string, isAwake: boolean, isFed = false) => {
    const id = found.length + 1;
    const asked = performance.now();
    liveRoom()?.pipe.send({ type: 'test-probe', id });
    const answer = await run.reports.next(asked, 'test-probe', 3000, (it) => it.id === id);
    const probe = answer?.report;
    run.log(`probe ${label}: ${JSON.stringify(probe ?? null)}`);
    const ok =
      probe?.hover === isAwake &&
      probe.pageAwake === isAwake &&
      probe.pagePressed === false &&
      (!isFed || probe.cursorSamples > 0);
    found.push({
      ok,
      text: `${label}:${ok ? 'ok' : 'FAIL'}(${probe ? brief(probe) : 'no answer'})`,
    });
  };

  await move(far, 3200);
  await expect('far', false);
  await move(near);
  await expect('near', true);
  await click(near, 700);
  await click(near, 700);
  await move(far, 3200);
  await expect('pressed-then-far', false, true);
  await move(near);
  await expect('pressed-then-near', true);
  await move(far, 1800);
  await click(her, 1800, 2);
  await run.shot('06-hover-her-dblclicked');
  await move(near);
  await expect('her-dbl-window-up-near', true);
  await move(far, 1800);
  run.hideMain();
  await sleep(1500);
  await expect('her-dbl-far', false, true);
  await move(near);
  await expect('her-dbl-near', true);
  await move(far, 1800);
  await expect('her-dbl-back-far', false, true);
  await click(her, 1800);
  await move(near);
  await expect('her-clicked-near', true);
  await move(far, 1800);
  await expect('her-clicked-far', false, true);
  run.hideMain();
  run.check('hover', {
    ok: found.every(({ ok }) => ok),
    detail: found.map(({ text }) => text).join(' '),
  });
}

function brief(probe: ReportOf<'test-probe'>): string {
  const { hover, pageAwake, pagePressed, fps, cursorSamples, maxPollGapMs } = probe;
  const [h, a, p] = [hover, pageAwake, pagePressed].map((it) => (it === null ? '-' : Number(it)));
  return `h${h} a${a} p${p} fps${fps} feed${cursorSamples} gap${maxPollGapMs}`;
}
