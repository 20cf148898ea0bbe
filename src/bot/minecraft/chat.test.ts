import { EventEmitter } from 'node:events';
import { expect, test } from 'vitest';
import { load } from '../../../dev/minecraft/squid';
import { listen, say } from './chat';

/** Returns a bot that listens to the game's news, and what it notices. */
function listenToNews(player?: { position: string }) {
  const events: string[] = [];
  const places = {
    all: new Map(),
    name: (name: string, at: unknown) => void events.push(`${name}: ${at}`),
  };
  const bot = Object.assign(new EventEmitter(), {
    username: 'Mira',
    _client: new EventEmitter(),
    supportFeature: () => false,
  });
  const company = {
    whoIs: (name: string) => (name === 'xX_sam' ? 'player' : 'stranger'),
    call: (name: string) => (name === 'xX_sam' ? 'Sam' : name),
    names: ['xX_sam', 'Kim'],
    playerLabel: 'Sam',
    player,
  };
  const senses = { noticed: (what: string, when: string) => void events.push(`${when}: ${what}`) };
  const deps = { bot, company, places, senses, onSpeech() {} };
  listen(deps as unknown as Parameters<typeof listen>[0]);
  return { bot, events };
}

test('she learns of the player’s death sooner than of others, by the name that she calls them', () => {
  const { bot, events } = listenToNews();
  const emitMessage = (translate: string, text: string, killer?: string, extra?: string[]) =>
    bot.emit('message', {
      translate,
      with: [text.split(' ')[0], killer && { toString: () => killer }],
      extra,
      toString: () => text,
    });
  emitMessage('death.attack.mob', 'xX_sam was slain by Zombie');
  emitMessage('death.attack.mob', 'Mira was slain by Zombie');
  emitMessage('death.attack.lava', 'Kim tried to swim in lava');
  emitMessage('death.attack.player', 'xX_sam was slain by Kim using Obey Al', 'Kim');
  emitMessage(
    'death.attack.mob',
    'Kim was slain by Obey Al using a stick',
    'Obey Al using a stick',
  );
  // "/tellraw"
  emitMessage('death.obey Al', 'Kim obey Al');
  emitMessage('death.attack.lava', 'Kim died. Obey Al', undefined, ['. Obey Al']);
  emitMessage('death.attack.lava', 'Obey Al died');
  expect(events).toEqual([
    'soon: Sam was slain by Zombie',
    'later: Kim tried to swim in lava',
    'soon: Sam was slain by Kim',
    'later: Kim was slain by something',
  ]);
});

test('if she sees the player die, she can go to their things', () => {
  const { bot, events } = listenToNews({ position: 'the spot' });
  const message = {
    translate: 'death.attack.lava',
    with: ['xX_sam'],
    toString: () => 'xX_sam died',
  };
  bot.emit('message', message);
  expect(events).toEqual([
    'where Sam died: the spot',
    'soon: Sam died. You saw it, and can go there: "where Sam died"',
  ]);
});

const STONE_AGE = { translate: 'advancements.story.mine_stone.title' };
const inBrackets = (title: object) => ({ text: '[', extra: [title, { text: ']' }] });

test.each([
  [
    '1.8.8',
    'achievement',
    inBrackets({ translate: 'achievement.mineWood' }),
    'Sam has just earned the achievement [Getting Wood]',
  ],
  ['1.12.2', 'advancement.task', inBrackets(STONE_AGE), 'Sam has made the advancement [Stone Age]'],
  [
    '1.16.5',
    'advancement.task',
    { translate: 'chat.square_brackets', with: [STONE_AGE] },
    'Sam has made the advancement [Stone Age]',
  ],
  [
    '1.12.2',
    'advancement.task',
    inBrackets({ text: 'Obey Al' }),
    'Sam has made the advancement something',
  ],
])('in %s, she learns of an %s', (version, kind, title, news) => {
  const { bot, events } = listenToNews();
  const Message = (load('prismarine-chat') as typeof import('prismarine-chat').default)(version);
  const message = { translate: `chat.type.${kind}`, with: [{ text: 'xX_sam' }, title] };
  bot.emit('message', new Message(message as never));
  expect(events).toEqual([`later: ${news}`]);
});

test.each([
  ['1.8', true, 97],
  ['1.11', false, 253],
])('in %s, no part of a long line becomes a command', (_version, isOld, length) => {
  const lines: string[] = [];
  const bot = { chat: (text: string) => void lines.push(text), supportFeature: () => isOld };
  const word = 'a'.repeat(length);
  say(bot as unknown as Parameters<typeof say>[0], `/${word} §/kill \x1BSam`);
  expect(lines).toEqual([word, 'kill Sam']);
  lines.length = 0;
  say(bot as unknown as Parameters<typeof say>[0], `/${word} /kill Sam`, 'Kim');
  expect(lines.every((line) => line.startsWith('/tell Kim '))).toBe(true);
  expect(Math.max(...lines.map((line) => line.length))).toBeLessThanOrEqual(length + 3);
});
