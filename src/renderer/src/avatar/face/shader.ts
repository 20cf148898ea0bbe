/**
 * Turns a flat picture of a face. A mesh is laid over the picture, and each vertex computes its
 * source position. That is much faster than for every pixel, and looks the same.
 */
export const VERT = `#version 300 es
in vec2 aPos;
uniform vec4 uDest;
uniform vec2 uCanvas;
uniform vec2 uSize;
uniform vec2 uNeck, uBand;
uniform float uRoll;
uniform vec2 uHeadShift;
uniform vec4 uFace;
uniform vec2 uFaceShift;
uniform vec2 uMorph;
out vec2 q;

void main() {
  vec2 at = (uDest.xy + aPos * uDest.zw) / uCanvas * 2.0 - 1.0;
  gl_Position = vec4(at.x, -at.y, 0.0, 1.0);

  // Only the head turns, around the neck.
  vec2 p = aPos * uSize;
  float head = 1.0 - smoothstep(uBand.x, uBand.y, p.y);
  float angle = -uRoll * head;
  mat2 roll = mat2(cos(angle), sin(angle), -sin(angle), cos(angle));
  q = uNeck + roll * (p - uNeck) - uHeadShift * head;

  // As on a turning ball, the middle of the face moves most and its rim not at all.
  vec2 f = (q - uFace.xy) / uFace.zw;
  float r2 = dot(f, f);
  q -= uFaceShift * pow(max(0.0, 1.0 - r2), 2.0);

  // Between two poses the eyes must move the full distance, although they are near the rim.
  q += uMorph * pow(max(0.0, 1.0 - pow(r2 / 2.25, 3.0)), 2.0);
}`;

/** With `movesIrises`, moves the irises that are part of the picture. */
export const frag = (movesIrises: boolean) => `#version 300 es
precision highp float;
in vec2 q;
out vec4 colour;
uniform vec2 uSize;
uniform sampler2D uPicture;
uniform float uShare;
uniform vec4 uEyeL, uEyeR;
uniform vec2 uIris;

/** Only the middle of the eye moves, not its rim. */
vec2 iris(vec4 eye) {
  return uIris * eye.zw * (1.0 - smoothstep(0.42, 1.0, length((q - eye.xy) / eye.zw)));
}

void main() {
  vec2 at = q ${movesIrises ? '- iris(uEyeL) - iris(uEyeR)' : ''};
  vec2 inside = step(vec2(0.0), at) * step(at, uSize);
  colour = texture(uPicture, at / uSize) * (inside.x * inside.y * uShare);
}`;

/** The number of vertices in each direction. */
const MESH_SIZE = 24;

/** Returns the mesh: its vertices from 0 to 1, and its triangles. */
export function createMesh(): {
  vertices: Float32Array<ArrayBuffer>;
  triangles: Uint16Array<ArrayBuffer>;
} {
  const indices = [...Array(MESH_SIZE).keys()];
  const vertices = indices.flatMap((y) =>
    indices.flatMap((x) => [x / (MESH_SIZE - 1), y / (MESH_SIZE - 1)]),
  );
  const triangles = indices.slice(1).flatMap((y) =>
    indices.slice(1).flatMap((x) => {
      const corner = y * MESH_SIZE + x;
      const [left, above] = [corner - 1, corner - MESH_SIZE];
      return [above - 1, above, left, left, above, corner];
    }),
  );
  return { vertices: new Float32Array(vertices), triangles: new Uint16Array(triangles) };
}
