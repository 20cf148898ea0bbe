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
import { registerStopKey, releaseStopKey, STOP_KEY_LABEL } from './stopKey';
import { type ShareTarget, targetFromSourceId, targetRect } from './target';

export const ACT_CANCELLED = 'ACT_CANCELLED';

const REPLACED_MS = 3000;

/** Whether companions may use the computer in this run. */
export const actFlagFromEnv = (
  env: NodeJS.ProcessEnv,
  argv: readonly string[],
  platform: NodeJS.Platform,
): boolean =>
  platform === 'darwin' && (env.KEZ_BACKSEAT_ACT === '1' || argv.includes('--kez-backseat-act'));

/** A development run with another helper may act on any system. */
export const actFlagEnabled = (): boolean =>
  actFlagFromEnv(process.env, process.argv, process.platform) ||
  (!app.isPackaged && Boolean(process.env.KEZ_INPUT_HELPER));

type Availability = { ok: true } | { ok: false; why: 'flag_off' | 'not_window' | 'helper_missing' };

/** Whether a companion could use the shared window. */
export function controlAvailability(sourceId: string): Availability {
  if (!actFlagEnabled()) return { ok: false, why: 'flag_off' };
  if (targetFromSourceId(sourceId, '')?.kind !== 'window') return { ok: false, why: 'not_window' };
  return helperAvailable() ? { ok: true } : { ok: false, why: 'helper_missing' };
}

export interface ControlStart {
  characterId: string;
  /** `currentStopSignal()` at the time of the user's request. */
  stopSignal: AbortSignal;
  /**
   * Loads the companion's details. Called after the start, so that "stop" works from the first
   * moment.
   */
  actor: () => Promise<Actor>;
  sourceId: string;
  sourceName: string;
  goal: string;
  log: (line: string) => void;
  /** Speaks a line for the companion. */
  speak: (text: string) => void;
  /** Called once with the outcome, after the cleanup. */
  onEnd: (outcome: Outcome) => void;
  limits?: Partial<Limits>;
}

interface RunningAct {
  run: ActRun;
  goal: string;
  /** Resolves after the cleanup. */
  done: Promise<unknown>;
}

/** The running action by companion. There is at most one, because there is only one mouse. */
const acting = new Map<string, RunningAct>();
/** Actions that are about to start. */
const starting = new Set<{ characterId: string; cancel: AbortController }>();
let stopRequest = new AbortController();

/**
 * Returns a signal that aborts when the user next says stop. Requests from before that must not
 * start.
 */
export const currentStopSignal = (): AbortSignal => stopRequest.signal;

export const isActing = (characterId: string): boolean => acting.has(characterId);
export const actingGoal = (characterId: string): string | null =>
  acting.get(characterId)?.goal ?? null;

function cancelStarts(matches = (_characterId: string) => true): void {
  for (const { characterId, cancel } of starting) if (matches(characterId)) cancel.abort();
}

export function stopAct(characterId: string, reason: EndReason = 'stopped'): void {
  cancelStarts((id) => id === characterId);
  acting.get(characterId)?.run.stop(reason);
}

/** Stops all actions. Returns whether one was running, was only about to start, or neither. */
function stopAllActs(detail: string): 'stopped' | 'cancelled' | 'none' {
  const wasStarting = starting.size > 0;
  stopRequest.abort();
  stopRequest = new AbortController();
  for (const { run } of acting.values()) run.stop('stopped', detail);
  if (acting.size > 0) return 'stopped';
  return wasStarting ? 'cancelled' : 'none';
}

/**
 * Handles a line that the user says to a companion. "Stop" ends the actions of all companions.
 * Other lines reach her next step, unless they may come from the screen.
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

/** Prepares an action with `work`. The stop key works from here on. */
export async function prepareControl<T>(
  { characterId, log }: Pick<ControlStart, 'characterId' | 'log'>,
  work: (signal: AbortSignal) => Promise<T>,
): Promise<T> {
  const entry = { characterId, cancel: new AbortController() };
  starting.add(entry);
  registerStopKey(() => stopAllActs(STOP_KEY_LABEL), log);
  try {
    return await work(entry.cancel.signal);
  } finally {
    starting.delete(entry);
    releaseStopKeyIfIdle();
  }
}

