import { expect, test } from 'vitest';
import { ActionStatsSchema, detailActions, summarizeActions } from './actionStats';

const stats = (fields: object) => ActionStatsSchema.parse({ v: 1, ...fields });
const ran = (n: number, more = {}) => ({ n, ok: n, fail: 0, ms: 10, ...more });

test('the statistics list a companion’s actions by name, the most frequent first', () => {
  const told = stats({
    meta: {
      provider_kind: 'byok',
      llm_provider: 'openai',
      model_id: 'my-own',
      mc_version: '1.21.4',
    },
    actions: {
      mine: ran(3),
      dig: ran(3),
      goToPlayer: ran(9, { fail: 2, reasons: { no_path: 2, boredom: 5 } }),
      '9lives': ran(1),
      half: ran(2.5),
      nothing: 'at all',
    },
    counters: { llm_turns: 2.5, unanswered: -1, replied: 2, reply_ms_total: 3001 },
    llm_errors: { 429: 2, moon: 7 },
  });
  const detail = detailActions(told);
  expect(Object.keys(detail).filter((key) => /^a_.*_n$/.test(key))).toEqual([
    'a_go_to_player_n',
    'a_dig_n',
    'a_mine_n',
    'a_half_n',
  ]);
  expect(detail).toMatchObject({
    a_go_to_player_f_no_path: 2,
    fail_no_path: 2,
    actions_total: 15,
    actions_distinct: 4,
    llm_turns: 3,
    reply_ms_avg: 1501,
    llm_err_429: 2,
    model_id: 'custom',
    mc_version: '1.21.4',
  });
  expect(JSON.stringify(detail)).not.toMatch(/boredom|moon/);
  expect(summarizeActions(told)).toMatchObject({
    actions_total: 16,
    actions_failed: 2,
    llm_errors: 2,
    unanswered: 0,
  });
});

test('the statistics list at most 25 actions, and name only public models', () => {
  const actions = Object.fromEntries(Array.from({ length: 30 }, (_, n) => [`act${n}`, ran(1)]));
  const meta = { provider_kind: 'cloud', model_id: 'fast-1' };
  const detail = detailActions(stats({ actions, meta }));
  expect(detail).toMatchObject({ actions_distinct: 30, actions_truncated: 5, actions_total: 30 });
  expect(Object.keys(detail).filter((key) => /^a_.*_n$/.test(key))).toHaveLength(25);
  expect(detail).toMatchObject({ model_id: 'fast-1', llm_provider: null, reply_ms_avg: null });
});
