import { mkdirSync, writeFileSync } from 'node:fs';
import sharp from 'sharp';
import { ROOM_TIMES, type RoomTime } from '#shared/rooms/names';
import { settleItems } from '#shared/rooms/placement/settle';
import { defaultRoomState, type RoomState } from '#shared/rooms/state';
import { box, closed, ellipse } from '../kit/curve';
import { fill } from '../kit/paint';
import { composeRoom, readPack } from './preview';

// Draws a furnished room: `npx tsx art/rooms/showPack.ts cozy FOLDER [scale] [sample] [time]`.

const [, , id = 'cozy', folder = '/tmp/rooms', scale = '0.5', only = '', hour = ''] = process.argv;

/** A figure as tall as the companion. */
const FIGURE = `<svg xmlns="http://www.w3.org/2000/svg" width="410" height="820" viewBox="0 0 410 820">${[
  fill(box(158, 590, 38, 190, 8) + box(214, 590, 38, 190, 8), '#3b3a48'),
  fill(box(146, 752, 56, 62, 16) + box(208, 752, 56, 62, 16), '#a85a38'),
  fill(closed('136,500! 274,500! 300,664! 110,664!'), '#2f5a68'),
  fill(
    closed(
      '110,330 160,296 250,296 300,330 322,470 310,540 292,530 280,520! 130,520! 118,530 100,540 88,470',
    ),
    '#f3e6c4',
  ),
  fill(closed('205,0 100,60 84,180 90,270 205,290 320,270 326,180 310,60'), '#5a3540'),
  fill(ellipse(205, 176, 84, 92), '#f4cfae'),
  fill(closed('116,150 150,70 205,52 262,70 296,150 250,116 205,110 158,118'), '#5a3540'),
  fill(ellipse(174, 190, 8, 11) + ellipse(236, 190, 8, 11), '#33242c'),
].join('')}</svg>`;

mkdirSync(folder, { recursive: true });
const figure = await sharp(Buffer.from(FIGURE)).png().toBuffer();
const manifest = readPack(id);
const { SAMPLES } = (await import(`./${id}/samples`)) as {
  SAMPLES: Record<string, Partial<RoomState>>;
};
/** Each item at its starting place. */
const items = manifest.components.flatMap(({ id, slot, box }) =>
  slot === 'item' && box ? [{ id, x: box[0] + box[2] / 2, y: box[1] + box[3] }] : [],
);
for (const [name, sample] of Object.entries({ ...SAMPLES, everything: { items } })) {
  if (!name.includes(only)) continue;
  for (const time of ROOM_TIMES.filter((each: RoomTime) => each.includes(hour))) {
    const state = settleItems(manifest, { ...defaultRoomState(manifest.id), ...sample });
    const picture = await composeRoom(manifest, state, time, Number(scale), figure);
    writeFileSync(`${folder}/${id}-${name}-${time}.png`, picture);
  }
}
