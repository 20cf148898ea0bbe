/** A clip has so much of the past in it, and what lies between that and the key frame before it. */
const CLIP_MS = 15_000;

type Chunk = EncodedVideoChunk | EncodedAudioChunk;

export interface Packet<Metadata> {
  /** When it was seen or heard, as `Date.now()` has it. */
  at: number;
  chunk: Chunk;
  /** How it is to be decoded. */
  metadata?: Metadata;
}

/** What was encoded lately of one track. */
export class ClipTrack<Metadata extends { decoderConfig?: object }> {
  private packets: Packet<Metadata>[] = [];
  private metadata: Metadata | undefined;

  add(at: number, chunk: Chunk, metadata?: Metadata): void {
    if (metadata?.decoderConfig) this.metadata = metadata;
    this.packets.push({ at, chunk, metadata: this.metadata });
    const begin = this.packets.findLastIndex(
      (packet) => packet.chunk.type === 'key' && packet.at <= at - CLIP_MS,
    );
    if (begin > 0) this.packets.splice(0, begin);
  }

  since(at: number): readonly Packet<Metadata>[] {
    return this.packets.filter((packet) => packet.at >= at);
  }
}
