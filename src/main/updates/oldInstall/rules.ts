import { createHash } from 'node:crypto';
import semver from 'semver';
import { z } from 'zod';
import { parseText } from '#shared/json';
import { clamp } from '#shared/numbers';
import { SHA256 } from '../../service/sha256';
import { type Channel, readFeedText } from '../velopack/feed';
import { userDataInstallId } from '../velopack/rollout';
import { MAX_INSTALL_ATTEMPTS } from './boot';
import type { MoveState } from './state';

const RuleSchema = z.object({
  percent: z.number().transform((percent) => clamp(percent, 0, 100)),
  /** A new number lets installations try again that have given up. */
  epoch: z.number().int().nonnegative().catch(0),
});
type Rule = z.infer<typeof RuleSchema>;

const SetupSchema = z.object({
  version: z.string().regex(/^\d+\.\d+\.\d+(-[\w.-]+)?$/),
  tag: z.string().regex(/^v[\w.-]+$/),
  file: z.string().regex(/^[\w.-]+\.exe$/),
  sha256: z.string().toLowerCase().regex(SHA256),
  size: z.number().int().positive(),
  signature: z.string(),
});
export type Setup = z.infer<typeof SetupSchema>;

export interface Offer {
  rule: Rule | null;
  setup: Setup | null;
}

/** Returns which installations may move now, and the setup program for it. */
export async function readOffer(address: string, channel: Channel): Promise<Offer> {
  const read = async <T>(name: string, schema: z.ZodType<T>): Promise<T | null> =>
    schema.safeParse(parseText((await readFeedText(address, name)) ?? '')).data ?? null;
  const rule = await read(`migration.${channel}.json`, RuleSchema);
  return { rule, setup: rule?.percent ? await read(`setup.${channel}.json`, SetupSchema) : null };
}

/** Returns 0 to 99. Independent of the number for updates. */
const bucketOf = (id: string): number =>
  createHash('sha256').update(`${id}:velopack-migration`).digest().readUInt32BE() % 100;

interface Situation {
  running: string;
  state: MoveState | null;
  isInstalling: boolean;
  isUpdateReady: boolean;
}

/** Returns why the program can't move now, or `null` if it can. */
export function reasonToStay({ rule, setup }: Offer, now: Situation): string | null {
  const { running, state } = now;
  if (!rule?.percent) return 'disabled';
  if (bucketOf(userDataInstallId()) >= rule.percent) return 'held';
  if (!setup) return 'no-setup';
  if (semver.lt(setup.version, running)) return 'setup-older';
  if (now.isUpdateReady) return 'update-pending';
  if (state?.phase === 'installed' || state?.phase === 'done') return 'already';
  if (now.isInstalling) return 'in-progress';
  return attemptsOf(state, rule) >= MAX_INSTALL_ATTEMPTS ? 'gave-up' : null;
}

export const attemptsOf = (state: MoveState | null, { epoch }: Rule): number =>
  state?.epoch === epoch ? state.attempts : 0;
