/*
 * Defines how a run ends: the error that carries the reason, the status for each reason and the
 * wording of the summary. An `End` holds a `summary` for the user and, for errors, a technical
 * `fault`, which `run` reports separately.
 */
import type { EndReason, Outcome } from './types';

const MAX_SUMMARY = 200;
export const PASSWORD_SUMMARY = 'It needs a password typed in, and that is for the player to do.';

export const STATUS: Readonly<Record<EndReason, Outcome['status']>> = {
  done: 'done',
  gave_up: 'gave_up',
  stalled: 'gave_up',
  scope: 'gave_up',
  step_cap: 'timeout',
  time_cap: 'timeout',
  error: 'aborted',
  user_input: 'aborted',
  stopped: 'aborted',
  replaced: 'aborted',
};

/** Thrown to end a run. */
export class End extends Error {
  constructor(
    readonly reason: EndReason,
    readonly summary: string,
    readonly fault?: string,
  ) {
    super(summary);
  }
}

export const messageOf = (error: unknown): string =>
  error instanceof Error ? error.message : String(error);

export function oneLine(text: string): string {
  const line = text.replace(/\s+/g, ' ').trim();
  // The dots count towards the limit: 250 characters become 197 plus three dots, so 200.
  return line.length > MAX_SUMMARY ? `${line.slice(0, MAX_SUMMARY - 3)}...` : line;
}

/** Describes why a run was stopped. */
export function stopSummary(reason: EndReason, detail: string, steps: number): string {
  // An empty detail stays empty, so no brackets appear.
  const how = detail && ` (${detail})`;
  if (reason === 'user_input')
    return `The player took over the mouse or keyboard${how}, so I stopped.`;
  if (reason === 'time_cap') return `Ran out of time after ${steps} steps.`;
  if (reason === 'replaced') return 'Stopped to start the new request instead.';
  return `Stopped by the player${how}.`;
}
