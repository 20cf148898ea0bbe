import type { RigLayer, RigSpec } from '#shared/faces/storedAvatar';
import { Blinker } from '../../idle/blinker';
import { GazeDriver } from '../../idle/gaze';
import { type Acting, type Model, pixelRatio, placeIn, type StoredModel } from '../model';

const BREATH = { periodMs: 1600, depth: 0.0015 };
const MAX_STEP_S = 0.05;
/** Eyes and mouths that are less open than this show their closed picture. */
const CLOSED_BELOW = 0.35;

interface Layer extends RigLayer {
  image?: ImageBitmap;
  open?: ImageBitmap;
  closed?: ImageBitmap;
  /** The current swing of the layer. */
  swing: { x: Swing; y: Swing };
}

interface Swing {
  at: number;
  speed: number;
}

export async function openRig(host: HTMLElement, stored: StoredModel): Promise<Model> {
  const { entry } = stored.manifest;
  const folder = entry.slice(0, entry.lastIndexOf('/') + 1);
  const read = (path: string, errorMessage: string) => {
    const file = stored.files.find((it) => it.path === path);
    if (!file) throw new Error(errorMessage);
    return file.bytes as Uint8Array<ArrayBuffer>;
  };
  const rig: RigSpec = JSON.parse(new TextDecoder().decode(read(entry, 'rig entry missing')));
  const decode = async (ref: string) =>
    createImageBitmap(new Blob([read(folder + ref, `rig image missing: ${ref}`)]));
  const pictures = new Map<string, Promise<ImageBitmap>>();
  const picture = (ref: string) => {
    const decoded = pictures.get(ref) ?? decode(ref);
    pictures.set(ref, decoded);
    return decoded;
  };
  const layers = await Promise.all(
    rig.layers
      .toSorted((a, b) => a.z - b.z)
      .map(async (layer): Promise<Layer> => {
        const { src, states } = layer;
        const refs = [src, states?.open, states?.closed];
        const [image, open, closed] = await Promise.all(refs.map((ref) => ref && picture(ref)));
        const atRest = () => ({ at: 0, speed: 0 });
        return {
          ...layer,
          image: image || undefined,
          open: open || undefined,
          closed: closed || undefined,
          swing: { x: atRest(), y: atRest() },
        };
      }),
  );
  return new RigModel(host, rig.canvas, layers);
}

/** A figure made of layered pictures that shift as the head turns. */
class RigModel implements Model {
  private readonly canvas = document.createElement('canvas');
  private readonly context: CanvasRenderingContext2D;
  private readonly driver = new GazeDriver(performance.now());
  private readonly blinker = new Blinker(performance.now());

  constructor(
    private readonly host: HTMLElement,
    private readonly size: RigSpec['canvas'],
    private readonly layers: readonly Layer[],
  ) {
    const context = this.canvas.getContext('2d');
    if (!context) throw new Error('no 2d context');
    this.context = context;
    this.canvas.style.cssText = 'width: 100%; height: 100%';
    host.append(this.canvas);
  }

  draw(now: number, dt: number, { speaking, mouth, cursor, camera }: Acting): void {
    const { context, canvas, host, driver, blinker } = this;
    const [width, height] = this.size;
    const { headX, headY } = driver.update(now, { cursor, engaged: speaking });
    const breath = Math.sin(now / BREATH.periodMs) * height * BREATH.depth;
    const head = {
      x: headX * 1.8 * width * 0.02,
      y: headY * 1.8 * height * 0.011 + breath,
    };

    const box = {
      width: Math.max(1, Math.round(host.clientWidth * pixelRatio())),
      height: Math.max(1, Math.round(host.clientHeight * pixelRatio())),
    };
    // Setting the size clears the canvas, so do it only when necessary.
    if (canvas.width !== box.width) canvas.width = box.width;
    if (canvas.height !== box.height) canvas.height = box.height;
    const { scale, x, y } = placeIn({ width, height }, box, camera);
    context.resetTransform();
    context.imageSmoothingQuality = 'high';
    context.clearRect(0, 0, box.width, box.height);
    context.setTransform(scale, 0, 0, scale, x - (width / 2) * scale, y - (height / 2) * scale);

    const eyes = 1 - blinker.lid(now);
    for (const layer of this.layers) {
      const share = layer.group === 'head' ? 1 : (layer.sway ?? 0);
      const offset = {
        x: head.x * share,
        y: head.y * share + (layer.group === 'head' ? 0 : breath / 2),
      };
      const at = layer.physics ? swing(layer, layer.physics, offset, dt) : offset;
      if (layer.states) this.drawPatch(layer, at, /eye/i.test(layer.id) ? eyes : mouth);
      else if (layer.image) context.drawImage(layer.image, at.x, at.y);
    }
  }

  dispose(): void {
    for (const { image, open, closed } of this.layers) {
      for (const picture of [image, open, closed]) picture?.close();
    }
    this.canvas.remove();
  }

  private drawPatch(layer: Layer, at: { x: number; y: number }, opening: number): void {
    const [left = 0, top = 0, right = 0, bottom = 0] = layer.box ?? [];
    const [width, height] = [right - left, bottom - top];
    const [x, y] = [left + at.x, top + at.y];
    if (opening < CLOSED_BELOW) {
      if (layer.closed) this.context.drawImage(layer.closed, x, y, width, height);
      return;
    }
    const openHeight = height * (0.55 + 0.45 * opening);
    if (layer.open)
      this.context.drawImage(layer.open, x, y + (height - openHeight) * 0.6, width, openHeight);
  }
}

function swing(
  layer: Layer,
  physics: NonNullable<RigLayer['physics']>,
  target: { x: number; y: number },
  dt: number,
): { x: number; y: number } {
  const { x, y } = layer.swing;
  swingStep(x, target.x, physics, dt);
  swingStep(y, target.y, physics, dt);
  return { x: x.at, y: y.at };
}

function swingStep(
  swing: Swing,
  target: number,
  { k, c }: { k: number; c: number },
  dtMs: number,
): void {
  const dt = Math.min(dtMs / 1000, MAX_STEP_S);
  swing.speed = (swing.speed + (target - swing.at) * k * dt) * Math.exp(-c * dt);
  swing.at += swing.speed * dt;
}
