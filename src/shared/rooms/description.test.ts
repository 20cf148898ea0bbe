import { expect, test } from 'vitest';
import { describeRoom, slotLabel, tintName } from './description';
import { BLANK_FRAME } from './names';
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
      'orange gingham Quilt bed',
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
  ['#8b4513', 'brown'],
  ['#5a1010', 'brown'],
  ['ff0000', 'red'],
  ['#ffc0cb', 'pink'],
  ['#ffa500', 'orange'],
  ['#ffff00', 'yellow'],
  ['#00ff00', 'green'],
  ['#008080', 'teal'],
  ['#0000ff', 'blue'],
  ['#800080', 'pink'],
  ['#f00', undefined],
  [undefined, undefined],
])('calls %s %s', (colour, name) => expect(tintName(colour)).toBe(name));

test('names a slot as the pack does', () => {
  const labelled = { ...manifest, slots: { bed: { z: 1, options: ['quilt'], label: 'Tent' } } };
  expect([slotLabel(labelled, 'bed'), slotLabel(labelled, 'shelf')]).toEqual(['Tent', 'Shelves']);
});
