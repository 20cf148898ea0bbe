import { z } from 'zod';
import { request } from '../../service/request';
import type { Choice, Chooser } from '../run/types';

const DEFAULT_MODEL = 'jev-1.13.0';
const TIMEOUT_MS = 5000;
const MAX_OPTIONS = 255;
const HISTORY_STEPS = 8;

interface ScoringInput {
  goal: string;
  state: string;
  history: readonly string[];
  options: readonly string[];
}

interface Scores {
  /** One for each option. */
  probs: number[];
  usage?: Choice['usage'];
}

export function buildJevRequest({ goal, state, history, options }: ScoringInput, model: string) {
  const { length } = options;
  if (length === 0) throw new Error('jev: no options');
  if (length > MAX_OPTIONS) throw new Error(`jev: ${length} options, max ${MAX_OPTIONS}`);
  return {
    model,
    state: `${state}\n\nSteps so far:\n${history.join('\n') || 'Nothing done yet.'}`,
    questions: {
      next: {
        type: 'choice',
        instructions: `The user wants this done on their computer: ${goal.trim()}. Which action should be taken next on this screen?`,
        criteria: Object.fromEntries(options.map((label, at) => [`o${at}`, label])),
      },
    },
  };
}

const AnswerSchema = z.object({
  answers: z.object({
    next: z.object({
      type: z.literal('choice'),
      choice: z.string(),
      probabilities: z.record(z.string(), z.unknown()).optional().catch(undefined),
      confidence: z.number().optional().catch(undefined),
    }),
  }),
  usage: z
    .object({ input_tokens: z.number(), output_tokens: z.number() })
    .partial()
    .optional()
    .catch(undefined),
});

const indexOf = (key: string, count: number): number | undefined => {
  const index = /^o\d+$/.test(key) ? Number(key.slice(1)) : count;
  return index < count ? index : undefined;
};

/** Reads the scores from the service's answer. Its own choice always has the highest. */
export function parseJevResponse(body: unknown, count: number): Scores {
  const { data } = AnswerSchema.safeParse(body);
  if (!data) throw new Error('jev: malformed response');
  const { choice, probabilities = {}, confidence = 1 } = data.answers.next;
  const chosen = indexOf(choice, count);
  if (chosen === undefined) throw new Error(`jev: chose unknown option ${choice}`);
  const probs = Array<number>(count).fill(0);
  const given = Object.entries(probabilities);
  for (const [key, value] of given) {
    const index = indexOf(key, count);
    if (index !== undefined && Number.isFinite(value)) probs[index] = value as number;
  }
  if (given.length === 0) probs[chosen] = confidence;
  else {
    const others = Math.max(0, ...probs.filter((_, at) => at !== chosen));
    if (!((probs[chosen] ?? 0) > others)) probs[chosen] = others + 0.000001;
  }
  return { probs, usage: data.usage };
}

/** Returns a chooser that uses an external service, or `undefined` if none is configured. */
export function scoringChooser(): Chooser | undefined {
  const { KEZ_JEV_URL: url, KEZ_JEV_API_KEY, KEZ_JEV_MODEL } = process.env;
  const accessToken = KEZ_JEV_API_KEY?.trim();
  const model = KEZ_JEV_MODEL?.trim() || DEFAULT_MODEL;
  if (!url || !accessToken) return undefined;
  return probabilityChooser('jev', model, async (input, signal) => {
    const body = buildJevRequest(input, model);
    const address = new URL('/v1/choose', url).href;
    const answer = await request(address, { body, accessToken, signal, timeoutMs: TIMEOUT_MS });
    if (!answer.ok) throw new Error(`jev: HTTP ${answer.status}`);
    return parseJevResponse(answer.json, input.options.length);
  });
}

/** Chooses the option with the highest score. */
const probabilityChooser = (
  name: string,
  model: string,
  score: (input: ScoringInput, signal: AbortSignal) => Promise<Scores>,
): Chooser => ({
  name,
  model,
  async choose({ goal, perception, notes, playerLines }, options, history, signal) {
    if (options.length === 0) return { error: 'no options' };
    const state = [
      perception?.state,
      ...notes,
      ...playerLines.map((line) => `The player said: "${line}"`),
    ];
    const input = {
      goal,
      state: state.filter(Boolean).join('\n'),
      history: history
        .slice(-HISTORY_STEPS)
        .map(
          ({ step, action, ok, result }) =>
            `step ${step}: ${action} (${ok ? 'ok' : 'failed'}: ${result})`,
        ),
      options: options.map(({ label }) => label),
    };
    const { probs, usage } = await score(input, signal);
    if (probs.length !== options.length) {
      return { error: `scorer returned ${probs.length} scores for ${options.length} options` };
    }
    const best = Math.max(...probs);
    const index = probs.indexOf(best);
    return { index, probs, usage, scratch: `${name} picked ${index} p=${best.toFixed(2)}` };
  },
});
