import type { Ellipse } from './eyeFinder';
import type { FaceRig } from './rig';
import { createMesh, frag, VERT } from './shader';

type Pair = [number, number];
const NO_SHIFT = (): Pair => [0, 0];

/** How to draw one frame. Lengths are in pixels of the face pack. */
interface DrawParams {
  /** Left, top, width and height on the canvas. */
  dest: [number, number, number, number];
  /** The share of the new picture while it replaces the old one. */
  mix: number;
  /** How far the features of each picture have moved from the old to the new position. */
  morphCur: Pair;
  morphOld: Pair;
  /** In radii of the eye. */
  iris: Pair;
  roll: number;
  headShift: Pair;
  faceShift: Pair;
}

export const newDrawParams = (): DrawParams => ({
  dest: [0, 0, 1, 1],
  mix: 1,
  morphCur: NO_SHIFT(),
  morphOld: NO_SHIFT(),
  iris: NO_SHIFT(),
  roll: 0,
  headShift: NO_SHIFT(),
  faceShift: NO_SHIFT(),
});

/** The eyes of a picture in which the irises move. */
export type Eyes = readonly [Ellipse, Ellipse];

interface Picture {
  texture: WebGLTexture;
  eyes?: Eyes | undefined;
}

const NO_EYE: Ellipse = { cx: 0, cy: 0, rx: 1, ry: 1 };

/** Draws a flat face with WebGL, so that it can turn, nod and look around. */
export class FaceGl {
  isLost = false;
  private isDisposed = false;
  private readonly program: WebGLProgram;
  private readonly uniformLocations = new Map<string, WebGLUniformLocation | null>();
  private readonly indexCount: number;
  private current: Picture;
  private old: Picture;

  /** Returns `undefined` on machines without WebGL 2. */
  static create(
    canvas: HTMLCanvasElement,
    rig: FaceRig,
    movesIrises: boolean,
    onLost: () => void,
  ): FaceGl | undefined {
    try {
      const gl = canvas.getContext('webgl2', {
        antialias: false,
        depth: false,
        powerPreference: 'low-power',
      });
      return gl ? new FaceGl(gl, canvas, rig, movesIrises, onLost) : undefined;
    } catch (error) {
      console.warn('[FacepackView] WebGL setup failed, drawing in 2D', error);
      return undefined;
    }
  }

