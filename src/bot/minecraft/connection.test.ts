import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import type { Client, Server } from 'minecraft-protocol';
import { expect, test } from 'vitest';
import { load } from '../../../dev/minecraft/squid';
import type { Arrival } from '../body';
import { connect } from './connection';

const { createServer } = load('minecraft-protocol') as typeof import('minecraft-protocol');

const enter = (port: number) =>
  connect({
    port,
    username: 'Mira',
    arrival: { load, program: { mark() {} } as unknown as Arrival['program'] },
  });

/** A world that turns everybody away with these words. */
async function refusing(reason: unknown, protocol?: number): Promise<[Server, port: number]> {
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
  [{ translate: 'multiplayer.disconnect.server_full' }, 'LAN_NOT_OPEN'],
])('a world that says %j: %s', async (reason, code) => {
  const [server, port] = await refusing(reason);
  await expect(enter(port)).rejects.toMatchObject({ code });
  server.close();
});

test('a world of a version that nobody knows, and one that is closed', async () => {
  const [server, port] = await refusing({}, 99_999);
  await expect(enter(port)).rejects.toMatchObject({ code: 'UNSUPPORTED_MC_VERSION' });
  server.close();
  await once(server, 'close').catch(() => {});
  await expect(enter(1)).rejects.toMatchObject({ code: 'LAN_NOT_OPEN' });
});
