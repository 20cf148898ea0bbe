import { apart, type Colour, fromHex, lit, mix, vividness } from './colour';
import { type FacePlace, findFace, isSkin } from './findFace';
import type { Clothes, Hair, Look } from './look';
import { meanOf, paletteOf, type Share } from './palette';
import type { Picture } from './picture';

/** A face in a picture, measured by the distance of its eyes. */
interface Seen {
  picture: Picture;
  face: FacePlace;
  /** The colours of a part of the picture. */
  part: (left: number, top: number, right: number, bottom: number) => Colour[];
  /** The same on both sides of the face; distances count from its middle. */
  sides: (near: number, top: number, far: number, bottom: number) => [Colour[], Colour[]];
  skin: Colour;
  /** Whether a colour is that of what is behind her. */
  isBehind: (colour: Colour, near?: number) => boolean;
}

/** What somebody looks like who is in a picture. */
export function readLook(picture: Picture): Look {
  const face = findFace(picture);
  const { x, y, eyes } = face;
  const part: Seen['part'] = (left, top, right, bottom) =>
    picture.within(x + left * eyes, y + top * eyes, x + right * eyes, y + bottom * eyes);
  const sides: Seen['sides'] = (near, top, far, bottom) => [
    part(-far, top, -near, bottom),
    part(near, top, far, bottom),
  ];
  const fur = readFur(part, sides);
  // Long hair may reach the sides, and hardly the upper corners.
  const corner = Math.max(0.6 * (y - 1.3 * eyes), 0.3 * eyes);
  const edges = [0, picture.width - 0.2 * eyes].flatMap((from) =>
    paletteOf(picture.within(from, 0, from + 0.2 * eyes, corner), 2),
  );
  const isBehind = (colour: Colour, near = 0.11) =>
    edges.some((edge) => apart(edge.colour, colour) < near);
  const seen: Seen = {
    picture,
    face,
    part,
    sides,
    isBehind,
    skin: fur?.skin ?? readSkin({ part, sides }),
  };

  const clothes = readClothes(seen);
  const glasses = fur ? undefined : readGlasses(seen);
  const head = fur ? {} : readHead(seen, clothes);
  const ears = readEars(seen, head.hat?.colour ?? head.hair?.colour ?? seen.skin);
  return {
    skin: seen.skin,
    eyes: readIris(seen, glasses),
    cheeks: !fur && !head.beard,
    muzzle: fur?.muzzle,
    ...head,
    ears,
    glasses,
    clothes,
    ...dressBelow(clothes),
  };
}

/** The most common colour of a part, and how common it is. */
const mainOf = (colours: readonly Colour[], near = 0.1): Share =>
  paletteOf(colours, 3, near)[0] ?? { colour: fromHex('#8A8A8A'), share: 0 };

/** Beards and large eyes take up much of a face, but hardly ever its nose. */
function readSkin({ part, sides }: Pick<Seen, 'part' | 'sides'>): Colour {
  const middle = mainOf(part(-0.14, 0.22, 0.14, 0.5)).colour;
  const around = paletteOf(part(-0.7, -0.5, 0.7, 0.7)).find(({ colour }) => isSkin(colour));
  const nose = isSkin(middle) || !around ? middle : around.colour;
  const cheeks = sides(0.3, 0.28, 0.72, 0.6)
    .flat()
    .filter((each) => apart(each, nose) < 0.08);
  return cheeks.length > 0 ? mainOf(cheeks).colour : nose;
}

/** Whoever has one colour from the brows over the head, and another around the nose, has fur. */
function readFur(
  part: Seen['part'],
  sides: Seen['sides'],
): { skin: Colour; muzzle: Colour } | undefined {
  const brow = mainOf(part(-0.25, -0.8, 0.25, -0.45));
  const crown = mainOf(part(-0.4, -1.6, 0.4, -1.1));
  const cheek = mainOf(sides(0.2, 0.5, 0.5, 0.8).flat());
  // Hair may hang down to the brows, and not between the eyes.
  const between = mainOf(part(-0.12, -0.2, 0.12, 0.15)).colour;
  const isOne =
    brow.colour[0] > 0.33 &&
    brow.share > 0.6 &&
    crown.share > 0.5 &&
    apart(brow.colour, crown.colour) < 0.06 &&
    apart(brow.colour, between) < 0.08;
  if (!isOne || apart(brow.colour, cheek.colour) < 0.12) return undefined;
  return { skin: brow.colour, muzzle: cheek.colour };
}

