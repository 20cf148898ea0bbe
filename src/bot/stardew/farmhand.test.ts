import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { expect, test, vi } from 'vitest';
import { WebSocketServer } from 'ws';
import type { Arrival } from '../body';
import { Farmhand } from './farmhand';

test.concurrent.each(['refuses her', 'hangs up'])(
  'she hears each line only once if the game first %s when she reconnects',
  async (trouble) => {
    const game = new WebSocketServer({ port: 0, host: 'localhost' });
    await once(game, 'listening');
    let visits = 0;
    game.on('connection', (socket) => {
      const isTroubled = ++visits === 2;
      socket.on('message', (data) => {
        const { id } = JSON.parse(String(data));
        if (isTroubled && trouble === 'hangs up') socket.terminate();
        else socket.send(JSON.stringify({ t: 'result', id, ok: !isTroubled, detail: '' }));
      });
    });
    const { port } = game.address() as AddressInfo;
    const senses = { connected: vi.fn(), ended: vi.fn() };
    const init = { character: { name: 'Mira' }, joinTarget: { port, token: 'secret' } };
    const heard = vi.fn();
    const farmhand = new Farmhand({ init, senses } as unknown as Arrival, heard);
    await farmhand.enter();

    for (const socket of game.clients) socket.terminate();
    await vi.waitFor(() => expect(senses.connected).toHaveBeenLastCalledWith(true), 5000);
    expect(senses.connected.mock.calls).toEqual([[false], [true]]);
    heard.mockClear();
    for (const socket of game.clients) socket.send(JSON.stringify({ t: 'chat', text: 'Hi' }));
    await farmhand.order('wave');
    expect(heard.mock.calls.filter(([{ t }]) => t === 'chat')).toHaveLength(1);
    await farmhand.leave();
    game.close();
  },
);
