/*
 * Turns a person into a set of WebP pictures and a JSON manifest that says where each belongs.
 * Drawings are rendered to RGBA layers, stacked in plain arrays, cropped to a region and encoded.
 * One map collects the files and another keeps painted layers, and both are shared by all
 * expressions. Expressions are handled one after another, which lets later ones reuse mouths
 * already saved. The manifest comes last, because it lists the paths and adds up the sizes.
 */
import sharp from 'sharp';
import { EXPRESSIONS, type Expression } from '../head/expressions';
import { drawEyeParts } from '../head/eyes';
import { headLayers } from '../head/head';
import { speaking, VISEMES } from '../head/mouths';
import { type Frame, render } from '../kit/picture';
import { place, pointIn } from '../kit/place';
import type { Person } from './person';
import { type Setting, settingOf } from './setting';
import { type ArtStyle, styleOf } from './styles';

/** Left, top, right and bottom. */
type Box = [number, number, number, number];

/** The areas of a face that looks to the left, in the coordinates of the head. */
const FEATURES: Box = [-100, -70, 100, 118];
/**
 * The boxes for eyes and mouth must stay inside `FEATURES`, since their layers are painted no
 * further than that.
 */
const EYES: Box = [-98, -26, 98, 50];
const MOUTH: Box = [-64, 50, 50, 116];
/**
 * The x at which `EYES` is split into one box for each eye.
 */
const BETWEEN_EYES = -10;
/** The extra space around the canvas. Only walls reach further. */
const MARGIN = 40;

/** All expressions except those that replies have no name for. */
const { calm: _, cocky: __, ...FACES } = EXPRESSIONS;

/**
 * The pixels cover exactly the box, row by row, four bytes each. `overlap` computes its offsets
 * from the width of the box, so the two must agree.
 */
interface Layer {
  box: Box;
  /** RGBA, not premultiplied. */
  pixels: Uint8Array;
}

/**
 * Draws a person's face pack: the head in every mood, with the lids, mouths and irises that move.
 * Returns the files by path.
 */
