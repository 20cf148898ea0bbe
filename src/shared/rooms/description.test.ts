import { expect, test } from 'vitest';
import { paletteWords, tintName } from './colourWords';
import { describeRoom, slotLabel } from './description';
import { BLANK_FRAME } from './names';
import { swatchesFor } from './palette';
import { testManifest, testPack, testState } from './testRoom';

const manifest = testManifest();

test('describes what is in the room, and the weather last', () => {
  const state = testState({
    time: 'night',
    slots: {
      shell: { id: 'timber', tint: '#0000ff', pattern: 'pinstripe' },
      lamp: { id: 'lamp', cycle: true },
    },
    items: [{ id: 'mug', x: 700, y: 154, tint: '#ff0000' }],
  });
  expect(describeRoom(manifest, state)).toEqual({
    place: 'a cosy attic',
    time: 'night',
    things: [
      'blue pinstriped Timber gable',
      'Plank shelf',
      'terracotta gingham Quilt bed',
      'colour-changing Floor lamp',
      'red Mug',
      'rain falling outside',
    ],
  });
});

test('leaves out pieces that show nothing', () => {
  const components = testPack().components.map((piece) =>
    piece.id === 'plank' ? { ...piece, frames: { day: { src: BLANK_FRAME } } } : piece,
  );
  const { things } = describeRoom(testManifest({ components }), testState());
  expect(things).not.toContain('Plank shelf');
  expect(describeRoom(manifest, testState({ plain: true }))).toMatchObject({
    place: 'a plain background with no room yet',
    things: [],
  });
});

test.each([
  ['#808080', 'gray'],
  ['#ffffff', 'white'],
  ['#000000', 'black'],
  ['#8b4513', 'rust'],
  ['#f1e7d6', 'cream'],
  ['ff0000', 'red'],
  ['#ffc0cb', 'pink'],
  ['#ffa500', 'orange'],
  ['#ffff00', 'yellow'],
  ['#00ff00', 'green'],
  ['#008080', 'teal'],
  ['#0000ff', 'blue'],
  ['#3050c0', 'blue'],
  ['#1f42ad', 'blue'],
  ['#800080', 'purple'],
  ['#8000ff', 'purple'],
  ['#bf00ff', 'purple'],
  ['#aebfd0', 'slate blue'],
  ['#c4d6d6', 'blue'],
  ['#8fb9bd', 'teal'],
  ['#d8f0c8', 'green'],
  ['#d8d2e0', 'lavender'],
  ['#c8c8c8', 'gray'],
  ['#f00', undefined],
  [undefined, undefined],
])('the name of the colour %s is %s', (colour, name) => expect(tintName(colour)).toBe(name));

test('names a slot as the pack does', () => {
  const labelled = { ...manifest, slots: { bed: { z: 1, options: ['quilt'], label: 'Tent' } } };
  expect([slotLabel(labelled, 'bed'), slotLabel(labelled, 'shelf')]).toEqual(['Tent', 'Shelves']);
});

test('gives every colour of a palette its own name', () => {
  const wordsOf = (colours: string[]) => paletteWords(colours).map(({ word }) => word);
  const usual = swatchesFor({ ...manifest.components[1], defaultTint: undefined } as never);
  expect(wordsOf(usual)).toEqual([
    'white',
    'beige',
    'dusty rose',
    'sage',
    'mustard',
    'terracotta',
    'slate blue',
    'navy',
  ]);
  const blues = ['#3f6cb8', '#5585d6', '#4a78c8', '#4370bf', '#4f7ecf'];
  expect(wordsOf(blues)).toEqual(['dark blue', 'light blue', 'blue 2', 'blue 3', 'blue']);
});