function readHead(seen: Seen, clothes: Clothes): Pick<Look, 'hair' | 'hat' | 'beard'> {
  const { part, skin, isBehind } = seen;
  const lines = hairlineOf(seen);
  const [forehead = 1] = lines
    .slice(2, 6)
    .toSorted((a, b) => a - b)
    .slice(1);
  const beard = readBeard(seen);
  if (forehead > 1.75) return { beard };
  const above = part(-0.8, -forehead - 0.6, 0.8, -forehead - 0.1);
  const hairy = above.filter((each) => apart(each, skin) > 0.06);
  const top = mainOf(hairy.length > 0.4 * above.length ? hairy : above, 0.14).colour;
  // Hair may be nearly like the wall, but above a bald head there is nothing else.
  const isBald = hairy.length < 0.8 * above.length && isBehind(top, 0.04);
  if (isBald || (forehead > 1.4 && isBehind(top, 0.14))) return { beard };

  // A scarf goes on below the chin, where hair lets the neck be seen.
  const throat = mainOf(part(-0.3, 1.75, 0.3, 2.1));
  if (throat.share > 0.5 && apart(throat.colour, top) < 0.07 && vividness(top) > 0.07) {
    return { hat: { colour: top, wrapped: true } };
  }
  const locks = locksOf(seen);
  const isHat = locks && apart(locks, top) > 0.14 && apart(locks, skin) > 0.08;
  if (isHat) return { hat: { colour: top }, hair: hairOf(seen, locks, lines, clothes), beard };
  if (beard && apart(beard.colour, top) > 0.15 && vividness(top) > 0.1)
    return { hat: { colour: top }, beard };
  return { hair: hairOf(seen, top, lines, clothes), beard };
}

/** Shade and light make no difference. */
const hueApart = (a: Colour, b: Colour) => Math.hypot(a[1] - b[1], a[2] - b[2]);

/** How far above the eyes the hair begins, for each column of the face. */
function hairlineOf({ picture, face: { x, y, eyes }, skin }: Seen): number[] {
  const step = eyes / 24;
  return Array.from({ length: 8 }, (_, column) => {
    const at = x + (column - 3.5) * 0.3 * eyes;
    // Skin changes slowly, from shade to light.
    let here = skin;
    let other = 0;
    let up = 0.5 * eyes;
    for (; up < 2.6 * eyes && other < 0.2 * eyes; up += step) {
      const colour = picture.at(at, y - up);
      // Above the brows, a drawn line is where the hair begins.
      if (colour && up > 0.85 * eyes && colour[0] < here[0] - 0.13) return up / eyes;
      const isSame =
        colour && apart(colour, here) < 0.075 && vividness(colour) < vividness(skin) + 0.035;
      other = isSame ? 0 : other + step;
      if (isSame) here = mix(here, colour, 0.3);
    }
    return (up - other) / eyes;
  });
}

/** What hangs down on both sides of the face, unless it is what is behind her. */
function locksOf({ sides, isBehind }: Seen): Colour | undefined {
  const [left, right] = sides(1.05, 0.1, 1.4, 0.7).map((side) => mainOf(side).colour);
  const isPair = left && right && apart(left, right) < 0.1;
  return isPair && !isBehind(left) ? left : undefined;
}

function hairOf(seen: Seen, colour: Colour, lines: readonly number[], clothes: Clothes): Hair {
  const { sides } = seen;
  const longest = Math.max(reachOf(seen, colour, -1), reachOf(seen, colour, 1));
  // Where hair and clothes are alike, nobody can tell how long it is.
  const reach = apart(colour, clothes.colour) < 0.08 ? Math.min(longest, 9) : longest;
  const fringe = lines.map((line, column) => {
    const rows = Math.round(5 - line / 0.42);
    if (column > 0 && column < 7) return Math.min(Math.max(rows, 2), 3);
    return reach > 7 ? 8 : Math.min(Math.max(rows, 3), 5);
  });
  const isFull = sides(1.45, -1.1, 1.8, -0.3).every(
    (side) => side.filter((each) => apart(each, colour) < 0.12).length > side.length / 2,
  );
  return { colour, reach: isFull ? Math.max(reach, 8) : reach, fringe, curly: isFull };
}

/** How far the hair of one side comes down, in the pixels of a skin. */
function reachOf({ picture, face: { x, y, eyes } }: Seen, colour: Colour, side: -1 | 1): number {
  const step = eyes / 12;
  let missing = 0;
  let down = -0.4 * eyes;
  for (; missing < 0.35 * eyes && y + down < picture.height; down += step) {
    let found = 0;
    for (let out = 1; out < 1.8; out += 0.08) {
      const here = picture.at(x + side * out * eyes, y + down);
      if (here && apart(here, colour) < 0.1) found++;
    }
    missing = found > 2 ? 0 : missing + step;
  }
  if (y + down >= picture.height) return 18;
  return Math.round(Math.min(Math.max(5 + (down - missing) / eyes / 0.45, 6), 18));
}

