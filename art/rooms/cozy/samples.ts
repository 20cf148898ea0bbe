import type { RoomState } from '#shared/rooms/state';

/** Rooms to look at while the pack is being drawn. */
export const SAMPLES: Record<string, Partial<RoomState>> = {
  full: {},
  first: {
    slots: {
      view: { id: 'view_blank' },
      shell: { id: 'blank_room' },
      chair: { id: 'plain_armchair' },
      rug: { id: null },
      curtains: { id: null },
      shelf: { id: null },
      bed: { id: null },
      lamp: { id: null },
    },
  },
};
