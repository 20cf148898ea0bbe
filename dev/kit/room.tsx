import { StrictMode } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { defaultRoomState, type RoomState } from '#shared/rooms/state';
import type { RoomCanvasProps } from '../../src/renderer/src/room/canvas/props';
import { RoomCanvas } from '../../src/renderer/src/room/canvas/RoomCanvas';
import { RoomRenderer } from '../../src/renderer/src/room/draw/renderer';
import { readPack } from './readPack';

// A room, drawn by the program's own code from a state in the address:
// `/room.html?{"time":"night"}`.

const read = new Map<string, ReturnType<typeof readPack>>();

async function furnished(change: Partial<RoomState>) {
  const state = { ...defaultRoomState(), ...change };
  const pack = read.get(state.preset) ?? readPack(state.preset);
  read.set(state.preset, pack);
  return { state, ...(await pack) };
}

let root: Root | undefined;
let shown = 0;

function render(room: Awaited<ReturnType<typeof furnished>>, props: Partial<RoomCanvasProps>) {
  root ??= createRoot(document.getElementById('root') as HTMLElement);
  root.render(
    <StrictMode>
      <RoomCanvas key={shown} {...room} {...props} />
    </StrictMode>,
  );
}

/** Draws a room, and resolves once it is visible. */
async function showRoom(change: Partial<RoomState>, props: Partial<RoomCanvasProps> = {}) {
  const room = await furnished(change);
  shown++;
  await new Promise<void>((onReady) => render(room, { onReady, ...props }));
}

/** Changes the furniture on the screen. */
const changeRoom = async (change: Partial<RoomState>) => render(await furnished(change), {});

let mixed: { renderer: RoomRenderer; canvases: HTMLCanvasElement[] } | undefined;

async function rendererOf(change: Partial<RoomState>) {
  const canvas = () => document.createElement('canvas');
  const canvases = { back: canvas(), fx: canvas(), front: canvas(), glow: canvas() };
  const renderer = await new Promise<RoomRenderer>((resolve) => {
    const made = new RoomRenderer(canvases, { onReady: () => resolve(made) });
    made.setResolution(1);
    made.setMix({ from: 'dusk', to: 'night', t: 0.5 });
    void furnished(change).then((room) =>
      made.setScene(room.manifest, room.state, room.resolveUrl),
    );
  });
  return { renderer, canvases: Object.values(canvases) };
}

/**
 * Draws a room between dusk and night. Returns how long that took, without painting the two
 * pictures.
 */
async function timeMix(change: Partial<RoomState>, t: number) {
  mixed ??= await rendererOf(change);
  const { renderer, canvases } = mixed;
  const begin = performance.now();
  renderer.setMix({ from: 'dusk', to: 'night', t });
  // Reading pixels forces the canvas to draw now.
  for (const canvas of canvases) canvas.getContext('2d')?.getImageData(0, 0, 1, 1);
  return performance.now() - begin;
}

Object.assign(window, { showRoom, changeRoom, timeMix });
const query = decodeURIComponent(location.search.slice(1));
void showRoom(query ? JSON.parse(query) : {}, { stage: { height: 0.7, maxHeight: 0.8 } });
