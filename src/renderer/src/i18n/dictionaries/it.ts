import type { Dictionary } from '../dictionaries';

export default {
  // In the order of the alphabet.
} satisfies Dictionary;
