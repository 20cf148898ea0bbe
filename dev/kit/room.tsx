import { StrictMode } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { parseRoomManifest } from '#shared/rooms/manifest';
import { defaultRoomState, type RoomState } from '#shared/rooms/state';
import cozy from '../../resources/kezlink-packs/cozy/manifest.json?url';
import type { RoomCanvasProps } from '../../src/renderer/src/room/canvas/props';
import { RoomCanvas } from '../../src/renderer/src/room/canvas/RoomCanvas';

// A room as the program draws it, of a state in the address: `/room.html?{"time":"night"}`.

const packs = cozy.slice(0, cozy.lastIndexOf('cozy/'));
const readPack = async (id: string) => {
  const manifest = parseRoomManifest(await (await fetch(`${packs}${id}/manifest.json`)).json());
  if (!manifest) throw new Error(`The manifest of ${id} is refused.`);
  const resolveUrl = (path: string) =>
    packs + (path.startsWith('_shared/') ? path : `${id}/${path}`);
  return { manifest, resolveUrl };
};
const read = new Map<string, ReturnType<typeof readPack>>();
let root: Root | undefined;
let shown = 0;

/** Shows a room, and answers once it is drawn. */
async function showRoom(state: Partial<RoomState>, props: Partial<RoomCanvasProps> = {}) {
  const whole = { ...defaultRoomState(), ...state };
  const pack = read.get(whole.preset) ?? readPack(whole.preset);
  read.set(whole.preset, pack);
  const loaded = await pack;
  root ??= createRoot(document.getElementById('root') as HTMLElement);
  await new Promise<void>((onReady) => {
    root?.render(
      <StrictMode>
        <RoomCanvas key={++shown} {...loaded} state={whole} onReady={onReady} {...props} />
      </StrictMode>,
    );
  });
}

Object.assign(window, { showRoom });
const asked = decodeURIComponent(location.search.slice(1));
void showRoom(asked ? JSON.parse(asked) : {}, { stage: { height: 0.7, maxHeight: 0.8 } });
