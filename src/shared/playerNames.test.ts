import { expect, test } from 'vitest';
import {
  foldLatin,
  legacyMcUsernameFromName,
  mcUsernameFromName,
  stardewNameFromRaw,
} from './playerNames';

test.each([
  ['Café Ünïcörn', 'Cafe Unicorn'],
  ['Straße', 'Strasse'],
  ['Łódź', 'Lodz'],
  ['Ærøskøbing', 'AEroskobing'],
  ['Þorn İı Ǿ', 'Thorn Ii O'],
  ['小鸟 é1', '小鸟 e1'],
  [null, ''],
])('writes the Latin letters of "%s" in ASCII', (name, folded) => {
  expect(foldLatin(name)).toBe(folded);
});

test.each([
  [mcUsernameFromName, 'Café Ünïcörn', 'CafeUnicorn'],
  [legacyMcUsernameFromName, 'Café Ünïcörn', 'Cafncrn'],
  [mcUsernameFromName, 'Captain of the Northern Lights', 'CaptainoftheNort'],
  [mcUsernameFromName, '小鸟', 'Kez'],
  [stardewNameFromRaw, '  Crème-Brûlée  ', 'Creme-Brulee'],
  [stardewNameFromRaw, 'Captain of the Northern Lights', 'Captain of the Northern '],
])('%o makes a valid name of "%s"', (derive, name, derived) => {
  expect(derive(name)).toBe(derived);
});
