import { EventEmitter } from 'node:events';
import type { Bot } from 'mineflayer';
import { expect, onTestFinished, test, vi } from 'vitest';
import { listen } from './chat';
import { Company } from './company';

test.each([
  ['Sam', '', { Sam: 'Sammy', Kim: 'Kim (a guest)', Sammy: 'Sammy (a guest)' }],
  [null, '', { Sam: 'Sam (a guest)', Sammy: 'Sammy (a guest)' }],
  [null, 'xX_Sam', { xX_Sam: 'Sammy', Sammy: 'Sammy (a guest)' }],
])('knows the player as the owner (%s) or by the name "%s"', (owner, mc_username, names) => {
  const players = Object.fromEntries(
    [...Object.keys(names), 'Juk', 'Mira'].map((name) => [name, {}]),
  );
  const company = new Company(
    { players, username: 'Mira' } as unknown as Bot,
    { joinTarget: { owner, mc_username }, preferred_name: 'Sammy' },
    { companions: ['Juk'] },
  );
  const called = Object.keys(names).map((name) => [name, company.call(name)]);
  expect(Object.fromEntries(called)).toEqual(names);
  expect(company.call('Juk')).toBe('Juk');
  expect(company.hasGuests()).toBe(true);
});

test('a player who stands still is away, unless they speak', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const position = { x: 0, y: 64, z: 0, clone: () => position };
  const players = { Sam: { username: 'Sam', entity: { position, yaw: 0, pitch: 0 } } };
  const bot = Object.assign(new EventEmitter(), {
    players,
    username: 'Mira',
    _client: new EventEmitter(),
    supportFeature: () => false,
  });
  const init = { joinTarget: { owner: 'Sam' }, preferred_name: 'Sam' };
  const company = new Company(bot as unknown as Bot, init, { companions: [] });
  const senses = { heard() {} };
  listen({ bot, company, senses, onSpeech() {} } as unknown as Parameters<typeof listen>[0]);
  company.look();
  vi.advanceTimersByTime(4 * 60_000);
  company.look();
  expect(company.isAway).toBe(true);
  bot.emit('message', { translate: 'chat.type.text' }, 'chat');
  bot.emit('chat', 'Sam', 'still here');
  expect(company.isAway).toBe(false);
});