  private constructor(
    private readonly gl: WebGL2RenderingContext,
    canvas: HTMLCanvasElement,
    rig: FaceRig,
    private readonly movesIrises: boolean,
    onLost: () => void,
  ) {
    canvas.addEventListener('webglcontextlost', () => {
      this.isLost = true;
      if (!this.isDisposed) onLost();
    });
    this.program = link(gl, VERT, frag(movesIrises));
    // biome-ignore lint/correctness/useHookAtTopLevel: this is a WebGL call, not a React hook
    gl.useProgram(this.program);
    const { vertices, triangles } = createMesh();
    this.indexCount = triangles.length;
    gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
    gl.bufferData(gl.ARRAY_BUFFER, vertices, gl.STATIC_DRAW);
    gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, gl.createBuffer());
    gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, triangles, gl.STATIC_DRAW);
    const position = gl.getAttribLocation(this.program, 'aPos');
    gl.enableVertexAttribArray(position);
    gl.vertexAttribPointer(position, 2, gl.FLOAT, false, 0, 0);
    gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true);
    gl.blendFunc(gl.ONE, gl.ONE);
    this.current = { texture: newTexture(gl) };
    this.old = { texture: newTexture(gl) };
    const { w, h, neckX, neckY, bandTop, bandBottom, face } = rig;
    this.set('uSize', w, h);
    this.set('uNeck', neckX, neckY);
    this.set('uBand', bandTop, bandBottom);
    this.set('uFace', face.cx, face.cy, face.rx, face.ry);
  }

  /** Sets a new picture. With `crossfade`, the old one stays for `draw` to mix. */
  setComposite(src: HTMLCanvasElement, eyes: Eyes | undefined, crossfade: boolean): void {
    const { gl } = this;
    if (crossfade) [this.current, this.old] = [this.old, this.current];
    this.current.eyes = eyes;
    gl.bindTexture(gl.TEXTURE_2D, this.current.texture);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, src);
  }

  /** Replaces a part of the picture, starting at this pixel. */
  updateRegion(src: HTMLCanvasElement, left: number, top: number): void {
    const { gl } = this;
    gl.bindTexture(gl.TEXTURE_2D, this.current.texture);
    gl.texSubImage2D(gl.TEXTURE_2D, 0, left, top, gl.RGBA, gl.UNSIGNED_BYTE, src);
  }

  draw(params: DrawParams, canvasW: number, canvasH: number): void {
    const { gl } = this;
    const { dest, mix, morphCur, morphOld, iris, roll, headShift, faceShift } = params;
    gl.viewport(0, 0, canvasW, canvasH);
    gl.clear(gl.COLOR_BUFFER_BIT);
    this.set('uCanvas', canvasW, canvasH);
    this.set('uDest', ...dest);
    this.set('uRoll', roll);
    this.set('uHeadShift', ...headShift);
    this.set('uFaceShift', ...faceShift);
    if (this.movesIrises) this.set('uIris', ...iris);
    if (mix < 1) {
      this.add(this.old, 1 - mix, morphOld);
      // Add up the two pictures: with normal blending, the background would shine through.
      gl.enable(gl.BLEND);
    }
    this.add(this.current, mix, morphCur);
    gl.disable(gl.BLEND);
  }

  /** Frees the context. The canvas can't be used again. */
  dispose(): void {
    this.isDisposed = true;
    // Losing the context frees everything in it.
    this.gl.getExtension('WEBGL_lose_context')?.loseContext();
  }

  private add({ texture, eyes }: Picture, share: number, morph: Pair): void {
    const { gl } = this;
    gl.bindTexture(gl.TEXTURE_2D, texture);
    this.set('uShare', share);
    this.set('uMorph', ...morph);
    if (this.movesIrises) {
      for (const [i, name] of ['uEyeL', 'uEyeR'].entries()) {
        const { cx, cy, rx, ry } = eyes?.[i] ?? NO_EYE;
        this.set(name, cx, cy, rx, ry);
      }
    }
    gl.drawElements(gl.TRIANGLES, this.indexCount, gl.UNSIGNED_SHORT, 0);
  }

  private set(name: string, ...value: readonly number[]): void {
    const { gl, uniformLocations, program } = this;
    const location = uniformLocations.get(name) ?? gl.getUniformLocation(program, name);
    uniformLocations.set(name, location);
    if (value.length === 4) gl.uniform4fv(location, value);
    else if (value.length === 2) gl.uniform2fv(location, value);
    else gl.uniform1fv(location, value);
  }
}

function newTexture(gl: WebGL2RenderingContext): WebGLTexture {
  const texture = gl.createTexture();
  gl.bindTexture(gl.TEXTURE_2D, texture);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  return texture;
}

function link(gl: WebGL2RenderingContext, vertex: string, fragment: string): WebGLProgram {
  const program = gl.createProgram();
  for (const [type, text] of [
    [gl.VERTEX_SHADER, vertex],
    [gl.FRAGMENT_SHADER, fragment],
  ] as const) {
    const shader = gl.createShader(type);
    if (!shader) throw new Error('facepack shader: none could be made');
    gl.shaderSource(shader, text);
    gl.compileShader(shader);
    if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) {
      throw new Error(`facepack shader: ${gl.getShaderInfoLog(shader)}`);
    }
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  if (!gl.getProgramParameter(program, gl.LINK_STATUS)) {
    throw new Error(`facepack program: ${gl.getProgramInfoLog(program)}`);
  }
  return program;
}
