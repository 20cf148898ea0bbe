import { parseRoomManifest, type RoomManifest } from './manifest';
import { defaultRoomState, type RoomState } from './state';

const picture = (id: string) => ({ day: { src: `${id}.webp` } });
const tinted = (id: string) => ({ day: { src: `${id}.webp`, mask: `${id}_mask.webp` } });

/** Returns a small room with a bed that blocks the floor, and a shelf with two boards. */
export const testPack = () => ({
  format: 'kez-room',
  version: 1,
  id: 'cozy',
  place: 'a cosy attic',
  canvas: [1000, 600],
  avatar: { x: 500, y: 580, height: 300 },
  slots: {
    view: { z: 0, options: ['lake'] },
    shell: { z: 10, options: ['timber'] },
    bed: { z: 30, options: ['quilt', 'bench'], optional: true },
    shelf: { z: 20, options: ['plank', 'bookcase'], optional: true },
    lamp: { z: 40, options: ['lamp'], optional: true },
  },
  components: [
    {
      id: 'lake',
      slot: 'view',
      name: 'Lake',
      box: [300, 50, 200, 150],
      frames: { day: { src: 'lake.webp', particles: [{ kind: 'rain' }, { kind: 'dust' }] } },
    },
    {
      id: 'timber',
      slot: 'shell',
      name: 'Timber gable',
      frames: tinted('timber'),
      tintable: true,
      patternSurface: 'walls',
    },
    {
      id: 'quilt',
      slot: 'bed',
      name: 'Quilt bed',
      frames: tinted('quilt'),
      tintable: true,
      defaultTint: '#c97e62',
      patternSurface: 'bedding',
      defaultPattern: 'gingham',
      blocks: {
        floor: [
          [
            [0, 450],
            [300, 450],
            [300, 600],
            [0, 600],
          ],
        ],
      },
    },
    { id: 'bench', slot: 'bed', name: 'Bench', frames: picture('bench') },
    {
      id: 'plank',
      slot: 'shelf',
      name: 'Plank shelf',
      frames: picture('plank'),
      surfaceLines: [[600, 150, 900, 150]],
      surfaceTops: [
        {
          area: [
            [600, 250],
            [900, 250],
            [900, 290],
            [600, 290],
          ],
          lip: [
            [600, 290],
            [900, 290],
            [900, 310],
            [600, 310],
          ],
          sink: 6,
        },
      ],
    },
    { id: 'bookcase', slot: 'shelf', name: 'Bookcase', frames: picture('bookcase') },
    {
      id: 'lamp',
      slot: 'lamp',
      name: 'Floor lamp',
      frames: {
        day: { src: 'lamp.webp', mask: 'lamp_mask.webp', glow: 'lamp_glow.webp', glowTint: true },
      },
      tintable: true,
      defaultTint: '#ffd28a',
      cycle: true,
    },
    {
      id: 'plant',
      slot: 'item',
      name: 'Monstera',
      placement: 'floor',
      frames: picture('plant'),
      box: [400, 450, 80, 120],
      foot: 8,
    },
    {
      id: 'mug',
      slot: 'item',
      name: 'Mug',
      placement: 'surface',
      frames: tinted('mug'),
      tintable: true,
      patterns: [],
      box: [0, 0, 30, 30],
      foot: 4,
    },
    {
      id: 'clock',
      slot: 'item',
      name: 'Wall clock',
      placement: 'wall',
      frames: picture('clock'),
      box: [100, 50, 60, 60],
    },
  ],
  floorAreas: [
    [
      [0, 400],
      [1000, 400],
      [1000, 600],
      [0, 600],
    ],
  ],
  wallAreas: [
    [
      [0, 0],
      [1000, 0],
      [1000, 400],
      [0, 400],
    ],
  ],
  horizon: 100,
});

export function testManifest(change: object = {}): RoomManifest {
  const manifest = parseRoomManifest({ ...testPack(), ...change });
  if (!manifest) throw new Error('The pack is refused.');
  return manifest;
}

/** An item on the shelf of that room. */
export const mug = { id: 'mug', x: 700, y: 154 };

export const testState = (change: Partial<RoomState> = {}): RoomState => ({
  ...defaultRoomState(),
  ...change,
});
