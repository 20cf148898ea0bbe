const SOFTWARE = /swiftshader|llvmpipe|basic render|software/i;

/**
 * Whether a graphics card draws in 3D. The processor can, too, but takes many seconds for a board.
 * `failIfMajorPerformanceCaveat` lets it pass where the browser was told to draw that way.
 */
export function hasGraphicsCard(): boolean {
  const gl = document.createElement('canvas').getContext('webgl2');
  const info = gl?.getExtension('WEBGL_debug_renderer_info');
  const name = info ? String(gl?.getParameter(info.UNMASKED_RENDERER_WEBGL)) : '';
  gl?.getExtension('WEBGL_lose_context')?.loseContext();
  return gl !== null && !SOFTWARE.test(name);
}
