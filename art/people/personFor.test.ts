import { expect, test } from 'vitest';
import { HAIR_COLOURS, IRISES } from './palette';
import { drawPerson } from './person';
import { personFor } from './personFor';

test('a seed always draws the same person, and another one somebody else', () => {
  const drawn = (seed: string) => drawPerson(personFor({}, seed));
  expect(drawn('Mira')).toBe(drawn('Mira'));
  const people = Array.from({ length: 100 }, (_, i) => drawn(`somebody ${i}`));
  expect(new Set(people).size).toBe(100);
});

test('whatever the seed, people look as they are described', () => {
  for (const seed of ['a', 'b', 'c', 'd', 'e']) {
    const hair = { worn: 'locs', colour: 'teal' } as const;
    const { head } = personFor({ age: 31, hair, eyes: 'violet', beard: 'short' }, seed);
    expect(head).toMatchObject({
      age: 31,
      hair: { worn: 'locs', colour: HAIR_COLOURS.teal },
      eyes: { iris: IRISES.violet },
      beard: 'short',
    });
  }
});
