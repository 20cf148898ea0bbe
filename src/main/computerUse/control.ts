import { app, BrowserWindow } from 'electron';
import { errorName } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { makeCapture } from './capture';
import { type Actor, buildActSystem } from './choosers/actSystem';
import { buildChoosers } from './choosers/buildChoosers';
import { isStopLine } from './consent/answers';
import { createDriveOverlay } from './driveOverlay';
import { budgetForModel } from './frame';
import { MacInputHelper } from './helper/client';
import type { Executor } from './helper/executor';
import { helperAvailable, helperPath } from './helper/location';
import { makePerceive } from './perception/makePerceive';
import { ActRun, type Limits } from './run/actRun';
import { followRun } from './run/runLog';
import type { EndReason, Outcome } from './run/types';
import { makeScope } from './scope/makeScope';
import { denied } from './scope/protectedApps';
import { holdStopKey, letGoOfStopKey, STOP_KEY_LABEL } from './stopKey';
import { type ShareTarget, targetFromSourceId, targetRect } from './target';

export const ACT_CANCELLED = 'ACT_CANCELLED';

const REPLACED_MS = 3000;

/** Whether companions may use the user's computer at all. */
export const actFlagFromEnv = (
  env: NodeJS.ProcessEnv,
  argv: readonly string[],
  platform: NodeJS.Platform,
): boolean =>
  platform === 'darwin' && (env.KEZ_BACKSEAT_ACT === '1' || argv.includes('--kez-backseat-act'));

/** A development run may name another helper, and then acts on any system. */
export const actFlagEnabled = (): boolean =>
  actFlagFromEnv(process.env, process.argv, process.platform) ||
  (!app.isPackaged && Boolean(process.env.KEZ_INPUT_HELPER));

type Availability = { ok: true } | { ok: false; why: 'flag_off' | 'not_window' | 'helper_missing' };

/** Whether a companion could use what was shared. */
export function controlAvailability(sourceId: string): Availability {
  if (!actFlagEnabled()) return { ok: false, why: 'flag_off' };
  if (targetFromSourceId(sourceId, '')?.kind !== 'window') return { ok: false, why: 'not_window' };
  return helperAvailable() ? { ok: true } : { ok: false, why: 'helper_missing' };
}

export interface ControlStart {
  characterId: string;
  /** `untilStop()` of when the user asked for it. */
  wanted: AbortSignal;
  /** Looks up who acts for whom, so that the user can stop her from the first moment. */
  actor: () => Promise<Actor>;
  sourceId: string;
  sourceName: string;
  goal: string;
  log: (line: string) => void;
  /** Says a line for her. */
  speak: (text: string) => void;
  /** Hears once how it went, when everything is cleared away. */
  onEnd: (outcome: Outcome) => void;
  limits?: Partial<Limits>;
}

interface Acting {
  run: ActRun;
  goal: string;
  /** Settles once it is cleared away. */
  done: Promise<unknown>;
}

/** Mouse and keyboard are one: so is whoever has them. */
const acting = new Map<string, Acting>();
/** Who is about to take them. */
const starting = new Set<{ characterId: string; cancel: AbortController }>();
let stop = new AbortController();

/** Aborts when the user next says stop: nothing begins after it that they asked for before. */
export const untilStop = (): AbortSignal => stop.signal;

export const isActing = (characterId: string): boolean => acting.has(characterId);
export const actingGoal = (characterId: string): string | null =>
  acting.get(characterId)?.goal ?? null;

function cancelStarts(isMeant = (_characterId: string) => true): void {
  for (const { characterId, cancel } of starting) if (isMeant(characterId)) cancel.abort();
}

export function stopAct(characterId: string, reason: EndReason = 'stopped'): void {
  cancelStarts((id) => id === characterId);
  acting.get(characterId)?.run.stop(reason);
}

/** What was stopped: something under way, something that hadn't begun yet, or nothing. */
function stopAllActs(detail: string): 'stopped' | 'cancelled' | 'none' {
  const wasStarting = starting.size > 0;
  stop.abort();
  stop = new AbortController();
  for (const { run } of acting.values()) run.stop('stopped', detail);
  if (acting.size > 0) return 'stopped';
  return wasStarting ? 'cancelled' : 'none';
}

