/*
 * Drives one attempt at a goal as a loop in which `step` captures a picture, compares it with the
 * last one, reads it, asks a chooser and carries out the answer. The loop has no exit of its own:
 * code below `run` ends it by throwing an `End`, and `stop` ends it from outside by aborting the
 * one shared signal. `run` then cleans up and turns the cause into an `Outcome`. Steps affect each
 * other through fields such as `notes`, `needsVision`, `hasActed` and `hasTyped`, which one step
 * sets and the next one reads and clears.
 */
import { pause } from '../../service/pause';
import { unlessAborted } from '../../service/unlessAborted';
import type { ActAction } from '../actions';
import type { Capture } from '../capture';
import { describeAction, toHelperCommand } from '../commands';
import type { Frame } from '../frame';
import type { Executor } from '../helper/executor';
import { type ActPlace, SECURE_INPUT_ERROR, USER_INPUT_ERROR } from '../helper/protocol';
import type { Perceive } from '../perception/makePerceive';
import type { Option } from '../perception/options';
import type { Perception } from '../perception/perceive';
import type { Scope } from '../scope/makeScope';
import { Bounds } from './bounds';
import { End, messageOf, oneLine, PASSWORD_SUMMARY, STATUS, stopSummary } from './end';
import { pickChooser, reasonForVision } from './pickChooser';
import { StallWatch } from './stall';
import type { Choice, Chooser, EndReason, Outcome, RunEvent, Step, Timing, Verify } from './types';

export interface Limits {
  maxSteps: number;
  maxMs: number;
  /** How many actions outside of the shared window end the run. */
  maxScopeRefusals: number;
  /** How many steps in a row without a usable action end the run. */
  maxChooserErrors: number;
  /** How often the companion may call an unfinished goal done. */
  maxVerifyFails: number;
  /** How many actions in a row without a visible change count as a stall. */
  stallActions: number;
  /** The pause after each action. */
  settleMs: number;
}

export const DEFAULT_LIMITS: Limits = {
  maxSteps: 40,
  maxMs: 120_000,
  maxScopeRefusals: 3,
  maxChooserErrors: 3,
  maxVerifyFails: 3,
  stallActions: 3,
  settleMs: 300,
};
/**
 * Stalls add up over the whole run, even if the screen changed in between. With `stallActions` at
 * 3, the first three unchanged actions give a note, and a later three in a row end the run.
 */
const MAX_STALLS = 2;

/** The goal of a run, and what it needs to reach it. */
export interface RunDeps {
  goal: string;
  executor: Pick<Executor, 'act' | 'cancel' | 'releaseAll' | 'watch' | 'onUserInput' | 'axFocused'>;
  /** The only place where the run may act. */
  place: () => ActPlace;
  vision: Chooser;
  text?: Chooser;
  verify: Verify;
  capture: Capture;
  perceive?: Perceive;
  scope: Scope;
  onEvent: (event: RunEvent) => void;
}

/**
 * The caller has already started `work`, so this measures the wait for it. If `work` rejects, the
 * error passes through and no time is returned.
 */
async function timed<T>(work: Promise<T>): Promise<[T, number]> {
  const startedAt = Date.now();
  return [await work, Date.now() - startedAt];
}

/**
 * One attempt to reach a goal in the shared window. Each step takes a picture, chooses and acts.
 */
export class ActRun {
  private readonly limits: Limits;
  private readonly stopping = new AbortController();
  /**
   * Set by `stop` before it aborts, so that `endOf` can tell why the pending call was rejected.
   */
  private stopped: { reason: EndReason; detail: string } | null = null;
  private hasEnded = false;

  private steps = 0;
  /**
   * Counts failures in a row: a usable action sets it back to 0. `verifyFails` is not reset and
   * counts over the whole run.
   */
  private chooserErrors = 0;
  private verifyFails = 0;
  private readonly stall: StallWatch;
  private readonly bounds: Bounds;
  /**
   * Set after an action that succeeded, so waits, refusals and failed actions don't count towards
   * a stall.
   */
  private hasActed = false;
  private hasTyped = false;
  /** Whether the vision model must make the next choice. */
  private needsVision = false;
  private notes: string[] = [];
  /**
   * Emptied when a step builds its state. A line that arrives while a chooser is thinking waits
   * for the next step.
   */
  private playerLines: string[] = [];
  private readonly history: Step[] = [];
  private lastFrame: Frame | undefined;
  private startedAt = 0;

  constructor(
    private readonly deps: RunDeps,
    limits: Partial<Limits> = {},
  ) {
    this.limits = { ...DEFAULT_LIMITS, ...limits };
    this.stall = new StallWatch(this.limits.stallActions);
    this.bounds = new Bounds(deps, this.limits.maxScopeRefusals);
  }

