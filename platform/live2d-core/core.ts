/**
 * A stand-in for Live2D's runtime, which can't be included here. It has the parts of
 * `window.Live2DCubismCore` that the page's Live2D library uses, and reads only models of
 * `standInMoc`.
 */

/** How a quad changes for each unit by which a parameter differs from its default. */
interface Follow {
  parameter: string;
  /** In pixels of the canvas. */
  x?: number;
  y?: number;
  /** How much taller the quad gets, as a share of its height. It grows around its middle. */
  high?: number;
  opacity?: number;
}

/**
 * A part of a texture, drawn on a part of the canvas. Both areas are left, top, right and bottom.
 */
export interface Quad {
  id: string;
  texture: number;
  /** In shares of the texture's size. `to` is in pixels of the canvas. */
  from: readonly [number, number, number, number];
  to: readonly [number, number, number, number];
  opacity?: number;
  follows?: readonly Follow[];
}

export interface StandInModel {
  width: number;
  height: number;
  parameters: readonly { id: string; min: number; max: number; value: number }[];
  quads: readonly Quad[];
}

const MAGIC = 'MOC3';

/** Writes a model as a file. */
export const standInMoc = (model: StandInModel): Uint8Array =>
  new TextEncoder().encode(MAGIC + JSON.stringify(model));

function read(bytes: ArrayBuffer): StandInModel | null {
  const text = new TextDecoder().decode(bytes);
  if (!text.startsWith(`${MAGIC}{`)) return null;
  return JSON.parse(text.slice(MAGIC.length));
}

class Moc {
  model: StandInModel | null = null;
  static fromArrayBuffer(bytes: ArrayBuffer): Moc | null {
    const moc = new Moc();
    moc.model = read(bytes);
    return moc.model && moc;
  }
  hasMocConsistency(bytes: ArrayBuffer): number {
    return read(bytes) ? 1 : 0;
  }
  _release(): void {}
}

const VERSION = 5 << 24;
const MOC_VERSION = 1;
/** Marks every drawable as visible and changed. */
const FLAGS = 0xff;

class Model {
  readonly canvasinfo;
  readonly parameters;
  readonly parts;
  readonly drawables;

  constructor(private readonly model: StandInModel) {
    const { width, height, parameters, quads } = model;
    const floats = (values: readonly number[]) => Float32Array.from(values);
    const each = <T>(value: T) => quads.map(() => value);
    this.canvasinfo = {
      CanvasWidth: width,
      CanvasHeight: height,
      CanvasOriginX: width / 2,
      CanvasOriginY: height / 2,
      PixelsPerUnit: width,
    };
    this.parameters = {
      count: parameters.length,
      ids: parameters.map(({ id }) => id),
      minimumValues: floats(parameters.map(({ min }) => min)),
      maximumValues: floats(parameters.map(({ max }) => max)),
      defaultValues: floats(parameters.map(({ value }) => value)),
      values: floats(parameters.map(({ value }) => value)),
      types: new Int32Array(parameters.length),
      repeats: new Int32Array(parameters.length),
      keyCounts: new Int32Array(parameters.length),
      keyValues: parameters.map(() => floats([])),
    };
    this.parts = {
      count: 1,
      ids: ['PartAll'],
      opacities: floats([1]),
      parentIndices: Int32Array.of(-1),
    };
    this.drawables = {
      count: quads.length,
      ids: quads.map(({ id }) => id),
      constantFlags: Uint8Array.from(each(4)),
      dynamicFlags: Uint8Array.from(each(FLAGS)),
      textureIndices: Int32Array.from(quads, ({ texture }) => texture),
      drawOrders: Int32Array.from(quads.keys()),
      renderOrders: Int32Array.from(quads.keys()),
      opacities: floats(each(1)),
      maskCounts: Int32Array.from(each(0)),
      masks: quads.map(() => new Int32Array()),
      vertexCounts: Int32Array.from(each(4)),
      vertexPositions: quads.map(() => new Float32Array(8)),
      vertexUvs: quads.map(({ from: [left, top, right, bottom] }) =>
        floats([left, 1 - top, right, 1 - top, left, 1 - bottom, right, 1 - bottom]),
      ),
      indexCounts: Int32Array.from(each(6)),
      indices: quads.map(() => Uint16Array.of(0, 2, 1, 1, 2, 3)),
      multiplyColors: floats(quads.flatMap(() => [1, 1, 1, 1])),
      screenColors: floats(quads.flatMap(() => [0, 0, 0, 1])),
      parentPartIndices: Int32Array.from(each(0)),
      resetDynamicFlags() {},
    };
    this.update();
  }

  static fromMoc({ model }: Moc): Model | null {
    return model && new Model(model);
  }

  update(): void {
    const { width, height, quads } = this.model;
    for (const [i, { to, opacity = 1, follows = [] }] of quads.entries()) {
      let [x, y, high, shown] = [0, 0, 1, opacity];
      for (const follow of follows) {
        const away = this.away(follow.parameter);
        x += away * (follow.x ?? 0);
        y += away * (follow.y ?? 0);
        high += away * (follow.high ?? 0);
        shown += away * (follow.opacity ?? 0);
      }
      const middle = (to[1] + to[3]) / 2;
      const across = (at: number) => (at + x - width / 2) / width;
      const down = (at: number) => (height / 2 - (middle + (at - middle) * high + y)) / width;
      const [left, top, right, bottom] = [across(to[0]), down(to[1]), across(to[2]), down(to[3])];
      this.drawables.vertexPositions[i]?.set([left, top, right, top, left, bottom, right, bottom]);
      this.drawables.opacities[i] = Math.min(Math.max(shown, 0), 1);
    }
  }

  release(): void {}

  private away(id: string): number {
    const { ids, values, defaultValues } = this.parameters;
    const at = ids.indexOf(id);
    return (values[at] ?? 0) - (defaultValues[at] ?? 0);
  }
}

const hasBit = (bit: number) => (flags: number) => (flags & (1 << bit)) !== 0;

export const core = {
  Version: {
    csmGetVersion: () => VERSION,
    csmGetLatestMocVersion: () => MOC_VERSION,
    csmGetMocVersion: () => MOC_VERSION,
  },
  Logging: { csmSetLogFunction() {}, csmGetLogFunction: () => () => {} },
  Memory: { initializeAmountOfMemory() {} },
  Moc,
  Model,
  Utils: {
    hasBlendAdditiveBit: hasBit(0),
    hasBlendMultiplicativeBit: hasBit(1),
    hasIsDoubleSidedBit: hasBit(2),
    hasIsInvertedMaskBit: hasBit(3),
    hasIsVisibleBit: hasBit(0),
    hasVisibilityDidChangeBit: hasBit(1),
    hasOpacityDidChangeBit: hasBit(2),
    hasDrawOrderDidChangeBit: hasBit(3),
    hasRenderOrderDidChangeBit: hasBit(4),
    hasVertexPositionsDidChangeBit: hasBit(5),
    hasBlendColorDidChangeBit: hasBit(6),
  },
};