/**
 * What the user says to a companion. "Stop" ends whatever is done with their mouse, by whomever; anything
 * else she knows from her next step on, unless it may have come from the screen.
 */
export function actPlayerLine(
  characterId: string,
  text: string,
  mayBeScreen = false,
): 'none' | 'stopped' | 'cancelled' | 'noted' | 'doubted' {
  if (isStopLine(text)) return stopAllActs('said stop');
  const run = acting.get(characterId)?.run;
  if (!run) return 'none';
  if (mayBeScreen) return 'doubted';
  run.addPlayerLine(text);
  return 'noted';
}

/** Does what has to be done before she may begin; the stop key counts from here on. */
export async function beforeControl<T>(
  { characterId, log }: Pick<ControlStart, 'characterId' | 'log'>,
  work: (signal: AbortSignal) => Promise<T>,
): Promise<T> {
  const entry = { characterId, cancel: new AbortController() };
  starting.add(entry);
  holdStopKey(() => stopAllActs(STOP_KEY_LABEL), log);
  try {
    return await work(entry.cancel.signal);
  } finally {
    starting.delete(entry);
    leaveDesktop();
  }
}

/** Has a companion begin with something on the user's computer; an error says why she can't. */
export async function startControl(
  start: ControlStart,
): Promise<{ ok: true } | { ok: false; error: string }> {
  if (!actFlagEnabled()) return { ok: false, error: 'ACT_DISABLED' };
  if (start.wanted.aborted) return { ok: false, error: ACT_CANCELLED };
  cancelStarts();
  try {
    await beforeControl(start, (signal) => begin(start, AbortSignal.any([signal, start.wanted])));
    return { ok: true };
  } catch (error) {
    return { ok: false, error: error instanceof Error ? error.message : String(error) };
  }
}

/** The key stays as long as anybody is at it, or about to be. */
function leaveDesktop(): void {
  if (acting.size + starting.size === 0) letGoOfStopKey();
}

function assertWanted(signal: AbortSignal): void {
  if (signal.aborted) throw new Error(ACT_CANCELLED);
}

async function begin(start: ControlStart, signal: AbortSignal): Promise<void> {
  const { sourceId, sourceName, log } = start;
  for (const { run, done } of acting.values()) {
    run.stop('replaced');
    await settlesWithin(done, REPLACED_MS);
  }
  assertWanted(signal);
  const target = targetFromSourceId(sourceId, sourceName);
  if (!target) throw new Error(`ACT_BAD_SOURCE: ${sourceId}`);
  if (target.kind === 'screen') {
    throw new Error('ACT_SCREEN_SHARE: control drives window shares only');
  }
  if (!helperAvailable()) throw new Error('ACT_HELPER_MISSING');
  const helper = await MacInputHelper.start(helperPath(), { log }).catch((error: Error) => {
    throw new Error(`ACT_HELPER_FAILED: ${error.message}`);
  });
  try {
    log(`act helper ready: ${JSON.stringify(await helper.ready)}`);
    assertWanted(signal);
    await assertPermitted(helper, log);
    assertWanted(signal);
    await drive(start, target, helper, signal);
  } catch (error) {
    helper.dispose();
    throw error;
  }
}

async function assertPermitted(helper: Executor, log: ControlStart['log']): Promise<void> {
  const now = await helper.permissions();
  log(`act permissions as the helper sees them: ${JSON.stringify(now)}`);
  if (now.postEventAccess && now.axTrusted) return;
  const asked = await helper.permissions(true);
  log(`act permissions after prompt: ${JSON.stringify(asked)}`);
  if (!asked.postEventAccess) throw new Error('ACT_NO_ACCESSIBILITY');
}

/** The processes whose windows are the program's own. */
function ownPids(): ReadonlySet<number> {
  const pids = new Set([process.pid]);
  try {
    for (const { pid } of app.getAppMetrics()) pids.add(pid);
  } catch {
    // Its own windows are known by the main process then.
  }
  return pids;
}

/** The program's windows that clicks go through. */
const passThroughIds = (): ReadonlySet<number> =>
  new Set(
    BrowserWindow.getAllWindows()
      .filter((window) => !window.isDestroyed() && !window.isFocusable())
      .map((window) => Number(window.getMediaSourceId().split(':')[1])),
  );

