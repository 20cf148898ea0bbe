import type { ActAction } from '../actions';
import type { Frame } from '../frame';
import type { Option } from '../perception/options';
import type { Perception } from '../perception/perceive';

/** What was done in a step, as the model reads it later. */
export interface Step {
  step: number;
  action: string;
  ok: boolean;
  result: string;
}

/** What a chooser knows about the current step. */
export interface StepState {
  goal: string;
  frame: Frame;
  perception?: Perception;
  /** Counts from 1. */
  step: number;
  maxSteps: number;
  timeLeftS: number;
  /** What went wrong since the previous step. */
  notes: readonly string[];
  /** What the user has said since the previous step. */
  playerLines: readonly string[];
}

export interface Choice {
  /** The number of the chosen option. */
  index?: number;
  action?: ActAction;
  /** A line to say aloud. */
  say?: string;
  error?: string;
  /** The probability of each option. */
  probs?: readonly number[];
  usage?: { input_tokens?: number; output_tokens?: number };
  /** The model's private notes, for the log. */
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

/** Checks in a picture whether a goal is reached. */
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

/** The result of a run. */
export interface Outcome {
  reason: EndReason;
  status: 'done' | 'gave_up' | 'timeout' | 'aborted';
  steps: number;
  elapsedMs: number;
  /** One line. */
  summary: string;
  error?: string;
  history: readonly Step[];
  /** The last picture of the screen. */
  lastFrame?: Frame;
}

/** How long a step and its parts took. */
export interface Timing {
  step: number;
  chooser: string;
  /** Why this chooser was asked. */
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