/** A beard covers most of the jaw; what is around a mouth alone may be lips, or a moustache. */
function readBeard({ sides, part, skin, isBehind }: Seen): Look['beard'] {
  const isHairy = (colour: Colour) =>
    apart(colour, skin) > 0.1 && !isRed(colour) && !isBehind(colour);
  const jaw = [...sides(0.4, 0.85, 0.75, 1.15), part(-0.3, 1, 0.3, 1.25)]
    .map((each) => mainOf(each).colour)
    .filter(isHairy);
  const beard = jaw.find((one) => jaw.filter((other) => apart(one, other) < 0.1).length > 1);
  if (beard) return { colour: beard, kind: 'full' };
  const lip = mainOf(part(-0.4, 0.55, 0.4, 0.85));
  return lip.share > 0.3 && isHairy(lip.colour) && vividness(lip.colour) < 0.045
    ? { colour: lip.colour, kind: 'moustache' }
    : undefined;
}

const isRed = ([, red, yellow]: Colour) => red > 0.08 && red > yellow;

/** Something of one colour bridges the nose. */
function readGlasses({ picture, face: { x, y, eyes }, skin }: Seen): Colour | undefined {
  for (const middle of [0, -0.1, 0.1]) {
    const bridge = [-0.1, -0.05, 0, 0.05, 0.1].map((aside) => {
      let furthest = skin;
      for (let down = -0.3; down <= 0.22; down += 0.03) {
        const colour = picture.at(x + (middle + aside) * eyes, y + down * eyes);
        if (colour && apart(colour, skin) > apart(furthest, skin)) furthest = colour;
      }
      return furthest;
    });
    const colour = meanOf(bridge);
    const isFrame = (each: Colour) => apart(each, skin) > 0.07 && apart(each, colour) < 0.13;
    if (bridge.filter(isFrame).length > 3) return colour;
  }
  return undefined;
}

function readIris({ sides, skin }: Seen, glasses = skin): Colour {
  const isIris = (colour: Colour) =>
    apart(colour, skin) > 0.1 &&
    apart(colour, glasses) > 0.1 &&
    colour[0] > 0.3 &&
    !(colour[0] > 0.75 && vividness(colour) < 0.07);
  const [iris] = paletteOf(sides(0.32, -0.2, 0.68, 0.2).flat().filter(isIris), 3).toSorted(
    (a, b) => b.share * (0.03 + vividness(b.colour)) - a.share * (0.03 + vividness(a.colour)),
  );
  return iris?.colour ?? fromHex('#5A3A28');
}

/** Two tips of the head's own colour that rise above it. */
function readEars({ sides, part }: Seen, colour: Colour): Look['ears'] {
  const share = (colours: Colour[]) =>
    colours.filter((each) => apart(each, colour) < 0.1).length / Math.max(colours.length, 1);
  const [left, right] = sides(0.7, -2.7, 1.5, -2).map(share);
  const between = share(part(-0.3, -2.9, 0.3, -2.4));
  return Math.min(left ?? 0, right ?? 0) > 0.15 && between < 0.1
    ? { colour, inside: lit(colour, 0.1) }
    : undefined;
}

/** For whoever shows no more than a face. */
const UNSEEN = fromHex('#5F86B8');

function readClothes({ part, picture, face, skin, isBehind }: Seen): Clothes {
  const chest = part(-1.1, 2.1, 1.1, 9);
  if (chest.length < 0.4 * face.eyes ** 2) return { colour: UNSEEN };
  const { colour } = mainOf(chest, 0.12);
  const isNeck =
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
  const front = cells.map((row) => row.map(letterOf).join(''));
  // Only a neck is bare, in the middle and from the collar on.
  const isBare = (row: number, column: number): boolean =>
    front[row]?.[column] === 's' &&
    column > 1 &&
    column < 6 &&
    (row === 0 || isBare(row - 1, column));
  return {
    colour,
    second,
    front: front.map((row, down) =>
      row.replace(/s/g, (_, column: number) => (isBare(down, column) ? 's' : '.')),
    ),
  };
}

const TROUSERS = ['#3E4F7A', '#3A3844', '#6B5846', '#57606E'].map(fromHex);

/** What portraits don't show: it goes with what they do. */
function dressBelow({ colour: top, second }: Clothes): Pick<Look, 'trousers' | 'shoes' | 'socks'> {
  const trousers = TROUSERS.reduce((a, b) => (apart(b, top) > apart(a, top) + 0.04 ? b : a));
  const accent = second && vividness(second) > 0.06 ? second : undefined;
  return { trousers, shoes: accent ? lit(accent, -0.05) : mix(trousers, fromHex('#8C5A3C'), 0.7) };
}
