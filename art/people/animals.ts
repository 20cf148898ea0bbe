import type { BeastEars } from '../head/extras';
import { mix } from '../kit/colour';
import type { Person } from './person';

/** Animals that can be drawn as heads, with their fur, and their ears or antlers. */
const ANIMALS = {
  moose: { fur: '#7B5538', ears: 'antlers' },
  deer: { fur: '#B07A4B', ears: 'antlers' },
  bear: { fur: '#7A4E33', ears: 'bear' },
  rodent: { fur: '#9A7B62', ears: 'bear' },
  cat: { fur: '#8C8794', ears: 'cat' },
  lion: { fur: '#D9A052', ears: 'bear' },
  fox: { fur: '#D0703A', ears: 'fox' },
  dog: { fur: '#B58A5E', ears: 'fox' },
  wolf: { fur: '#7D828E', ears: 'fox' },
} as const satisfies Record<string, { fur: string; ears: BeastEars }>;
export type Animal = keyof typeof ANIMALS;

/** Turns a person into an animal with the same expression and clothes. */
export function asAnimal(person: Person, animal: Animal): Person {
  const { fur, ears } = ANIMALS[animal];
  const { head } = person;
  return {
    ...person,
    head: {
      ...head,
      skin: fur,
      muzzle: mix(fur, '#FFF0DC', 0.45),
      hair: { colour: fur, worn: 'bald' },
      beard: 'none',
      freckles: false,
      touch: 'none',
      eyes: { ...head.eyes, lashes: false, rim: undefined },
      lips: {},
      ears,
    },
  };
}