export async function drawFacepack(
  described: Person,
  character: string,
  style?: ArtStyle,
): Promise<Map<string, Uint8Array>> {
  // The style may replace the person before anything is measured or drawn, so the setting must
  // come from the result.
  const { medium, seen = (same) => same } = styleOf(style);
  const person = seen(described);
  const { head } = person;
  const setting = settingOf(person);
  const { canvas } = setting;
  const box = boxesOf(setting);
  const files = new Map<string, Uint8Array>();

  /** Parts that are the same in many pictures are painted only once. */
  const painted = new Map<string, Promise<Layer>>();
  // The promise is stored at once, not its result, so requests made at the same time share one
  // painting. The key is the drawing alone: the first request decides the box.
  const paint = (drawing: string, within: Box): Promise<Layer> => {
    const known = painted.get(drawing) ?? paintLayer(drawing, within);
    painted.set(drawing, known);
    return known;
  };
  const paintLayer = async (drawing: string, within: Box): Promise<Layer> => {
    const image = await render(drawing, partOf(canvas, within), medium, MARGIN);
    return { box: within, pixels: await image.ensureAlpha().raw().toBuffer() };
  };
  const whole = (drawing: string) => paint(place(drawing, setting.head), box.whole);
  const feature = (drawing: string) => paint(place(drawing, setting.head), box.features);

  // The order is from back to front. `drawWhites` relies on hair, brows and top being the last
  // three.
  const layersOf = (expression: Expression, eyes?: string): Promise<Layer[]> => {
    const layers = headLayers(head, expression);
    return Promise.all([
      paint(setting.body(layers.behind), box.whole),
      whole(layers.face),
      feature(layers.cheeks),
      whole(layers.nose),
      feature(layers.mouth),
      whole(layers.moustache),
      feature(eyes ?? layers.eyes),
      whole(layers.hair),
      feature(layers.brows),
      whole(layers.top),
    ]);
  };
  // Returns the path so that callers can put it straight into the manifest.
  const save = async (path: string, region: Box, pixels: Uint8Array) => {
    const [width, height] = sizeOf(region);
    const image = sharp(pixels, { raw: { width, height, channels: 4 } });
    files.set(path, await image.webp({ quality: 90, alphaQuality: 95, effort: 2 }).toBuffer());
    return path;
  };

  const drawMouths = async (expression: Expression) => {
    // Only the blush names the folder: none given means `mouth-10`, and 0.5 means `mouth-5`.
    // Expressions with the same rounded blush share the mouths that the first of them drew.
    const name = `mouth-${Math.round((expression.blush ?? 1) * 10)}`;
    const drawn = VISEMES.map(async (viseme) => {
      const mouth = speaking(viseme, expression.mouth);
      const path = `${name}/${mouth}.webp`;
      if (files.has(path)) return [viseme, path];
      const layers = await layersOf({ ...expression, mouth });
      return [viseme, await save(path, box.mouth, flatten(layers, box.mouth))];
    });
    return { box: box.mouth, ...Object.fromEntries(await Promise.all(drawn)) };
  };

  const drawLids = async (name: string, expression: Expression) => {
    const lids = async (path: string, open: number) =>
      save(path, box.eyes, flatten(await layersOf(blinking(expression, open)), box.eyes));
    return {
      box: box.eyes,
      half: await lids(`${name}/half.webp`, HALF),
      closed: await lids(`${name}/closed.webp`, 0),
    };
  };

  /** Draws the eyes without irises, and a mask of where irises show. */
  const drawWhites = async (name: string, expression: Expression) => {
    // The whites are painted without irises, so that the sprite can slide between them and the
    // mask.
    const { balls, openings, lids } = drawEyeParts(head.eyes, expression.gaze);
    const without = await layersOf(expression, balls + lids);
    // Cut out everything that is in front of the irises.
    const before = [await feature(lids), ...without.slice(-3)];
    // The mask starts as the eye openings and loses whatever lids, hair, brows or top cover. An
    // iris thus never shows through a fringe.
    const clip = cutOut(flatten([await feature(openings)], box.eyes), before, box.eyes);
    return {
      empty: await save(`${name}-empty.webp`, box.eyes, flatten(without, box.eyes)),
      clip: await save(`${name}-clip.webp`, box.eyes, clip),
    };
  };

  const drawIrises = async (name: string, expression: Expression) => {
    const { gaze } = expression;
    const { irises, reaches } = drawEyeParts(head.eyes, gaze);
    const sprite = flatten([await feature(irises)], box.eyes);
    // In a mirrored head the first number of the matrix is negative, which swaps left and right.
    // Up is negated because y grows downwards.
    const towards = { x: (gaze.aside ?? 0) * Math.sign(setting.head[0]), y: -(gaze.up ?? 0) };
    // Each eye gets a grid of shifts in pixels, by down and then aside, relative to the gaze in
    // the sprite. Clamping keeps the sum within the eye's reach: from a gaze of 0.4, looking fully
    // aside adds 0.6 one way and takes 1 the other way.
    const eyes = reaches.map(([x, y], i) => ({
      rect: box.eachEye[i],
      d: AXIS.map((down) =>
        AXIS.map((aside) => [
          round(box.scale * x * (within(towards.x + aside) - towards.x)),
          round(box.scale * y * (within(towards.y + down) - towards.y)),
        ]),
      ),
    }));
    return {
      box: box.eyes,
      x: AXIS,
      y: AXIS,
      sprite: await save(`${name}/iris.webp`, box.eyes, sprite),
      ...(await drawWhites(`${name}/open`, expression)),
      half: await drawWhites(`${name}/half`, blinking(expression, HALF)),
      eyes,
    };
  };

  const expressions: Record<string, object> = {};
  for (const [name, expression] of Object.entries<Expression>(FACES)) {
    // Eyes that are already shut have no irises to move, so the iris layer is left out.
    const blink = expression.gaze.open > 0;
    const layers = await layersOf(expression);
    const pose = {
      base: await save(`${name}/base.webp`, box.whole, flatten(layers, box.whole)),
      eyes: await drawLids(name, expression),
      mouth: await drawMouths(expression),
      ...(blink && { iris_layer: await drawIrises(name, expression) }),
    };
    expressions[name] = { blink, poses: { c: pose } };
  }
  // `bytes` is summed before the manifest joins the map, so it doesn't include the manifest
  // itself.
  const manifest = {
    format: 'kez-facepack',
    version: 1,
    character,
    canvas: [canvas.width, canvas.height],
    default_expression: 'neutral',
    default_pose: 'c',
    anchor: { face: box.middle },
    bytes: [...files.values()].reduce((sum, { length }) => sum + length, 0),
    expressions,
  };
  return files.set('facepack.json', Buffer.from(JSON.stringify(manifest)));
}

/** How far the lids are open halfway through a blink. */
const HALF = 0.5;
/**
 * Multiplies instead of replacing, so eyes that are 0.8 open are 0.4 open at half.
 */
const blinking = ({ gaze, ...expression }: Expression, open: number): Expression => ({
  ...expression,
  gaze: { ...gaze, open: gaze.open * open },
});

