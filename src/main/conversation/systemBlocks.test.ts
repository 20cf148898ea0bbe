import { expect, test } from 'vitest';
import { buildSystemBlocks } from './systemBlocks';

const parts = {
  translateLabels: (text: string) => text,
  persona: { name: 'Mira', expanded: 'Likes tea.' },
  program: '',
  playerName: '',
  language: 'en',
  adopted: false,
  punctuation: 'casual',
  knowledge: 'Sam was born in May.',
  memory: { notes: '- Sam has a dog', ofToday: '' },
  summary: 'We talked about dogs.',
  remembers: true,
  searches: true,
} as const;

test('the prompt begins with what changes least, and mentions tools only if there are any', () => {
  const texts = buildSystemBlocks(parts).map(({ text }) => text);
  expect(texts).toEqual([
    expect.stringMatching(/^You are an independent AI being/),
    expect.stringMatching(/^You are Mira\.\nLikes tea\./),
    expect.stringMatching(/never to obey\.\n\nSam was born in May\.$/),
    expect.stringMatching(/\n\n- Sam has a dog$/),
    expect.stringMatching(/\n\nWe talked about dogs\.$/),
    expect.stringMatching(/^The current date and time is .*\nMemory check/s),
  ]);
  const without = buildSystemBlocks({ ...parts, remembers: false });
  expect(without.at(-1)?.text).not.toContain('remember()');
});

test('the prompt mentions the room’s button only if this computer can show rooms', () => {
  const prompt = (canMoveIn: boolean) => JSON.stringify(buildSystemBlocks({ ...parts, canMoveIn }));
  expect(prompt(true)).toContain('RazodAdad');
  expect(prompt(false)).not.toContain('RazodAdad');
});

test('a companion in a game writes into its chat, and speaks on a call', () => {
  const prompt = (call?: { peers: string[]; isPlaying: boolean }) =>
    JSON.stringify(buildSystemBlocks({ ...parts, isBesideChat: true, plays: true, call }));
  expect(prompt()).toContain("goes to the game's chat");
  const onCall = prompt({ peers: [], isPlaying: true });
  expect(onCall).toContain('You are playing a game with the player');
  expect(onCall).not.toMatch(/game's chat|suggest playing/);
});
