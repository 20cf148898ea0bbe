import { mkdirSync, writeFileSync } from 'node:fs';
import sharp, { type OverlayOptions } from 'sharp';
import { roomDrawPlan } from '#shared/rooms/drawing/plan';
import type { RoomManifest } from '#shared/rooms/manifest';
import { ROOM_TIMES, type RoomTime } from '#shared/rooms/names';
import { patternsFor } from '#shared/rooms/resolve';
import { defaultRoomState, type RoomState, type SlotChoice } from '#shared/rooms/state';
import { PACKS } from './pack';
import { dyed, glowing, readPack } from './preview';

// Draws every piece of a pack in all its variants, at each time of day: `npx tsx
// art/rooms/sheets.ts cozy FOLDER [part of a path] [width of a cell]`.

const [, , id = 'cozy', folder = '/tmp/rooms', only = '', cell = '170'] = process.argv;
const SIZE = Number(cell);
const ROWS = 18;
const GROUND: Record<RoomTime, string> = { day: '#d9d3c9', dusk: '#8d6870', night: '#2d2b40' };

type Component = RoomManifest['components'][number];
type Variant = Pick<SlotChoice, 'tint' | 'pattern' | 'accent' | 'cycle'>;

const manifest = readPack(id);

/** Returns the variants: the default, each colour, each pattern, and changing colours. */
function variantsOf(component: Component): Variant[] {
  const { tintable, swatches = [], cycle } = component;
  if (!tintable) return [{}];
  return [
    {},
    ...swatches.map((tint) => ({ tint, pattern: 'plain' })),
    ...patternsFor(manifest, component).map((pattern) => ({ pattern: pattern.id })),
    ...(cycle ? [{ cycle }] : []),
  ];
}

function stateWith({ id: piece, slot }: Component, variant: Variant): RoomState {
  const state = defaultRoomState(manifest.id);
  if (slot !== 'item') return { ...state, slots: { [slot]: { id: piece, ...variant } } };
  return { ...state, items: [{ id: piece, x: 1280, y: 1330, ...variant }] };
}

async function drawCell(component: Component, variant: Variant, time: RoomTime) {
  const plan = roomDrawPlan(manifest, stateWith(component, variant), time);
  const layer = plan.layers.find(
    (each) => each.kind !== 'avatar' && each.component.id === component.id,
  );
  if (!layer || layer.kind === 'avatar') throw new Error(`${component.id} isn't shown.`);
  const at = `${PACKS}/${id}`;
  const painted = await (await dyed(at, layer)).png().toBuffer();
  const glow = plan.glows.find(({ owner }) => owner === layer);
  const { width, height } = await sharp(painted).metadata();
  const light: OverlayOptions[] = [];
  if (glow) {
    const shining = (await glowing(at, glow)).resize(width, height, { fit: 'fill' });
    light.push({ input: await shining.png().toBuffer(), blend: 'screen' });
  }
  const ground = { width, height, channels: 3, background: GROUND[time] } as const;
  const whole = await sharp({ create: ground })
    .composite([{ input: painted }, ...light])
    .png()
    .toBuffer();
  const fit = { fit: 'contain', background: GROUND[time] } as const;
  return sharp(whole)
    .resize(SIZE - 4, SIZE - 4, fit)
    .png()
    .toBuffer();
}

mkdirSync(folder, { recursive: true });
const rows = manifest.components
  .filter((component) => `${component.slot}/${component.id}`.includes(only))
  .flatMap((component) => ROOM_TIMES.map((time) => ({ component, time })));
for (let page = 0; page * ROWS < rows.length; page++) {
  const shown = rows.slice(page * ROWS, (page + 1) * ROWS);
  const cells = await Promise.all(
    shown.flatMap(({ component, time }, row) =>
      variantsOf(component).map(async (variant, column) => ({
        input: await drawCell(component, variant, time),
        left: column * SIZE,
        top: row * SIZE,
      })),
    ),
  );
  const width = Math.max(...cells.map(({ left }) => left)) + SIZE;
  const height = shown.length * SIZE;
  const sheet = sharp({ create: { width, height, channels: 3, background: '#18171c' } });
  const names = [...new Set(shown.map(({ component }) => component.id))];
  const path = `${folder}/${id}-sheet-${page + 1}.png`;
  writeFileSync(path, await sheet.composite(cells).png().toBuffer());
  console.log(path, names.join(' '));
}
