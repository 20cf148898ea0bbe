import { beforeEach, expect, test, vi } from 'vitest';
import type { BotStatus } from '#shared/ipc/games/bots';
import type { LanHost } from '#shared/minecraft/lanHost';
import { testKez } from '../../link/testKez';
import { useDataStore } from '../../stores/dataStore';
import { usePreferences } from '../../stores/preferences';
import { acceptHost, obstacleInMinecraft } from './obstacles';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const kez = testKez();
const world = (host: Partial<LanHost>) => ({ game: 'minecraft', kind: 'open', host }) as const;
const obstacle = (host: Partial<LanHost> = { client: 'fabric' }) =>
  obstacleInMinecraft('mira', world(host));

beforeEach(() => {
  const characters = ['mira', 'Mira', 'juk'].map((name) => ({ id: name, name }));
  useDataStore.setState({ characters: characters as never, summons: {} });
});

test.each<[Partial<BotStatus>, boolean]>([
  [{ kind: 'connecting' }, true],
  [{ kind: 'online' }, true],
  [{ kind: 'error' }, false],
  [{ kind: 'online', game: 'stardew' }, false],
  [{ kind: 'online', characterId: 'juk' }, false],
])('another companion with %j keeps this one out of the world: %s', (change, isClash) => {
  const other: BotStatus = { kind: 'online', characterId: 'Mira', game: 'minecraft', ...change };
  useDataStore.setState({ summons: { [other.characterId]: other } });
  const clash = { kind: 'summon-conflict', characterId: 'mira', otherId: 'Mira' };
  expect(obstacle()).toEqual(isClash ? clash : null);
});

test('warns of a host until the user accepts it, but always of one that lets nobody in', () => {
  expect(obstacleInMinecraft('mira')).toEqual({ kind: 'mc-setup', characterId: 'mira' });
  expect(obstacle({ client: 'lunar' })).toMatchObject({ warning: 'lunar' });
  expect(obstacle({ client: 'vanilla' })).toMatchObject({ warning: 'vanilla' });
  acceptHost('vanilla');
  expect(obstacle({ client: 'vanilla' })).toBeNull();
  expect(obstacle({ client: 'quilt' })).toMatchObject({ warning: 'modded' });
  usePreferences.setState({ hide_modded_host_warning: true });
  expect(obstacle({ client: 'quilt' })).toBeNull();
  expect(kez.track).not.toHaveBeenCalled();
  const forge = { client: 'neoforge', forgeLaunchTarget: true } as const;
  expect(obstacle(forge)).toMatchObject({ kind: 'lan-host-warning', warning: 'forge' });
  const told = expect.objectContaining({ loader: 'NeoForge', path: 'button' });
  expect(kez.track).toHaveBeenCalledWith('summon_blocked', told);
});
