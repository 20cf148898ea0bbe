import type { ContentBlock } from '../../models/types';
import type { Frame } from '../frame';
import type { Option } from '../perception/options';
import { formatOptions } from '../perception/perceive';
import type { Step, StepState } from '../run/types';

const HISTORY_STEPS = 12;

export function historyText(history: readonly Step[], keep = HISTORY_STEPS): string {
  if (history.length === 0) return 'Nothing done yet.';
  const shown = history.slice(-keep);
  const left = history.length - shown.length;
  const lines = shown.map(
    ({ step, action, ok, result }) =>
      `${step}. ${action}: ${ok ? result || 'done' : `failed, ${result}`}`,
  );
  return [...(left > 0 ? [`(${left} earlier steps not shown)`] : []), ...lines].join('\n');
}

/** Describes what has happened since the previous step. */
const describeNews = ({ notes, playerLines }: StepState): string[] => [
  ...notes,
  ...playerLines.map((line) => `The player just said: "${line}"`),
];

const describeProgress = ({ goal }: StepState, history: readonly Step[]) => [
  `Goal: ${goal.trim()}`,
  `Steps so far:\n${historyText(history)}`,
];

/** Builds a step's prompt for a model that only reads the screen's text. */
export const buildTextPrompt = (
  state: StepState,
  options: readonly Option[],
  history: readonly Step[],
): string =>
  [
    ...describeProgress(state, history),
    ...describeNews(state),
    state.perception?.state && `Screen:\n${state.perception.state}`,
    `Options:\n${formatOptions(options)}`,
  ]
    .filter(Boolean)
    .join('\n\n');

export const pictureOf = ({ data, mime }: Frame): ContentBlock => ({
  type: 'image',
  source: { type: 'base64', media_type: mime, data },
});

/** Builds a step's prompt for a model that sees the screen. */
export function buildStepContent(
  state: StepState,
  options: readonly Option[],
  history: readonly Step[],
): ContentBlock[] {
  const { frame, step, maxSteps, timeLeftS, perception } = state;
  const text = [
    ...describeProgress(state, history),
    ...describeNews(state),
    perception?.state,
    options.length > 0
      ? `Numbered options for this screenshot (use choose):\n${formatOptions(options)}`
      : 'There are no numbered options this step. Use the screenshot.',
    `Step ${step} of ${maxSteps}, about ${Math.max(0, Math.round(timeLeftS))} s left. The screenshot is ${frame.width}x${frame.height} px.`,
  ];
  return [{ type: 'text', text: text.filter(Boolean).join('\n\n') }, pictureOf(frame)];
}
