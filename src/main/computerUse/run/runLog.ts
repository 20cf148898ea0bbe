/*
 * Passes the events of a run on to three outputs. Lines to say are spoken and not logged, while
 * the other events become one log line each. An action is also shown to the user, after it was
 * logged.
 */
import type { RunEvent, Timing } from './types';

const MAX_DETAIL = 60;
const MAX_NOTES = 160;

interface Callbacks {
  log: (line: string) => void;
  /** Speaks a line for the companion. */
  speak: (text: string) => void;
  /** Shows the current step to the user. */
  showStep: (detail: string) => void;
}

/** Returns a listener that logs a run, speaks its lines and shows its steps. */
export const followRun =
  ({ log, speak, showStep }: Callbacks) =>
  (event: RunEvent): void => {
    if (event.type === 'say') speak(event.text);
    else log(`act ${describe(event)}`);
    if (event.type !== 'action') return;
    showStep(`Step ${event.step}: ${event.action.slice(0, MAX_DETAIL)}`);
  };

function describe(event: Exclude<RunEvent, { type: 'say' }>): string {
  if (event.type === 'log') return event.msg;
  if (event.type === 'step') return describeStep(event.timing, event.scratch);
  // Both kinds of event left here, `verify` and `action`, have a duration.
  const { ms } = event;
  if (event.type === 'verify') {
    return `verify: ${event.achieved ? 'achieved' : 'not achieved'} (${ms}ms) ${event.why}`;
  }
  const { step, action, ok, result } = event;
  return `action ${step}: ${action} -> ${ok ? 'ok' : 'FAILED'} ${result} (${ms}ms)`;
}

function describeStep(timing: Timing, scratch: string): string {
  const { step, chooser, pick, totalMs, captureMs, perceiveMs, modelMs, verifyMs } = timing;
  // A missing token count is logged as `?`, which keeps it apart from a real 0.
  const { actionMs, options, inputTokens = '?', outputTokens = '?' } = timing;
  // Line breaks are flattened so that the entry stays on one line. Without notes, the `notes=`
  // part is left out.
  const notes = scratch.replace(/\s+/g, ' ').trim().slice(0, MAX_NOTES);
  return `step ${step}: ${chooser}(${pick}) total=${totalMs}ms capture=${captureMs}ms perceive=${perceiveMs}ms model=${modelMs}ms verify=${verifyMs}ms action=${actionMs}ms options=${options} in=${inputTokens} out=${outputTokens}${notes && ` notes="${notes}"`}`;
}
