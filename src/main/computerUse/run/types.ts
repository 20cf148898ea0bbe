import type { ActAction } from '../actions';
import type { Frame } from '../frame';
import type { Option } from '../perception/options';
import type { Perception } from '../perception/perceive';

/** What was done in a step, in the words in which the model reads it again. */
export interface Step {
  step: number;
  action: string;
  ok: boolean;
  result: string;
}

/** What somebody who chooses the next action knows. */
export interface StepState {
  goal: string;
  frame: Frame;
  perception?: Perception;
  /** Counts from 1. */
  step: number;
  maxSteps: number;
  timeLeftS: number;
  /** What went wrong since the step before. */
  notes: readonly string[];
  /** What the user has said since then. */
  playerLines: readonly string[];
}

export interface Choice {
  /** One of the options. */
  index?: number;
  action?: ActAction;
  /** A line to say aloud. */
  say?: string;
  error?: string;
  /** How good each option is. */
  probs?: readonly number[];
  usage?: { input_tokens?: number; output_tokens?: number };
  /** Notes that nobody hears, for the log. */
  scratch?: string;
}

/** Chooses what to do next on the user's screen. */
export interface Chooser {
  readonly name: string;
  readonly model: string;
  choose(
    state: StepState,
    options: readonly Option[],
    history: readonly Step[],
    signal: AbortSignal,
  ): Promise<Choice>;
}

export interface Verdict {
  achieved: boolean;
  why: string;
}

/** Whether a goal is reached, by a picture of the screen. */
export type Verify = (goal: string, frame: Frame, signal: AbortSignal) => Promise<Verdict>;

export type EndReason =
  | 'done'
  | 'gave_up'
  | 'stalled'
  | 'scope'
  | 'step_cap'
  | 'time_cap'
  | 'error'
  | 'user_input'
  | 'stopped'
  | 'replaced';

/** How a run went. */
export interface Outcome {
  reason: EndReason;
  status: 'done' | 'gave_up' | 'timeout' | 'aborted';
  steps: number;
  elapsedMs: number;
  /** One line. */
  summary: string;
  error?: string;
  history: readonly Step[];
  /** What the screen showed last. */
  lastFrame?: Frame;
}

/** How long a step took, and on what. */
export interface Timing {
  step: number;
  chooser: string;
  /** Why it was asked. */
  pick: string;
  captureMs: number;
  perceiveMs: number;
  modelMs: number;
  verifyMs: number;
  actionMs: number;
  totalMs: number;
  options: number;
  inputTokens?: number;
  outputTokens?: number;
}

export type RunEvent =
  | { type: 'log'; msg: string }
  | { type: 'say'; text: string }
  | ({ type: 'verify'; ms: number } & Verdict)
  | ({ type: 'action'; ms: number } & Step)
  | { type: 'step'; timing: Timing; scratch: string };
