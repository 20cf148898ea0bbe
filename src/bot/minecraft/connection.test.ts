import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import type { IndexedData } from 'minecraft-data';
import type { Client, Server } from 'minecraft-protocol';
import type { Player } from 'mineflayer';
import { expect, test, vi } from 'vitest';
import { compareMcVersions, MC_RECOMMENDED, supportedVersions } from '#shared/minecraft/versions';
import { SignedChat } from '../../../dev/minecraft/signedChat';
import { load } from '../../../dev/minecraft/squid';
import { pingWorld } from '../../main/games/minecraft/world/ping';
import { type Arrival, type Senses, TurnedAway } from '../body';
import { listen, say } from './chat';
import { Company } from './company';
import { connect } from './connection';

// These worlds have no land to wait for.
vi.mock('../../main/service/settlesWithin', () => ({
  settlesWithin: (work: Promise<unknown>) => void work.catch(() => {}),
}));

const { createServer } = load('minecraft-protocol') as typeof import('minecraft-protocol');
const minecraftData = load('minecraft-data') as (version: string) => IndexedData;

const enter = (port: number) =>
  connect({
    port,
    username: 'Mira',
    arrival: { load, program: { mark() {} } as unknown as Arrival['program'] },
  });

/** Opens a world that refuses everybody for this reason. */
async function openRefusing(reason: unknown, protocol?: number): Promise<[Server, port: number]> {
  const server = createServer({
    'online-mode': false,
    port: 0,
    host: '127.0.0.1',
    version: '1.16.5',
    beforePing: (response: { version: { protocol: number } }) => {
      if (protocol) response.version.protocol = protocol;
      return response;
    },
    beforeLogin(client: Client) {
      client.write('disconnect', { reason: JSON.stringify(reason) });
      client.end('');
    },
  });
  await once(server, 'listening');
  const { socketServer } = server as unknown as { socketServer: { address(): AddressInfo } };
  return [server, socketServer.address().port];
}

test.each([
  [{ translate: 'multiplayer.disconnect.unverified_username' }, 'ONLINE_MODE_REJECTED'],
  [{ text: 'Failed to verify username!' }, 'ONLINE_MODE_REJECTED'],
  [
    { translate: 'multiplayer.disconnect.outdated_client', with: ['1.21'] },
    'UNSUPPORTED_MC_VERSION',
  ],
  [{ text: 'This server has mods that require Fabric to be installed' }, 'MODDED_HOST_REJECTED'],
])('a world that refuses her with %j is reported as %s', async (reason, code) => {
  const [server, port] = await openRefusing(reason);
  await expect(enter(port)).rejects.toMatchObject({ code });
  server.close();
});

test('a full world isn’t reported as closed', async () => {
  const [server, port] = await openRefusing({ translate: 'multiplayer.disconnect.server_full' });
  await expect(enter(port)).rejects.toBeInstanceOf(TurnedAway);
  server.close();
});

test('a world of an unknown version and a closed world are reported with their own codes', async () => {
  const [server, port] = await openRefusing({}, 99_999);
  await expect(enter(port)).rejects.toMatchObject({ code: 'UNSUPPORTED_MC_VERSION' });
  server.close();
  await once(server, 'close').catch(() => {});
  await expect(enter(1)).rejects.toMatchObject({ code: 'LAN_NOT_OPEN' });
});

/** Lets a player in only after they have accepted a resource pack, as servers do since 1.20.3. */
function demandResourcePack(client: Client): void {
  const id = '66666666-7777-8888-9999-000000000000';
  const write = client.write.bind(client);
  client.write = (packet, fields) => {
    if (packet !== 'finish_configuration') return write(packet, fields);
    write('add_resource_pack', { uuid: id, url: 'https://example.com', hash: '', forced: true });
    client.on('resource_pack_receive', ({ uuid, result }) => {
      if (uuid === id && result === 0) write('finish_configuration', fields);
    });
  };
}

