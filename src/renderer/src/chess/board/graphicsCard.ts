const SOFTWARE = /swiftshader|llvmpipe|basic render|software/i;

/**
 * Tells whether a graphics card draws 3D. The processor can do it too, but needs many seconds for a
 * board. `failIfMajorPerformanceCaveat` doesn't detect that if the browser was started with
 * software rendering.
 */
export function hasGraphicsCard(): boolean {
  const gl = document.createElement('canvas').getContext('webgl2');
  const info = gl?.getExtension('WEBGL_debug_renderer_info');
  const name = info ? String(gl?.getParameter(info.UNMASKED_RENDERER_WEBGL)) : '';
  gl?.getExtension('WEBGL_lose_context')?.loseContext();
  return gl !== null && !SOFTWARE.test(name);
}
