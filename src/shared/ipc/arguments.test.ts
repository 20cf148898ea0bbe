import { expect, test } from 'vitest';
import {
  DstSurvivorSetSchema,
  FeedbackSubmitArgsSchema,
  ReportSubmitArgsSchema,
} from './arguments';

test.each([
  [FeedbackSubmitArgsSchema, { body: 'x'.repeat(4000) }, true],
  [FeedbackSubmitArgsSchema, { body: 'x'.repeat(4001) }, false],
  [ReportSubmitArgsSchema, { reasons: [] }, false],
  [ReportSubmitArgsSchema, { reasons: Array(9).fill('rude') }, true],
  [ReportSubmitArgsSchema, { reasons: Array(10).fill('rude') }, false],
  [DstSurvivorSetSchema, { characterId: 'c', prefab: null }, true],
  [DstSurvivorSetSchema, { characterId: 'c', prefab: '' }, false],
])('accepts arguments only within their limits (case %#)', (schema, args, passes) => {
  expect(schema.safeParse(args).success).toBe(passes);
});