/** Opens a world of this version that has no land. */
async function openEmpty(version: string): Promise<[Server, port: number]> {
  const server = createServer({ 'online-mode': false, port: 0, host: '127.0.0.1', version });
  const usual = { entityId: 1, gameMode: 0, dimension: 0, difficulty: 0, maxPlayers: 20 };
  const more = { hashedSeed: [0, 0], levelType: 'default', viewDistance: 2 };
  const flags = { reducedDebugInfo: false, enableRespawnScreen: true };
  const { loginPacket, supportFeature } = minecraftData(version);
  if (supportFeature('resourcePackUsesUUID')) server.on('login', demandResourcePack);
  server.on('playerJoin', (client: Client) => {
    client.write('login', loginPacket ?? { ...usual, ...more, ...flags });
    // In 1.19, she waits for this answer between a command and a line.
    client.on('tab_complete', ({ transactionId }) =>
      client.write('tab_complete', { transactionId, start: 0, length: 0, matches: [] }),
    );
    client.write('update_health', { health: 20, food: 20, foodSaturation: 5 });
  });
  await once(server, 'listening');
  const { socketServer } = server as unknown as { socketServer: { address(): AddressInfo } };
  return [server, socketServer.address().port];
}

test.each(supportedVersions)(
  'in a world of version %s, she can talk with a friend who has an account',
  async (version) => {
    const [server, port] = await openEmpty(version);
    // Its first answer blocks this thread for seconds on a busy machine.
    await pingWorld(port, 60_000);
    const { bot, seed } = await enter(port);
    expect(!!seed).toBe(compareMcVersions(version, '1.15') >= 0);
    const sam = { username: 'Sam', uuid: '11111111-2222-3333-4444-555555555555' };
    bot.players.Sam = sam as Player;
    const init = { joinTarget: { owner: 'Sam' }, preferred_name: 'Sam' };
    const company = new Company(bot, init, { companions: [] });
    const heard = vi.fn();
    const senses = { heard } as unknown as Senses;
    listen({
      bot,
      company,
      places: { all: new Map(), name() {}, forget() {} },
      senses,
      onSpeech() {},
    });
    // The connection that asked for the version may still be open.
    const client = Object.values(server.clients).find(({ username }) => username) as Client;
    const friend = new SignedChat(client, version, sam);
    const sent = vi.fn();
    client.on('chat', ({ message }) => sent(message));
    client.on('chat_message', ({ message }) => sent(message));
    client.on('chat_command', ({ command }) => sent(`/${command}`));
    const hears = async (lines: number) => {
      for (let line = 1; line <= lines; line++) friend.whisper(`psst ${line}`);
      const latest = ['player', 'Sam', `psst ${lines}`, true];
      await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith(...latest));
    };
    const says = async (line: string, whisperTo?: string) => {
      say(bot, line, whisperTo);
      const command = whisperTo ? `/tell ${whisperTo} ` : '';
      await vi.waitFor(() => expect(sent).toHaveBeenLastCalledWith(command + line));
    };
    await hears(1);
    await says('yes?', 'Sam');
    await says('hi all');
    // The game remembers 20 lines, and wants a confirmation after 64.
    for (const lines of [21, 70, 2]) {
      await hears(lines);
      await says(`that was ${lines}`);
    }
    await hears(1);
    bot.end();
    server.close();
  },
);

test.each(['1.8.8', '1.21.5', MC_RECOMMENDED])(
  'in a world of version %s, she runs and gets out of bed',
  async (version) => {
    const [server, port] = await openEmpty(version);
    const { bot } = await enter(port);
    const done: string[] = [];
    const client = Object.values(server.clients)[0] as Client;
    client.on('entity_action', ({ actionId }) => void done.push(actionId));
    bot.setControlState('sprint', true);
    bot.setControlState('sprint', false);
    bot.isSleeping = true;
    await bot.wake();
    const actions = ['start_sprinting', 'stop_sprinting', 'stop_sleeping'];
    await vi.waitFor(() => expect(done).toEqual(actions));
    bot.end();
    server.close();
  },
);

test('in the newest version, a diamond pickaxe breaks ores fast', async () => {
  const [server, port] = await openEmpty(MC_RECOMMENDED);
  const { registry, end } = (await enter(port)).bot;
  const { iron_ore, obsidian } = registry.blocksByName;
  const blockOf = (load('prismarine-block') as typeof import('prismarine-block'))(registry);
  const digTime = (id = 0) =>
    new blockOf(id, 0, 0).digTime(
      registry.itemsByName.diamond_pickaxe?.id ?? 0,
      false,
      false,
      false,
    );
  expect([digTime(iron_ore?.id), digTime(obsidian?.id)]).toEqual([600, 9400]);
  end();
  server.close();
});
