// Shows the Minecraft skins of people from all sides, beside their portraits:
//   npx tsx art/people/lookAtSkins.ts sheet.png            two dozen invented people
//   npx tsx art/people/lookAtSkins.ts sheet.png a.png …    the people in these pictures
import { readFile } from 'node:fs/promises';
import { atlasOf, drawSkin } from 'mosaicer';
import sharp from 'sharp';
import { Picture } from '../../mosaicer/picture';
import { readAppearance } from '../../mosaicer/read';
import { drawPortrait } from './portrait';

const COLUMNS = 4;
const SIDE = 256;
const PORTRAIT = 192;

async function strangers(): Promise<Buffer[]> {
  const drawn: Buffer[] = [];
  for (let i = 0; i < 24; i++) {
    drawn.push(await (await drawPortrait({}, `stranger ${i}`)).png().toBuffer());
  }
  return drawn;
}

/** Shows the portrait, then the skin from the front, the right, the back and the left. */
async function lookAt(picture: Buffer): Promise<Buffer> {
  const atlas = await atlasOf(drawSkin(readAppearance(await Picture.from(picture)), 'classic'), 8);
  const half = { left: 0, width: 2 * SIDE, height: SIDE };
  const [body, over] = await Promise.all(
    [0, SIDE].map((top) =>
      sharp(atlas)
        .extract({ ...half, top })
        .toBuffer(),
    ),
  );
  const portrait = await sharp(picture).resize(PORTRAIT, SIDE, { fit: 'contain' }).toBuffer();
  const width = PORTRAIT + 2 * SIDE;
  return sharp({ create: { width, height: SIDE + 8, channels: 3, background: '#8fa6b8' } })
    .composite([
      { input: portrait, left: 0, top: 0 },
      { input: body, left: PORTRAIT, top: 0 },
      { input: over, left: PORTRAIT, top: 0 },
    ])
    .png()
    .toBuffer();
}

const [file = 'skins.png', ...names] = process.argv.slice(2);
const pictures = names.length
  ? await Promise.all(names.map((name) => readFile(name)))
  : await strangers();
const looks: Buffer[] = [];
for (const picture of pictures) looks.push(await lookAt(picture));
await sharp(looks, { join: { across: COLUMNS } }).toFile(file);