/** Starts an action on the user's computer. The result has an error if that fails. */
export async function startControl(
  start: ControlStart,
): Promise<{ ok: true } | { ok: false; error: string }> {
  if (!actFlagEnabled()) return { ok: false, error: 'ACT_DISABLED' };
  if (start.stopSignal.aborted) return { ok: false, error: ACT_CANCELLED };
  cancelStarts();
  try {
    await prepareControl(start, (signal) =>
      startHelper(start, AbortSignal.any([signal, start.stopSignal])),
    );
    return { ok: true };
  } catch (error) {
    return { ok: false, error: error instanceof Error ? error.message : String(error) };
  }
}

/** Releases the stop key once no action is running or starting. */
function releaseStopKeyIfIdle(): void {
  if (acting.size + starting.size === 0) releaseStopKey();
}

function assertNotCancelled(signal: AbortSignal): void {
  if (signal.aborted) throw new Error(ACT_CANCELLED);
}

async function startHelper(start: ControlStart, signal: AbortSignal): Promise<void> {
  const { sourceId, sourceName, log } = start;
  for (const { run, done } of acting.values()) {
    run.stop('replaced');
    await settlesWithin(done, REPLACED_MS);
  }
  assertNotCancelled(signal);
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
    assertNotCancelled(signal);
    await assertPermitted(helper, log);
    assertNotCancelled(signal);
    await startRun(start, target, helper, signal);
  } catch (error) {
    helper.dispose();
    throw error;
  }
}

async function assertPermitted(helper: Executor, log: ControlStart['log']): Promise<void> {
  const current = await helper.permissions();
  log(`act permissions as the helper sees them: ${JSON.stringify(current)}`);
  if (current.postEventAccess && current.axTrusted) return;
  const afterPrompt = await helper.permissions(true);
  log(`act permissions after prompt: ${JSON.stringify(afterPrompt)}`);
  if (!afterPrompt.postEventAccess) throw new Error('ACT_NO_ACCESSIBILITY');
}

/** Returns the ids of the program's own processes. */
function ownPids(): ReadonlySet<number> {
  const pids = new Set([process.pid]);
  try {
    for (const { pid } of app.getAppMetrics()) pids.add(pid);
  } catch {
    // The main process alone is enough to recognise the program's windows.
  }
  return pids;
}

/** Returns the ids of the program's windows that let clicks through. */
const passThroughIds = (): ReadonlySet<number> =>
  new Set(
    BrowserWindow.getAllWindows()
      .filter((window) => !window.isDestroyed() && !window.isFocusable())
      .map((window) => Number(window.getMediaSourceId().split(':')[1])),
  );

type WindowTarget = Extract<ShareTarget, { kind: 'window' }>;

/** Returns the process and area of the shared window. Rejects if only the user may control it. */
async function findWindow(target: WindowTarget, helper: Executor) {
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

async function startRun(
  start: ControlStart,
  window: WindowTarget,
  helper: MacInputHelper,
  signal: AbortSignal,
): Promise<void> {
  const { characterId, goal, log, speak, onEnd } = start;
  const { rect, pid } = await findWindow(window, helper);
  const target = { ...window, pid };
  const actor = await start.actor();
  const { characterName, request } = actor;
  const system = buildActSystem(actor, target);
  const { vision, text, verify, budgetModel } = await buildChoosers(system);
  assertNotCancelled(signal);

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
  const cleanUp = (outcome: Outcome) => {
    const { reason, status, steps, elapsedMs, summary, error } = outcome;
    const seconds = (elapsedMs / 1000).toFixed(1);
    log(
      `act end: ${reason} (${status}) after ${steps} steps, ${seconds}s "${summary.slice(0, 160)}"${error ? ` error=${error}` : ''}`,
    );
    overlay.close();
    helper.dispose();
    if (acting.get(characterId)?.run === run) acting.delete(characterId);
    releaseStopKeyIfIdle();
    return outcome;
  };
  const done = run.run().then(cleanUp);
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
