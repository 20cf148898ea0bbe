import sharp, { type Sharp } from 'sharp';
import type { AvatarManifest, AvatarModelFile, RigSpec } from '#shared/faces/storedAvatar';
import { drawClothes } from '../art/head/clothes';
import { EXPRESSIONS, type Expression } from '../art/head/expressions';
import { drawNeck, skinOf } from '../art/head/face';
import { drawHead } from '../art/head/head';
import { closed } from '../art/kit/curve';
import { GOUACHE, group, shape } from '../art/kit/paint';
import { difference, type Frame, render } from '../art/kit/picture';
import { BUILT_INS } from '../art/people/builtIns';
import type { Person } from '../art/people/person';
import { type Quad, type StandInModel, standInMoc } from '../platform/live2d-core/core';

// Sample avatars like those that users import, for work on them: a layered rig, and a model for the
// stand-in for Live2D's runtime.

export interface SampleAvatar {
  manifest: AvatarManifest;
  files: AvatarModelFile[];
}

const FRAME: Frame = { width: 480, height: 640, view: { x: -191, y: -232, width: 400 } };
const { width, height } = FRAME;
const WHOLE = { left: 0, top: 0, width, height };
const FACE = { left: 83, top: 236, width: 256, height: 186 };

/** The areas of the eyes and the mouth, which change separately. */
const EYES = { ...FACE, height: 110 };
const MOUTH = { ...FACE, top: 354, height: 68 };

/** Enough for this bust. More would take longer to draw. */
const MARGIN = 50;
const draw = (drawing: string) => render(drawing, FRAME, GOUACHE, MARGIN);

async function drawPictures({ head, clothes }: Pick<Person, 'head' | 'clothes'>) {
  const face = (change: Partial<Expression> = {}) =>
    draw(drawHead(head, { ...EXPRESSIONS.neutral, gaze: { open: 0 }, ...change }).front);
  const asleep = await face();
  const patch = async (change: Partial<Expression>, part: typeof FACE) => {
    const changed = await difference(asleep.clone(), await face(change));
    return sharp(await changed.png().toBuffer()).extract(part);
  };
  const body = drawNeck(skinOf(head.skin), 0.6 + 0.4 * clothes.broad) + drawClothes(clothes);
  const star = shape(
    closed('0,-22! 6,-7! 22,-6! 9,4! 14,20! 0,11! -14,20! -9,4! -22,-6! -6,-7!'),
    '#F7BD4A',
  );
  return {
    hair: await draw(drawHead(head, EXPRESSIONS.neutral).behind),
    body: await draw(body),
    head: asleep,
    eyes: await patch({ gaze: { open: 1 } }, EYES),
    smile: await patch({ mouth: 'smile' }, MOUTH),
    frown: await patch({ mouth: 'frown' }, MOUTH),
    mouth: await patch({ mouth: 'talk' }, MOUTH),
    star: await draw(group(star, 'translate(78 -96)')),
  };
}
let drawn: ReturnType<typeof drawPictures> | undefined;
const pictures = () => {
  drawn ??= drawPictures(BUILT_INS.zidu);
  return drawn;
};
type Name = keyof Awaited<ReturnType<typeof pictures>>;

const png = async (picture: Sharp) => new Uint8Array(await picture.png().toBuffer());
const json = (value: unknown) => new TextEncoder().encode(JSON.stringify(value));

const storedAs = (
  files: Record<string, Uint8Array>,
  more: Pick<AvatarManifest, 'name' | 'entry'> & Partial<AvatarManifest>,
): SampleAvatar => ({
  manifest: {
    version: 2,
    importedAt: new Date(0).toISOString(),
    bytes: 0,
    expressions: [],
    emotions: {},
    ...more,
  },
  files: Object.entries(files).map(([path, bytes]) => ({ path, bytes })),
});

