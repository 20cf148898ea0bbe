import { basename } from 'node:path/posix';
import type { RigLayer, RigSpec } from '#shared/faces/storedAvatar';
import { isRecord } from '#shared/json';
import { isNumber } from '#shared/numbers';
import type { Model, ModelParts } from './modelParts';
import { folderOf } from './modelPaths';

/** Limited, because every layer is drawn in each frame. */
const MAX_LAYERS = 256;

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';
const areNumbers = (value: unknown, count: number): value is number[] =>
  Array.isArray(value) && value.length === count && value.every(isNumber);

/** Parses a "rig.json". Throws if it has a fault. */
export function parseRigSpec(value: unknown): RigSpec {
  if (!isRecord(value)) throw new Error('rig.json is not an object');
  const { canvas, layers, version, name } = value;
  if (!areNumbers(canvas, 2) || !canvas.every((side) => side > 0)) {
    throw new Error('rig.json canvas must be [width, height]');
  }
  if (!Array.isArray(layers) || layers.length === 0) throw new Error('rig.json has no layers');
  if (layers.length > MAX_LAYERS) throw new Error('rig.json has too many layers');
  const ids = new Set<string>();
  return {
    canvas: canvas as RigSpec['canvas'],
    layers: layers.map((layer, i) => parseLayer(layer, i, ids)),
    ...(typeof version === 'number' && { version }),
    ...(isText(name) && { name }),
  };
}

function parseLayer(layer: unknown, index: number, ids: Set<string>): RigLayer {
  if (!isRecord(layer)) throw new Error(`layer ${index} is not an object`);
  const { id, z, src, group, sway } = layer;
  if (!isText(id)) throw new Error(`layer ${index} has no id`);
  if (ids.has(id)) throw new Error(`duplicate layer id: ${id}`);
  ids.add(id);
  if (!isNumber(z)) throw new Error(`layer ${id} has no z order`);
  const states = parseStates(id, layer);
  if (!isText(src) && !states) throw new Error(`layer ${id} has neither src nor states`);
  const physics = parsePhysics(id, layer.physics);
  return {
    id,
    z,
    ...(isText(src) && { src }),
    ...states,
    ...(typeof group === 'string' && { group }),
    ...(isNumber(sway) && { sway }),
    ...(physics && { physics }),
  };
}

function parseStates(id: string, { states, box }: Record<string, unknown>) {
  if (!isRecord(states)) return undefined;
  const { open, closed } = states;
  if (typeof open !== 'string' || typeof closed !== 'string') {
    throw new Error(`layer ${id} states need open + closed image paths`);
  }
  if (!areNumbers(box, 4)) throw new Error(`layer ${id} has states but no [x0,y0,x1,y1] box`);
  return { states: { open, closed }, box: box as [number, number, number, number] };
}

function parsePhysics(id: string, physics: unknown): RigLayer['physics'] {
  if (!isRecord(physics)) return undefined;
  const { k, c } = physics;
  if (!isNumber(k) || k <= 0 || !isNumber(c) || c < 0) {
    throw new Error(`layer ${id} physics needs k > 0 and c >= 0`);
  }
  return { k, c };
}

export function readRig(parts: ModelParts): Model | undefined {
  const depth = (path: string) => path.split('/').length;
  const [entry] = [...parts.files.keys()]
    .filter((path) => basename(path) === 'rig.json')
    .sort((a, b) => depth(a) - depth(b));
  if (entry === undefined) return undefined;
  const rig = parseRigSpec(JSON.parse(new TextDecoder().decode(parts.files.get(entry))));

  const { safe, follow, withEntry } = parts.rename(entry);
  const picture = (ref: string) => {
    parts.requirePicture(entry, ref, {
      missing: 'rig.json references missing image',
      other: 'rig.json image is not a PNG, JPEG or WebP',
    });
    return follow(ref);
  };
  for (const layer of rig.layers) {
    if (layer.src) layer.src = picture(layer.src);
    if (layer.states) {
      layer.states = { open: picture(layer.states.open), closed: picture(layer.states.closed) };
    }
  }

  return {
    kind: 'rig',
    name: rig.name ?? (basename(folderOf(entry)) || 'Rig'),
    entry: safe(entry),
    expressions: [],
    emotions: {},
    files: withEntry(rig),
  };
}
