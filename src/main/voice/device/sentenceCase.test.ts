import { expect, test } from 'vitest';
import { sentenceCaseSttText } from './sentenceCase';

test.each([
  ['HELLO THERE. HOW AM I? "FINE", I\'M SURE', 'Hello there. How am I? "Fine", I\'m sure'],
  ['OK', 'OK'],
  ['Hello NASA', 'Hello NASA'],
  ['3 CATS AND A DOG。 YES', '3 cats and a dog。 Yes'],
])('corrects the capitals of "%s"', (heard, written) => {
  expect(sentenceCaseSttText(heard)).toBe(written);
});