export async function sampleRig(person?: Person): Promise<SampleAvatar> {
  const drawn = await (person ? drawPictures(person) : pictures());
  const nothing = await png(drawn.star.clone().extract({ left: 0, top: 0, width: 1, height: 1 }));
  const box = ({ left, top, width, height }: typeof FACE): [number, number, number, number] => [
    left,
    top,
    left + width,
    top + height,
  ];
  const rig: RigSpec = {
    canvas: [width, height],
    layers: [
      { id: 'hair', z: -1, src: 'hair.png', group: 'head' },
      { id: 'body', z: 0, src: 'body.png', sway: 0.25 },
      { id: 'head', z: 1, src: 'head.png', group: 'head' },
      {
        id: 'eyes',
        z: 2,
        group: 'head',
        box: box(EYES),
        states: { open: 'eyes.png', closed: 'nothing.png' },
      },
      {
        id: 'mouth',
        z: 3,
        group: 'head',
        box: box(MOUTH),
        states: { open: 'mouth.png', closed: 'nothing.png' },
      },
      { id: 'star', z: 4, src: 'star.png', group: 'head', physics: { k: 90, c: 5 } },
    ],
  };
  const files: Record<string, Uint8Array> = { 'rig.json': json(rig), 'nothing.png': nothing };
  for (const name of ['hair', 'body', 'head', 'eyes', 'mouth', 'star'] as const) {
    files[`${name}.png`] = await png(drawn[name]);
  }
  return storedAs(files, { kind: 'rig', name: 'A rig', entry: 'rig.json' });
}

const parameter = (id: string, min: number, max: number, value = 0) => ({ id, min, max, value });

export async function sampleLive2D(): Promise<SampleAvatar> {
  const drawn = await pictures();
  const names = Object.keys(drawn) as Name[];
  const turn: Quad['follows'] = [
    { parameter: 'ParamAngleX', x: 0.6 },
    { parameter: 'ParamAngleY', y: -0.45 },
  ];
  const quad = (name: Name, place = WHOLE, more: Partial<Quad> = {}): Quad => ({
    id: name,
    texture: names.indexOf(name),
    from: [0, 0, 1, 1],
    to: [place.left, place.top, place.left + place.width, place.top + place.height],
    follows: turn,
    ...more,
  });
  /** Visible only while a parameter is raised. */
  const shownBy = (id: string, high = 0) => ({
    opacity: 0,
    follows: [...turn, { parameter: id, opacity: 1 }, { parameter: id, high }],
  });
  const model: StandInModel = {
    width,
    height,
    parameters: [
      parameter('ParamAngleX', -30, 30),
      parameter('ParamAngleY', -30, 30),
      parameter('ParamBodyAngleX', -10, 10),
      parameter('ParamEyeLOpen', 0, 1, 1),
      parameter('ParamA', 0, 1),
      parameter('ParamSmile', 0, 1),
      parameter('ParamFrown', 0, 1),
      parameter('ParamStar', 0, 1),
    ],
    quads: [
      quad('hair'),
      quad('body', WHOLE, { follows: [{ parameter: 'ParamBodyAngleX', x: 1 }] }),
      quad('head'),
      quad('eyes', EYES, {
        follows: [...turn, { parameter: 'ParamEyeLOpen', opacity: 1, high: 0.5 }],
      }),
      quad('smile', MOUTH, shownBy('ParamSmile')),
      quad('frown', MOUTH, shownBy('ParamFrown')),
      quad('mouth', MOUTH, {
        opacity: 0,
        follows: [...turn, { parameter: 'ParamA', opacity: 5, high: 0.3 }],
      }),
      quad('star', WHOLE, shownBy('ParamStar')),
    ],
  };
  const expressions = { Smile: 'ParamSmile', Sad: 'ParamFrown', Star: 'ParamStar' };
  const listed = Object.keys(expressions).map((name) => ({ name, file: `${name}.exp3.json` }));
  const files: Record<string, Uint8Array> = {
    'sample.moc3': standInMoc(model),
    'sample.model3.json': json({
      Version: 3,
      FileReferences: {
        Moc: 'sample.moc3',
        Textures: names.map((name) => `${name}.png`),
        Expressions: listed.map(({ name, file }) => ({ Name: name, File: file })),
      },
      Groups: [
        { Target: 'Parameter', Name: 'EyeBlink', Ids: ['ParamEyeLOpen'] },
        { Target: 'Parameter', Name: 'LipSync', Ids: ['ParamA'] },
      ],
    }),
  };
  for (const name of names) files[`${name}.png`] = await png(drawn[name]);
  for (const [name, id] of Object.entries(expressions)) {
    files[`${name}.exp3.json`] = json({
      Type: 'Live2D Expression',
      Parameters: [{ Id: id, Value: 1, Blend: 'Add' }],
    });
  }
  return storedAs(files, {
    name: 'A model',
    entry: 'sample.model3.json',
    expressions: listed,
    emotions: { happy: 'Smile', sad: 'Sad' },
  });
}
