import { expect, test } from 'vitest';
import { roomChangeBucket, roomChangeLine, roomChanges } from './changes';
import { withArticle } from './plain';
import type { PlacedItem, RoomState } from './state';
import { testManifest, testState } from './testRoom';

const manifest = testManifest();
const textsOf = (before: Partial<RoomState>, after: Partial<RoomState>) =>
  roomChanges(manifest, testState(before), manifest, testState(after)).map(({ text }) => text);

const quilt = (choice: object) => ({ slots: { bed: { id: 'quilt', ...choice } } });
const lamp = (choice: object) => ({ slots: { lamp: { id: 'lamp', ...choice } } });
const mugs = (...items: Partial<PlacedItem>[]) => ({
  items: items.map((item) => ({ id: 'mug', x: 700, y: 154, ...item })),
});
const twoAtOneSpot = mugs({}, {});

test.each<[Partial<RoomState>, Partial<RoomState>, string[]]>([
  [{}, {}, []],
  [{ plain: true }, mugs({}), ['set up your room: a cosy attic']],
  [{}, { plain: true }, ['took your room away, back to a plain background']],
  [{ preset: 'gamer' }, {}, ['moved you to a cosy attic']],
  [{}, { time: 'dusk' }, ['set your room to always look like dusk']],
  [{ time: 'day' }, {}, ['set your room to follow the real time of day again']],
  [{}, { avatar: { kind: 'live2d', modelPath: 'a' } }, ['changed how you look in your room']],
  [{}, { slots: { bed: { id: null } } }, ['took away the Quilt bed']],
  [{ slots: { bed: { id: null } } }, {}, ['added a Quilt bed']],
  [{}, { slots: { bed: { id: 'bench' } } }, ['swapped the Quilt bed for a Bench']],
  [
    {},
    quilt({ tint: '#0000ff', accent: '#ffffff' }),
    [
      'changed the Quilt bed from terracotta to blue',
      'changed the second colour in the Quilt bed pattern to white',
    ],
  ],
  [{}, quilt({ pattern: 'plain' }), ['took the pattern off the Quilt bed']],
  [{}, quilt({ pattern: 'polka' }), ['changed the pattern on the Quilt bed to polka-dot']],
  [quilt({ pattern: 'plain' }), {}, ['gave the Quilt bed a gingham pattern']],
  [{}, lamp({ cycle: true }), ['set the Floor lamp to cycle through colours']],
  [{}, mugs({}), ['added a Mug']],
  [mugs({}), mugs({ x: 705, scale: 1.05 }), []],
  [mugs({}), mugs({ x: 600 }), ['moved the Mug to the left']],
  [mugs({}), mugs({ y: 254 }), ['moved the Mug lower down']],
  [mugs({}, { x: 800 }), mugs({ x: 800 }, {}), []],
  [
    mugs({}),
    mugs({ scale: 1.08, flip: true, z: -1 }),
    ['made the Mug bigger', 'turned the Mug around', 'put the Mug behind other things'],
  ],
  [mugs({}, {}), mugs({}), ['took away the Mug']],
  [twoAtOneSpot, { items: twoAtOneSpot.items.slice(1) }, ['took away the Mug']],
])('describes the changes from %j to %j', (before, after, texts) => {
  expect(textsOf(before, after)).toEqual(texts);
});

test('lists the most important changes first, and counts the rest', () => {
  const texts = ['a', 'b', 'a', 'c', 'a', 'd', 'e', 'f', 'g', 'h'];
  const changes = texts.map((text) => ({ kind: 'move' as const, text }));
  expect(roomChangeLine(changes)).toBe('a, 3 times; b; c; d; e; and 3 smaller changes');
  expect(roomChangeLine(changes.slice(0, 4), 2)).toBe('a, twice; b; and one smaller change');
  const both = textsOf(mugs({}), { ...mugs({ x: 600 }), slots: { bed: { id: null } } });
  expect(both).toEqual(['took away the Quilt bed', 'moved the Mug to the left']);
});

test('groups the number of changes into buckets', () => {
  expect([-1, 0, 1, 2, 5, 10, 11].map(roomChangeBucket)).toEqual([
    '0',
    '0',
    '1',
    '2',
    '3-5',
    '6-10',
    '11+',
  ]);
});

test.each([
  'some Plants',
  'a Glass',
  'some Cactus',
  'a stack of books',
  'an armchair',
  'a box full of pens',
])('article in "%s"', (phrase) => expect(withArticle(phrase.replace(/^\w+ /, ''))).toBe(phrase));