const AXIS = [-1, 0, 1];
const within = (look: number) => Math.min(Math.max(look, -1), 1);
const round = (pixels: number) => Math.round(pixels * 10) / 10;

const scaleOf = ({ width, view }: Frame) => width / view.width;

/** Returns the areas of the face on the canvas, in pixels. */
function boxesOf({ canvas, head }: Setting) {
  const { x, y } = canvas.view;
  const scale = scaleOf(canvas);
  // Goes from head to drawing to whole pixels. Rounding matters, because boxes serve as array
  // bounds.
  const at = (across: number, down: number) => {
    const [left, top] = pointIn(head, across, down);
    return [Math.round((left - x) * scale), Math.round((top - y) * scale)] as const;
  };
  const boxOf = ([x0, y0, x1, y1]: Box): Box => {
    // Mirroring swaps the corners and leaning tilts them, so the box is taken around all four.
    const corners = [at(x0, y0), at(x1, y0), at(x0, y1), at(x1, y1)];
    const [across, down] = [corners.map(([left]) => left), corners.map(([, top]) => top)];
    return [Math.min(...across), Math.min(...down), Math.max(...across), Math.max(...down)];
  };
  const [x0, y0, x1, y1] = EYES;
  return {
    whole: [0, 0, canvas.width, canvas.height] satisfies Box,
    features: boxOf(FEATURES),
    eyes: boxOf(EYES),
    mouth: boxOf(MOUTH),
    eachEye: [boxOf([x0, y0, BETWEEN_EYES, y1]), boxOf([BETWEEN_EYES, y0, x1, y1])],
    middle: at(-14, 20),
    /** The length of one unit of the head, in pixels. */
    scale: scale * Math.hypot(head[0], head[1]),
  };
}

const sizeOf = ([x0, y0, x1, y1]: Box) => [x1 - x0, y1 - y0] as const;

/**
 * Keeps the scale of the canvas: at 2 pixels per unit, a box 200 wide starting at 100 shows 100
 * units from 50 onwards.
 */
function partOf(canvas: Frame, box: Box): Frame {
  const [width, height] = sizeOf(box);
  const { x, y } = canvas.view;
  const scale = scaleOf(canvas);
  const view = { x: x + box[0] / scale, y: y + box[1] / scale, width: width / scale };
  return { width, height, view };
}

/** Calls `each` for every pixel that is in both the layer and the region. */
function overlap({ box }: Layer, region: Box, each: (from: number, to: number) => void): void {
  const [width] = sizeOf(region);
  const [layerWidth] = sizeOf(box);
  // Where the boxes don't meet, the loops don't run.
  for (let y = Math.max(box[1], region[1]); y < Math.min(box[3], region[3]); y++) {
    for (let x = Math.max(box[0], region[0]); x < Math.min(box[2], region[2]); x++) {
      each(
        4 * ((y - box[1]) * layerWidth + x - box[0]),
        4 * ((y - region[1]) * width + x - region[0]),
      );
    }
  }
}

/** Combines layers, the last on top. */
function flatten(layers: readonly Layer[], region: Box): Uint8Array {
  const [width, height] = sizeOf(region);
  // Starts out transparent. The clamped array also rounds what is stored, where a plain one would
  // cut off fractions.
  const pixels = new Uint8ClampedArray(4 * width * height);
  for (const layer of layers) {
    overlap(layer, region, (from, to) => {
      const above = (layer.pixels[from + 3] ?? 0) / 255;
      // Besides saving work, this avoids dividing by zero where both pixels are transparent.
      if (above === 0) return;
      const below = ((pixels[to + 3] ?? 0) / 255) * (1 - above);
      const alpha = above + below;
      for (let c = 0; c < 3; c++) {
        // Colours are weighted by alpha and divided by the total, as they aren't premultiplied.
        // For 200 over 80, both half opaque: (200 × 0.5 + 80 × 0.25) / 0.75 = 160.
        pixels[to + c] =
          ((layer.pixels[from + c] ?? 0) * above + (pixels[to + c] ?? 0) * below) / alpha;
      }
      pixels[to + 3] = 255 * alpha;
    });
  }
  return new Uint8Array(pixels.buffer);
}

/** Removes the pixels that the layers cover. */
function cutOut(pixels: Uint8Array, layers: readonly Layer[], region: Box): Uint8Array {
  // Changes the given array in place, and only its alpha: 200 under a layer of alpha 51 becomes
  // 160.
  for (const layer of layers) {
    overlap(layer, region, (from, to) => {
      const alpha = (pixels[to + 3] ?? 0) * (1 - (layer.pixels[from + 3] ?? 0) / 255);
      pixels[to + 3] = Math.round(alpha);
    });
  }
  return pixels;
}
