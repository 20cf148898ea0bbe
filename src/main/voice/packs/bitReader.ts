/** Reads bits, beginning with the highest bit of each byte. */
export class BitReader {
  private at = 0;
  private held = 0;
  private count = 0;

  constructor(private readonly bytes: Uint8Array) {}

  get left(): number {
    return (this.bytes.length - this.at) * 8 + this.count;
  }

  /** Reads up to 24 bits as a number. */
  read(bits: number): number {
    while (this.count < bits) {
      const byte = this.bytes[this.at++];
      if (byte === undefined) throw new Error('bzip2: unexpected end of stream');
      this.held = (this.held << 8) | byte;
      this.count += 8;
    }
    this.count -= bits;
    return (this.held >>> this.count) & ((1 << bits) - 1);
  }

  read32(): number {
    const high = this.read(16);
    return ((high << 16) | this.read(16)) >>> 0;
  }
}
