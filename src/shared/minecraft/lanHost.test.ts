import { expect, test } from 'vitest';
import {
  forgeHostBlock,
  isForgeFamilyLanHost,
  type LanHost,
  lanHostWarning,
  summonBlockedProps,
} from './lanHost';

const vanilla: LanHost = {
  client: 'vanilla',
  kezSkinMod: false,
  otherModCount: null,
  forgeLaunchTarget: false,
  forgeModCount: null,
};

test.each<[Partial<LanHost>, ReturnType<typeof lanHostWarning>, string | undefined, boolean]>([
  [{}, 'vanilla', undefined, false],
  [{ client: 'lunar' }, 'lunar', undefined, false],
  [{ client: 'quilt' }, 'modded', undefined, false],
  [{ client: 'fabric', kezSkinMod: true, otherModCount: 0 }, null, undefined, false],
  [{ client: 'fabric', otherModCount: 1 }, 'modded', undefined, false],
  [{ client: 'fabric' }, null, undefined, false],
  [{ client: 'forge' }, 'modded', undefined, true],
  [{ client: 'forge', forgeLaunchTarget: true }, 'forge', 'Forge', true],
  [{ client: 'neoforge', forgeModCount: 12 }, 'forge', 'NeoForge', true],
  [{ client: 'unknown', forgeModCount: 0 }, 'forge', 'Forge', true],
  [{ client: 'unknown' }, null, undefined, false],
  // Without an answer from the host, the count is missing.
  [{ client: 'unknown', forgeModCount: undefined as never }, null, undefined, false],
])('the warning for a host with %j is %s', (change, warning, loader, forgeFamily) => {
  const host = { ...vanilla, ...change };
  expect(lanHostWarning(host)).toBe(warning);
  expect(forgeHostBlock(host)?.loader).toBe(loader);
  expect(isForgeFamilyLanHost(host)).toBe(forgeFamily);
});

test('gives no warning without a host', () => {
  expect(lanHostWarning(null)).toBeNull();
  expect(isForgeFamilyLanHost(undefined)).toBe(false);
  expect(summonBlockedProps('c', null, 'button')).toMatchObject({
    loader: 'unknown',
    host_client: 'unknown',
  });
});