  private get signal(): AbortSignal {
    return this.stopping.signal;
  }

  /** Ends the run at once. Only the first call counts. */
  stop(reason: EndReason = 'stopped', detail = ''): void {
    // The first reason wins: if the user touches the mouse and the time then runs out, the run
    // still ends as `user_input`. Once the run has ended, a late call must not reach the executor.
    if (this.hasEnded || this.stopped) return;
    this.stopped = { reason, detail };
    this.stopping.abort();
    const { executor } = this.deps;
    // Not awaited, because `stop` is synchronous. `run` makes both calls again during its cleanup
    // and waits for them there.
    executor.cancel().catch(() => {});
    executor.releaseAll().catch(() => {});
  }

  /** Adds a line of the user's to the next step. */
  addPlayerLine(text: string): void {
    if (text.trim()) this.playerLines.push(text.trim());
  }

  /** Runs until the end. Call it only once. Never rejects. */
  async run(): Promise<Outcome> {
    const { executor } = this.deps;
    this.startedAt = Date.now();
    // The time limit goes through `stop`, so it also interrupts a capture or model call in
    // progress. The step limit is checked between steps.
    const timer = setTimeout(() => this.stop('time_cap'), this.limits.maxMs);
    // Subscribed before watching starts, so that input reported during the start already stops the
    // run.
    const stopListening = executor.onUserInput(({ kind }) =>
      this.stop('user_input', kind === 'key' ? 'keyboard' : 'mouse'),
    );
    let end: End;
    try {
      await this.watch();
      // Leaves by an exception, which is why `end` is always set after the `catch`.
      for (;;) await this.step();
    } catch (error) {
      end = this.endOf(error);
    }
    clearTimeout(timer);
    // Set before the awaits below, so that a `stop` during the cleanup changes nothing.
    this.hasEnded = true;
    stopListening();
    // Each call swallows its own failure, so that the following ones still happen and `run` keeps
    // its promise not to reject.
    await executor.cancel().catch(() => {});
    await executor.releaseAll().catch(() => {});
    await executor.watch(null).catch(() => {});
    const { reason, summary, fault } = end;
    return {
      reason,
      status: STATUS[reason],
      steps: this.steps,
      elapsedMs: Date.now() - this.startedAt,
      summary: oneLine(summary),
      ...(fault && { error: fault }),
      history: this.history,
      lastFrame: this.lastFrame,
    };
  }

  private endOf(error: unknown): End {
    // Checked first because an abort surfaces as whatever error the interrupted call gave, which
    // says nothing about the real cause.
    if (this.stopped) {
      const { reason, detail } = this.stopped;
      return new End(reason, stopSummary(reason, detail, this.steps));
    }
    if (error instanceof End) return error;
    const message = messageOf(error);
    return new End('error', `Something went wrong: ${message}`, message);
  }

  /** Watches for the user's own input. Ends the run if that isn't possible. */
  private async watch(): Promise<void> {
    const { executor, place, onEvent } = this.deps;
    let why: string;
    try {
      // An answer without a mode counts as `none`. Any mode but `tap` falls through to the `End`
      // below, before the first picture is taken.
      const { mode = 'none' } = await unlessAborted(executor.watch(place()), this.signal);
      if (mode === 'tap') return;
      why = `watch mode ${mode}`;
    } catch (error) {
      // A stop during the wait is not a failure to watch, so it leaves here without the log line.
      this.signal.throwIfAborted();
      why = messageOf(error);
    }
    onEvent({ type: 'log', msg: `input watch unavailable (${why}), not driving` });
    throw new End(
      'error',
      'Could not watch the mouse and keyboard for the player taking over, so I did not touch anything.',
      `ACT_NO_INPUT_WATCH: ${why}`,
    );
  }

