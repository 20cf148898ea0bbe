import { rimOf } from './backdropKey';
import {
  aroundPixel,
  type Colour,
  colourAt,
  colourDistance,
  flood,
  medianColour,
  type Pixels,
} from './pixels';
import { headAndShoulders } from './vignette';

/** Minimum depth of the hair below the top of a head, as a share of the picture's height. */
const HAIR_DEPTH = 0.08;
/** Loose hair starts above this line, as a share of the height. */
const CHIN = 0.4;
/** How much the colour of a ponytail may differ from the hair on top. Light hair varies more. */
const toleranceOf = (hair: Colour) => 60 + 0.45 * Math.hypot(...hair);
const HUE_TOLERANCE = 20;
/** Ponytails reach this far in all directions, unlike shelves, as a share of the height. */
const MIN_REACH = 0.01;
/** The smallest ponytail, as a share of the picture. */
const MIN_LOOSE = 0.01;
/** How long the cut through a ponytail at an edge may be, compared with the root of its area. */
const MAX_CUT = 2;

/** Adds loose hair, such as a ponytail, even if a side of the picture cuts it off. */
export function addLooseHair(picture: Pixels, figure: Float32Array): void {
  const { width, height } = picture;
  const isFigure = (pixel: number) => (figure[pixel] ?? 0) > 0.5;
  const pixels = [...figure.keys()];
  const head = pixels.slice(0, Math.floor(CHIN * height) * width).filter(isFigure);
  const depth = Math.round(HAIR_DEPTH * height) * width;
  const topPixels = head.filter((pixel) => !isFigure(pixel - depth));
  const rim = rimOf(picture);
  const [hair, edge] = [topPixels, rim].map((part) => medianColour(picture, part)) as [
    Colour,
    Colour,
  ];
  const tolerance = toleranceOf(hair);
  const isHair = pixels.map((pixel) => {
    if (isFigure(pixel)) return true;
    const colour = colourAt(picture, pixel);
    const hueTolerance = Math.min(HUE_TOLERANCE, hueDistance(colour, edge));
    return colourDistance(colour, hair) < tolerance && hueDistance(colour, hair) < hueTolerance;
  });
  const reach = Math.round(MIN_REACH * height);
  const around = [0, -reach, reach, -reach * width, reach * width];
  const isThick = (pixel: number) =>
    around.some((middle) => around.every((side) => isHair[pixel + middle + side]));
  const beside = new Set<number>();
  for (const pixel of head) aroundPixel(picture, pixel, (neighbour) => beside.add(neighbour));
  const loose = new Uint8Array(figure.length);
  flood(
    picture,
    loose,
    beside,
    (pixel) => isHair[pixel] === true && !isFigure(pixel) && isThick(pixel),
  );
  const added = pixels.filter((pixel) => loose[pixel]);
  const isOffHead = (pixel: number) =>
    headAndShoulders((pixel % width) / width, pixel / width / height)[0] > 1;
  const offHeadCount = added.filter(isOffHead).length;
  // Ignore single strands and lines on the wall.
  if (offHeadCount < Math.max(MIN_LOOSE * pixels.length, added.length / 2)) return;
  // Shelves and window frames reach the edges with more of their outline than a ponytail.
  const cutLength = rim.filter((pixel) => loose[pixel]).length;
  if (cutLength > MAX_CUT * Math.sqrt(added.length)) return;
  for (const pixel of added) figure[pixel] = 1;
}

/** Returns the distance between two colours after darkening the lighter one to match. */
function hueDistance(a: Colour, b: Colour): number {
  const brightness = ([red, green, blue]: Colour) => red + green + blue + 1;
  const darkest = Math.min(brightness(a), brightness(b));
  const darken = (colour: Colour): Colour => {
    const factor = darkest / brightness(colour);
    return [colour[0] * factor, colour[1] * factor, colour[2] * factor];
  };
  return colourDistance(darken(a), darken(b));
}
