import { expect, test } from 'vitest';
import { HAIR_COLOURS, IRISES } from './palette';
import { drawPerson } from './person';
import { personFor } from './personFor';

test('the same seed always draws the same person, and another seed a different one', () => {
  const drawn = (seed: string) => drawPerson(personFor({}, seed));
  expect(drawn('Mira')).toBe(drawn('Mira'));
  const people = Array.from({ length: 100 }, (_, i) => drawn(`somebody ${i}`));
  expect(new Set(people).size).toBe(100);
});

test('people match their description with every seed', () => {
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