  private async step(): Promise<void> {
    this.signal.throwIfAborted();
    const { goal, capture, perceive, onEvent } = this.deps;
    const { maxSteps, maxMs } = this.limits;
    // Checked before the counter goes up: with a limit of 40, step 40 starts while `steps` is 39,
    // and the next call throws.
    if (this.steps >= maxSteps) {
      throw new End('step_cap', `Used all ${maxSteps} steps without finishing.`);
    }
    const startedAt = Date.now();
    const looking = capture(perceive !== undefined, this.signal);
    const [frame, captureMs] = await timed(unlessAborted(looking, this.signal));
    // Kept before anything below can throw, so that the outcome has the latest picture.
    this.lastFrame = frame;
    // Comes before reading and choosing, so that a run that is stuck for good ends without paying
    // for another model call.
    this.watchForStall(frame);
    const [perception, perceiveMs] = await timed(this.read(frame));
    const step = ++this.steps;
    // `splice(0)` hands over the notes and the user's lines and empties both lists, so they are
    // told once. With a limit of 120000 ms and 45000 ms gone, `timeLeftS` is 75.
    const state = {
      goal,
      frame,
      perception,
      step,
      maxSteps,
      timeLeftS: (maxMs - (Date.now() - this.startedAt)) / 1000,
      notes: this.notes.splice(0),
      playerLines: this.playerLines.splice(0),
    };
    const all = perception?.options ?? [];
    const [{ choice, options, chooser, pick }, modelMs] = await timed(this.choose(state, all));
    if (choice.say) onEvent({ type: 'say', text: choice.say });

    // The index belongs to the list that `choose` returned, which can be shorter than `all` and
    // numbered differently. An index outside of it gives no action and ends up in
    // `handleMissingAction`.
    const option = choice.index === undefined ? undefined : options[choice.index];
    const action = choice.index === undefined ? choice.action : option?.action;
    let label = action ? describeAction(action) : 'nothing';
    if (choice.index !== undefined) label = `option ${choice.index} (${option?.label ?? '?'})`;
    const timing: Timing = {
      step,
      chooser,
      pick,
      captureMs,
      perceiveMs,
      modelMs,
      verifyMs: 0,
      actionMs: 0,
      totalMs: 0,
      options: all.length,
      inputTokens: choice.usage?.input_tokens,
      outputTokens: choice.usage?.output_tokens,
    };
    // Closes a step: it adds to the history that later choosers read, then sends the `action`
    // event and the `step` event. Call it before throwing an `End`, or the step is missing from
    // both. `verifyMs` must be set by then.
    const record = (ok: boolean, result: string, ms = 0) => {
      const entry = { step, action: label, ok, result };
      this.history.push(entry);
      onEvent({ type: 'action', ...entry, ms });
      timing.actionMs = ms;
      timing.totalMs = Date.now() - startedAt;
      onEvent({ type: 'step', timing, scratch: choice.scratch ?? '' });
    };
    if (!action) return this.handleMissingAction(choice.error ?? 'no action', record);
    this.chooserErrors = 0;
    // A choice can carry both an action and an error. The action still runs, and the error reaches
    // the next step as a note.
    if (choice.error) this.notes.push(`Note: ${choice.error}.`);
    await this.execute(action, frame, timing, record);
  }

  private async execute(
    action: ActAction,
    frame: Frame,
    timing: Timing,
    record: RecordResult,
  ): Promise<void> {
    if (action.name === 'give_up') {
      record(true, 'gave up');
      throw new End('gave_up', action.input.reason || 'Gave up.');
    }
    if (action.name === 'done') return this.verifyDone(action.input.summary, frame, timing, record);
    if (action.name === 'wait') {
      const { ms } = action.input;
      await pause(ms, this.signal);
      record(true, 'waited', ms);
      return;
    }
    const translated = toHelperCommand(action, frame);
    if (!translated.ok) {
      record(false, translated.error);
      return this.lookAgain(`That action was not run: ${translated.error}.`);
    }
    const { command, touch } = translated;
    // Asked right before acting, since the focus may have moved while the model was choosing.
    const refusal = await this.bounds.checkTouch(touch, this.signal);
    if (refusal) {
      record(false, `refused: ${refusal.why}`);
      if ('end' in refusal) throw refusal.end;
      return this.lookAgain(refusal.note);
    }
    const startedAt = Date.now();
    try {
      await unlessAborted(this.deps.executor.act(command, this.signal), this.signal);
    } catch (error) {
      const message = messageOf(error);
      record(false, `failed: ${message}`, Date.now() - startedAt);
      // Does nothing if the listener in `run` came first, which keeps its detail about mouse or
      // keyboard. Either way the signal is now aborted, and the next line leaves.
      if (message.includes(USER_INPUT_ERROR)) this.stop('user_input');
      this.signal.throwIfAborted();
      if (message.startsWith(SECURE_INPUT_ERROR)) throw new End('gave_up', PASSWORD_SUMMARY);
      // Without a note, the next chooser learns of the failure from the history.
      return this.lookAgain();
    }
    this.hasActed = true;
    this.hasTyped = action.name === 'type';
    record(true, 'ok', Date.now() - startedAt);
    // Gives the screen time to react, so that the next picture shows the effect and isn't mistaken
    // for a stall.
    await pause(this.limits.settleMs, this.signal);
  }

  private lookAgain(note?: string): void {
    if (note) this.notes.push(note);
    this.needsVision = true;
  }

