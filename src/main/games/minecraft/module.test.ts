import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { LanHost } from '#shared/minecraft/lanHost';
import type { LanState } from '#shared/minecraft/world';
import { loadConfig } from '../../config/store';
import { minecraft } from './module';

let lan: LanState;
vi.mock('./world/watch', () => ({
  watchLan: () => ({ checkNow: async () => lan, lookOften() {}, stop() {} }),
}));

beforeAll(() => minecraft.watcher.start({ onUpdate() {} }));
afterAll(() => minecraft.watcher.stop());

const host: LanHost = {
  client: 'vanilla',
  kezSkinMod: false,
  otherModCount: null,
  forgeLaunchTarget: false,
  forgeModCount: null,
};
const open = (versionName: string, change: Partial<LanHost> = {}): LanState => ({
  kind: 'open',
  port: 5000,
  motd: 'Sam - Hut',
  owner: 'Sam',
  lastSeenAt: 0,
  versionName,
  protocol: 1,
  host: { ...host, ...change },
});

test.each<[string, LanState, { isThere: boolean; refusal?: string; late?: string }]>([
  ['no world', { kind: 'closed' }, { isThere: false }],
  ['an unmodified one', open('1.21.1'), { isThere: true }],
  ['one of a newer version', open('27.1'), { isThere: true, refusal: 'UNSUPPORTED_MC_VERSION' }],
  [
    'one with Forge',
    open('1.20.1', { client: 'forge', forgeModCount: 9 }),
    { isThere: true, refusal: 'FORGE_HOST_BLOCKED', late: 'MODDED_HOST_REJECTED' },
  ],
  [
    'one that may have Forge',
    open('1.20.1', { client: 'forge' }),
    { isThere: true, late: 'MODDED_HOST_REJECTED' },
  ],
])('says whether companions can join %s', async (_what, state, { isThere, refusal, late }) => {
  lan = state;
  expect(await minecraft.watcher.checkNow()).toEqual({ game: 'minecraft', ...state });
  const target = { port: 5000, motd: 'Sam - Hut', owner: 'Sam', mc_username: '' };
  expect(minecraft.getJoinTarget(await loadConfig())).toEqual(isThere ? target : null);
  expect(minecraft.turnsAway?.()?.error).toBe(refusal);
  expect(minecraft.explainLate?.()?.error).toBe(late);
});
