/** Tells whether a frame shows anything new: comparing its bytes costs far less than drawing it. */
export class Stillness {
  private latest = new Uint32Array();
  private spare = new Uint32Array();

  async isNew(frame: VideoFrame): Promise<boolean> {
    const length = Math.ceil(frame.allocationSize() / 4);
    if (this.spare.length !== length) this.spare = new Uint32Array(length);
    const { latest, spare } = this;
    await frame.copyTo(spare);
    this.latest = spare;
    this.spare = latest;
    return latest.length !== length || latest.some((bytes, index) => bytes !== spare[index]);
  }
}
