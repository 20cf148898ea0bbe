import { z } from 'zod';
import { DEFAULT_MODELS, type ProviderKind } from '#shared/models';
import type { Props } from '../telemetry/eventProps';

/** At most this many actions are reported one by one. */
const MAX_ACTIONS = 25;

const FAIL_REASONS = [
  'no_path',
  'timeout',
  'missing_materials',
  'target_not_found',
  'aborted_by_preempt',
  'partial',
  'refused',
  'bad_args',
  'error',
];

const LLM_ERRORS = ['429', '401', '402', '5xx', 'timeout', 'other'];

const COUNTERS = [
  'llm_turns',
  'silent_turns',
  'say_turns',
  'stuck',
  'deaths',
  'player_msgs',
  'voice_msgs',
  'voice_interrupt_msgs',
  'voice_interrupt_stops',
  'unanswered',
  'replied',
  'reply_ms_total',
  'pending_chats',
  'body_drops',
  'body_rejoins',
  'drop_kick',
  'drop_keepalive',
  'drop_socket',
  'drop_reset',
  'drop_other',
  'drop_ping_failed',
];

const CountSchema = z.int().min(0).catch(0);
const ActionSchema = z.object({
  n: CountSchema,
  ok: CountSchema,
  fail: CountSchema,
  ms: CountSchema,
  reasons: z.record(z.string(), CountSchema).catch({}),
});
type Action = z.infer<typeof ActionSchema>;

const RecordSchema = z.record(z.string(), z.unknown()).catch({});

/** What a bot has counted since its session began. */
export const ActionStatsSchema = z.object({
  v: z.literal(1),
  meta: RecordSchema,
  actions: RecordSchema,
  counters: RecordSchema,
  llm_errors: RecordSchema,
});
export type ActionStats = z.infer<typeof ActionStatsSchema>;

const count = (value: unknown): number =>
  typeof value === 'number' && Number.isFinite(value) && value >= 0 ? Math.round(value) : 0;

const sum = <T>(all: readonly T[], amountOf: (one: T) => number): number =>
  all.reduce((total, one) => total + amountOf(one), 0);

/** Returns the valid actions, by name. */
const actionsOf = ({ actions }: ActionStats): [name: string, action: Action][] =>
  Object.entries(actions).flatMap(([name, action]) => {
    const { data } = ActionSchema.safeParse(action);
    return data ? [[name, data]] : [];
  });

/** Returns the totals for the event at the end of a session. */
export function summarizeActions(stats: ActionStats): Props {
  const actions = actionsOf(stats).map(([, action]) => action);
  const { counters, llm_errors } = stats;
  return {
    actions_total: sum(actions, ({ n }) => n),
    actions_failed: sum(actions, ({ fail }) => fail),
    llm_turns: count(counters.llm_turns),
    llm_errors: sum(LLM_ERRORS, (cls) => count(llm_errors[cls])),
    unanswered: count(counters.unanswered),
    deaths: count(counters.deaths),
  };
}

/** Returns each action and counter that analytics may know. */
export function detailActions(stats: ActionStats): Props {
  const { meta, counters, llm_errors } = stats;
  const named = actionsOf(stats)
    .filter(([name]) => /^[a-z]\w{0,39}$/i.test(name))
    .map(([name, action]) => [snakeCase(name), action] as const)
    .sort(([a, one], [b, other]) => other.n - one.n || (a < b ? -1 : 1));
  const actions = named.map(([, action]) => action);
  const replied = count(counters.replied);
  return {
    ...modelProps(meta),
    mc_version: matchingText(meta.mc_version, 20, /^\d+\.\d+(\.\d+)?([-.][a-z\d.]+)?$/i),
    actions_total: sum(actions, ({ n }) => n),
    actions_ok: sum(actions, ({ ok }) => ok),
    actions_failed: sum(actions, ({ fail }) => fail),
    actions_ms: sum(actions, ({ ms }) => ms),
    actions_distinct: actions.length,
    actions_truncated: Math.max(0, actions.length - MAX_ACTIONS),
    ...nonZero('fail_', FAIL_REASONS, (reason) =>
      sum(actions, ({ reasons }) => reasons[reason] ?? 0),
    ),
    ...Object.assign(
      {},
      ...named.slice(0, MAX_ACTIONS).map(([key, action]) => actionProps(key, action)),
    ),
    ...Object.fromEntries(COUNTERS.map((name) => [name, count(counters[name])])),
    reply_ms_avg: replied > 0 ? Math.round(count(counters.reply_ms_total) / replied) : null,
    ...nonZero('llm_err_', LLM_ERRORS, (cls) => count(llm_errors[cls])),
  };
}

const snakeCase = (name: string) => name.replace(/([a-z\d])([A-Z])/g, '$1_$2').toLowerCase();

const actionProps = (key: string, { reasons, ...counts }: Action): Props => ({
  ...Object.fromEntries(Object.entries(counts).map(([name, n]) => [`a_${key}_${name}`, n])),
  ...nonZero(`a_${key}_f_`, FAIL_REASONS, (reason) => reasons[reason] ?? 0),
});

const nonZero = (prefix: string, names: readonly string[], countOf: (name: string) => number) =>
  Object.fromEntries(
    names.flatMap((name) => (countOf(name) > 0 ? [[`${prefix}${name}`, countOf(name)]] : [])),
  );

/** Returns the text if it matches the pattern, or `null`. */
function matchingText(value: unknown, max: number, pattern: RegExp): string | null {
  const text = typeof value === 'string' ? value.trim().slice(0, max) : '';
  return pattern.test(text) ? text : null;
}

function modelProps(meta: ActionStats['meta']): Props {
  const provider_kind = matchingText(meta.provider_kind, 20, /^(cloud|byok|ollama|chatgpt)$/);
  const llm_provider = matchingText(meta.llm_provider, 20, /^[a-z]{2,20}$/);
  const model = matchingText(meta.model_id, 80, /^[a-z\d][\w.:/@-]*$/i);
  // Users name their own models, so report those only as "custom".
  const isPublic =
    provider_kind === 'cloud' ||
    (provider_kind === 'chatgpt' && /^[a-z\d][a-z\d.-]*$/.test(model ?? '')) ||
    (llm_provider === 'anthropic' && /^claude-[a-z\d.-]+$/.test(model ?? '')) ||
    model === DEFAULT_MODELS[llm_provider as ProviderKind];
  return { provider_kind, llm_provider, model_id: model && !isPublic ? 'custom' : model };
}
