/*
 * Loads a face pack, starts the loop that draws it, and takes everything down again when the
 * caller's signal aborts. The manifest and the first pictures must arrive before a canvas is put
 * into the host. With `life`, WebGL is tried first, and 2D takes over if that can't start. The
 * picture cache, the senses and the loop each register their own cleanup, so an abort midway frees
 * what has been opened until then.
 */
import { filesFor } from '#shared/faces/layers';
import { PACK_VISEME_SUBS, type VisemeSubstitutions } from '#shared/faces/mouth';
import type { FacepackManifest } from '#shared/faces/pack';
import { FACE_NEUTRAL } from '#shared/faces/vocabulary';
import { kez } from '../../link/kez';
import type { FrameLoop } from '../frameLoop';
import { openSenses } from '../senses';
import { FaceGl } from './FaceGl';
import { runFlatFace } from './flatFace';
import { runGlFace } from './glFace';
import { FaceImageCache } from './imageCache';
import { hasIrises } from './irises';
import { nearestLook } from './lookChange';
import { faceRigFor } from './rig';
import type { FaceScene } from './scene';
import { type FacepackSource, ipcPackSource } from './source';

interface FaceOptions extends Pick<FaceScene, 'inputs' | 'level' | 'bands' | 'debug'> {
  characterId: string;
  source: FacepackSource | undefined;
  packId: string | undefined;
  substitutions: VisemeSubstitutions | undefined;
  /** Whether the head turns and the eyes look around, which needs WebGL. */
  life: boolean;
  /** Called with the pack before its face is shown. */
  onPack: (pack: FacepackManifest) => void;
  /** Called if the WebGL context is lost later. */
  onLost: () => void;
}

/** Shows a face in `host` until the signal aborts. */
export async function showFace(
  host: HTMLElement,
  options: FaceOptions,
  signal: AbortSignal,
): Promise<FrameLoop> {
  const { characterId, inputs, level, bands, debug } = options;
  // A given source wins over `packId`, which wins over the pack assigned to the character.
  const source = options.source ?? (await packFor(characterId, options.packId));
  const pack = await source.manifest();
  if (!pack) throw new Error('facepack manifest unavailable');
  if (!signal.aborted) options.onPack(pack);

  const images = new FaceImageCache(source);
  onEnd(signal, () => images.dispose());
  const { expression = pack.default_expression ?? FACE_NEUTRAL, pose = pack.default_pose } =
    inputs();
  const start = nearestLook(pack, expression, pose);
  await images.load(filesFor(pack, start.expression, start.pose));
  // An abort during loading ends here with a rejection, before senses or a canvas exist. Nothing
  // below awaits, so the remaining steps run in one go.
  signal.throwIfAborted();

  let loop: FrameLoop | undefined;
  // The senses open before there is a loop, so their callback does nothing until `loop` is set
  // below.
  const senses = openSenses(characterId, () => loop?.resume());
  onEnd(signal, senses.end);
  const substitutions = options.substitutions ?? PACK_VISEME_SUBS[pack.character.toLowerCase()];
  const canvas = document.createElement('canvas');
  const scene = {
    canvas,
    host,
    pack,
    images,
    start,
    substitutions,
    inputs,
    senses,
    level,
    bands,
    debug,
  };
  const shown = (options.life && runWithGl(scene, options.onLost)) || runFlat(scene);
  loop = shown;
  onEnd(signal, () => {
    shown.stop();
    host.replaceChildren();
  });
  return shown;
}

/**
 * A listener added after the abort would never be called, so in that case the cleanup runs at
 * once.
 */
const onEnd = (signal: AbortSignal, end: () => void) =>
  signal.aborted ? end() : signal.addEventListener('abort', end);

async function packFor(characterId: string, packId?: string): Promise<FacepackSource> {
  const id = packId ?? (await kez.facepackForCharacter(characterId));
  if (!id) throw new Error('no facepack for character');
  return ipcPackSource(id);
}

/**
 * Returns `undefined` if the pack lacks a box for the eyes or the mouth, or if WebGL can't start;
 * the caller then draws in 2D.
 */
function runWithGl(scene: FaceScene, onLost: () => void): FrameLoop | undefined {
  const rig = faceRigFor(scene.pack);
  const gl = rig && FaceGl.create(scene.canvas, rig, !hasIrises(scene.pack), onLost);
  if (!gl) return undefined;
  try {
    const loop = runGlFace(scene, rig, gl);
    // Only a loop that has started gets its canvas shown, so a failure in `runGlFace` leaves the
    // host as it was.
    insertCanvas(scene, 'webgl');
    return loop;
  } catch (error) {
    console.warn('[FacepackView] WebGL loop failed, drawing in 2D', error);
    gl.dispose();
    return undefined;
  }
}

function runFlat(scene: FaceScene): FrameLoop {
  // A canvas that was used for WebGL can't be used for 2D.
  const flat = { ...scene, canvas: document.createElement('canvas') };
  const loop = runFlatFace(flat);
  insertCanvas(flat, '2d');
  return loop;
}

function insertCanvas({ host, canvas }: FaceScene, renderer: string): void {
  canvas.dataset.renderer = renderer;
  host.replaceChildren(canvas);
}