type WindowTarget = Extract<ShareTarget, { kind: 'window' }>;

/** The window's process, unless nobody but the user may touch it. */
async function ownerOf(target: WindowTarget, helper: Executor) {
  const [windows, displays] = await Promise.all([helper.windows(), helper.displays()]);
  const rect = targetRect({ target, windows, displays });
  if (!rect) throw new Error('ACT_TARGET_GONE');
  const { pid, owner } = windows.find(({ id }) => id === target.windowId) ?? {};
  if (!pid) throw new Error('ACT_TARGET_GONE: no owning process for the shared window');
  const { bundleId, name = owner } = (await helper.app(pid)) ?? {};
  const why = denied({ pid, name, bundleId }, ownPids()) ?? denied({ pid, name: owner }, ownPids());
  if (why) throw new Error(`ACT_PROTECTED: ${why}`);
  return { rect, pid };
}

async function drive(
  start: ControlStart,
  window: WindowTarget,
  helper: MacInputHelper,
  signal: AbortSignal,
): Promise<void> {
  const { characterId, goal, log, speak, onEnd } = start;
  const { rect, pid } = await ownerOf(window, helper);
  const target = { ...window, pid };
  const actor = await start.actor();
  const { characterName, request } = actor;
  const system = buildActSystem(actor, target);
  const { vision, text, verify, budgetModel } = await buildChoosers(system);
  assertWanted(signal);

  const limits = { ...limitsFromEnv(process.env), ...start.limits };
  log(
    `act start: goal="${goal.slice(0, 160)}" origin=${request ? 'asked' : 'confirmed'} vision=${vision.model} text=${text?.model ?? 'none'} target=${JSON.stringify(target)} rect=${JSON.stringify(rect)}`,
  );
  const overlay = createDriveOverlay({
    characterName,
    hotkeyLabel: STOP_KEY_LABEL,
    near: rect,
    onStop: () => run.stop('stopped', 'Stop button'),
  });
  const ownControls = () => {
    const box = overlay.rect();
    return box ? [box] : [];
  };
  const run = new ActRun(
    {
      goal,
      executor: helper,
      place: () => ({ pid, windowId: target.windowId, through: [...passThroughIds()] }),
      vision,
      text,
      verify,
      capture: makeCapture({
        executor: helper,
        target,
        budget: budgetForModel(budgetModel),
        excludePids: [...ownPids()],
      }),
      perceive:
        process.env.KEZ_ACT_PERCEIVE === '0'
          ? undefined
          : makePerceive({ executor: helper, target, ownPids, log }),
      scope: makeScope({
        executor: helper,
        target,
        ownPids,
        passThroughIds,
        ownControls,
      }),
      onEvent: followRun({ log, speak, showStep: (detail) => overlay.setDetail(detail) }),
    },
    limits,
  );
  const clearAway = (outcome: Outcome) => {
    const { reason, status, steps, elapsedMs, summary, error } = outcome;
    const seconds = (elapsedMs / 1000).toFixed(1);
    log(
      `act end: ${reason} (${status}) after ${steps} steps, ${seconds}s "${summary.slice(0, 160)}"${error ? ` error=${error}` : ''}`,
    );
    overlay.close();
    helper.dispose();
    if (acting.get(characterId)?.run === run) acting.delete(characterId);
    leaveDesktop();
    return outcome;
  };
  const done = run.run().then(clearAway);
  acting.set(characterId, { run, goal, done });
  void done.then(onEnd).catch((error) => log(`act: its end was not told: ${errorName(error)}`));
}

export function limitsFromEnv(env: NodeJS.ProcessEnv): Partial<Limits> {
  const steps = Number(env.KEZ_ACT_MAX_STEPS || Number.NaN);
  const seconds = Number(env.KEZ_ACT_MAX_SECONDS || Number.NaN);
  return {
    ...(Number.isInteger(steps) && steps >= 1 && steps <= 500 && { maxSteps: steps }),
    ...(seconds > 0 && seconds <= 3600 && { maxMs: Math.round(seconds * 1000) }),
  };
}
