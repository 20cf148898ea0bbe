import type { Dictionary } from '../dictionary';

export default {
  // In the order of the alphabet.
} satisfies Dictionary;