  /** Notices when actions no longer change the screen, and gives up the second time. */
  private watchForStall(frame: Frame): void {
    const { stallActions } = this.limits;
    const isStuck = this.stall.note(frame, this.hasActed);
    this.hasActed = false;
    if (!isStuck) return;
    const { times } = this.stall;
    const how = `${stallActions} actions with no visible change`;
    this.deps.onEvent({ type: 'log', msg: `stall ${times}: ${how}` });
    if (times >= MAX_STALLS) {
      throw new End(
        'stalled',
        `The screen stopped responding to what I did, so I gave up after ${this.steps} steps.`,
      );
    }
    this.lookAgain(
      `The last ${stallActions} actions did not change the screen. Look again and try something different.`,
    );
  }

  private async read(frame: Frame): Promise<Perception | undefined> {
    const { perceive, onEvent } = this.deps;
    // Read and cleared even without `perceive`, so the flag describes just the action before this
    // picture.
    const afterTyping = this.hasTyped;
    this.hasTyped = false;
    if (!perceive) return undefined;
    try {
      return await unlessAborted(perceive(frame, this.signal, { afterTyping }), this.signal);
    } catch (error) {
      // A failed reading is survivable, a stop is not. Without a perception there are no options,
      // and the vision model chooses from the picture alone.
      this.signal.throwIfAborted();
      onEvent({ type: 'log', msg: `perceive failed: ${messageOf(error)}` });
      return undefined;
    }
  }

  /** Asks the text chooser first, and the vision model if that isn't enough. */
  private async choose(state: Parameters<Chooser['choose']>[0], all: readonly Option[]) {
    const { vision, text, onEvent } = this.deps;
    const ask = (chooser: Chooser, options: readonly Option[]): Promise<Choice> =>
      unlessAborted(chooser.choose(state, options, this.history, this.signal), this.signal);
    const picked = pickChooser({ vision, text }, state.perception, this.needsVision);
    // Forces vision for one choice. A new problem has to ask for it again.
    this.needsVision = false;
    let pick = picked.reason;
    if (picked.chooser !== vision) {
      const { name } = picked.chooser;
      // An error of the text chooser becomes a choice with `error`, which `reasonForVision` turns
      // into a handoff. An error of the vision model isn't caught and ends the run.
      const choice = await ask(picked.chooser, all).catch((error): Choice => {
        this.signal.throwIfAborted();
        return { error: messageOf(error) };
      });
      // For example, probabilities of 0.2 and 0.3 have a best of 0.30, below the minimum of 0.35,
      // and give `p=0.30`. The text chooser's answer is then dropped, with its spoken line and
      // token counts.
      const why = reasonForVision(choice, all);
      if (!why) return { choice, options: all, chooser: name, pick };
      onEvent({ type: 'log', msg: `text chooser ${name} handed off (${why}), asking vision` });
      pick = 'fallback';
    }
    // Options for typing are left out and the rest renumbered to match their new places: of a
    // button 0, a field to type in 1 and a link 2, the link becomes 1.
    const options = all
      .filter(({ kind }) => kind !== 'type')
      .map((option, index) => ({ ...option, index }));
    return { choice: await ask(vision, options), options, chooser: vision.name, pick };
  }

  private handleMissingAction(error: string, record: RecordResult): void {
    record(false, error);
    // With a limit of 3, two failures in a row lead to a note and the third ends the run.
    if (++this.chooserErrors >= this.limits.maxChooserErrors) {
      throw new End('error', 'Could not work out what to do next.', error);
    }
    this.lookAgain(
      `Your last reply did not give a usable action (${error}). Call exactly one action.`,
    );
  }

  /** Checks the goal with another model when the companion calls it done. */
  private async verifyDone(
    summary: string,
    frame: Frame,
    timing: Timing,
    record: RecordResult,
  ): Promise<void> {
    const { goal, verify, onEvent } = this.deps;
    // Judges the picture the chooser saw in this step, not a new one. If the check itself fails,
    // the run ends with an error.
    const checking = verify(goal, frame, this.signal);
    const [{ achieved, why }, ms] = await timed(unlessAborted(checking, this.signal));
    timing.verifyMs = ms;
    onEvent({ type: 'verify', achieved, why, ms });
    if (achieved) {
      record(true, 'verified done');
      throw new End('done', summary || why || 'Done.');
    }
    record(false, `the check says it is not finished: ${why}`);
    if (++this.verifyFails >= this.limits.maxVerifyFails) {
      throw new End(
        'gave_up',
        `Thought it was done ${this.verifyFails} times but it was not: ${why}`,
      );
    }
    this.lookAgain(
      `You called done, but a check of the screenshot says the goal is not achieved yet: ${why} Keep going.`,
    );
  }
}

/** Records the result of a step. */
type RecordResult = (ok: boolean, result: string, ms?: number) => void;
