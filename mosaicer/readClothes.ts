import type { Appearance, Clothes } from './appearance';
import { apart, type Colour, fromHex, lit, mix, vividness } from './colour';
import { isSkin } from './findFace';
import { hueApart, type MeasuredFace, mainOf } from './measureFace';

/** The colour of clothes that the picture doesn't show. */
const UNSEEN = fromHex('#5F86B8');

export function readClothes({ part, sides, picture, face, skin, isBehind }: MeasuredFace): Clothes {
  const chest = part(-1.1, 2.1, 1.1, 9);
  if (chest.length < 0.4 * face.eyes ** 2) return { colour: UNSEEN };
  const { colour } = mainOf(chest, 0.12);
  // Make sure that this is cloth: a neck is narrow, and bare shoulders look like the face.
  const isBroad =
    apart(colour, skin) > 0.035 &&
    sides(1.5, 2.2, 2.2, 9).every((side) => apart(mainOf(side).colour, colour) < 0.06);
  const isNeck =
    !isBroad &&
    chest.length < 3 * face.eyes ** 2 &&
    apart(colour, skin) < 0.1 &&
    hueApart(colour, skin) < 0.025;
  if (isNeck && isSkin(skin)) return { colour: UNSEEN };
  const columns = Array.from({ length: 8 }, (_, column) => column);
  const rows = Math.min(Math.floor((picture.height - face.y) / face.eyes / 0.36 - 1.7 / 0.36), 6);
  const cells = Array.from({ length: Math.max(rows, 0) }, (_, row) =>
    columns.map((column) => {
      const [left, top] = [(column - 4) * 0.34, 1.7 + row * 0.36];
      return mainOf(part(left, top, left + 0.34, top + 0.36)).colour;
    }),
  );
  const isOther = (each: Colour) =>
    Math.hypot((each[0] - colour[0]) / 2, hueApart(each, colour)) > 0.11 &&
    apart(each, skin) > 0.08 &&
    !isBehind(each, 0.05);
  const others = cells.flat().filter(isOther);
  const second = others.length > 3 ? mainOf(others).colour : undefined;
  const letterOf = (cell: Colour) => {
    if (second && apart(cell, second) < apart(cell, colour)) return '2';
    return apart(cell, skin) < Math.min(apart(cell, colour), 0.1) ? 's' : '.';
  };
  const front = cells.map((row) =>
    // Fill single bare pixels, which would look like holes.
    row
      .map(letterOf)
      .join('')
      .replace(/(?<!s)s(?!s)/g, '.'),
  );
  // Only the neck is bare: the middle, from the collar down. Lower down it is skin-coloured cloth.
  const isBare = (row: number, column: number): boolean =>
    row < 3 &&
    front[row]?.[column] === 's' &&
    column > 1 &&
    column < 6 &&
    (row === 0 || isBare(row - 1, column));
  return {
    colour,
    second,
    front: [
      ...front.map((row, down) =>
        row.replace(/s/g, (_, column: number) => (isBare(down, column) ? 's' : '.')),
      ),
      // Repeat the lowest visible row down to the belt, without skin.
      ...front.slice(-1).map((row) => row.replaceAll('s', '.')),
    ],
  };
}

const TROUSERS = ['#3F5D94', '#3A3844', '#7A6248', '#5F6B45', '#6E7480', '#6A3F50'].map(fromHex);

/**
 * Invents the clothes below the portrait. They match the top, and are always the same for one
 * picture.
 */
export function dressBelow({
  colour: top,
  second,
}: Clothes): Pick<Appearance, 'trousers' | 'shoes' | 'socks'> {
  const fitting = TROUSERS.filter((each) => apart(each, top) > 0.16);
  const chance = Math.round(1000 * (top[0] + 3 * Math.abs(top[1]) + 5 * Math.abs(top[2])));
  const trousers = fitting[chance % fitting.length] ?? top;
  const accent = second && vividness(second) > 0.06 ? second : undefined;
  return { trousers, shoes: accent ? lit(accent, -0.05) : mix(trousers, fromHex('#8C5A3C'), 0.7) };
}
