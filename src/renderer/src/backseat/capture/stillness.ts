/** A frame's bytes, and where its planes start. */
export interface FrameBytes {
  format: VideoPixelFormat | null;
  width: number;
  height: number;
  bytes: Uint8Array;
  planes: PlaneLayout[];
}

/** Detects unchanged frames. Comparing bytes is much cheaper than drawing. */
export class Stillness {
  private latest = new Uint32Array();
  private spare = new Uint32Array();

  async look(frame: VideoFrame): Promise<FrameBytes & { isNew: boolean }> {
    const length = Math.ceil(frame.allocationSize() / 4);
    if (this.spare.length !== length) this.spare = new Uint32Array(length);
    const { latest, spare } = this;
    const planes = await frame.copyTo(spare);
    this.latest = spare;
    this.spare = latest;
    const { format, visibleRect } = frame;
    const { width = 0, height = 0 } = visibleRect ?? {};
    const bytes = new Uint8Array(spare.buffer);
    return { format, width, height, bytes, planes, isNew: !isSame(latest, spare) };
  }
}

function isSame(a: Uint32Array, b: Uint32Array): boolean {
  if (a.length !== b.length) return false;
  for (let i = 0; i < a.length; i++) if (a[i] !== b[i]) return false;
  return true;
}
