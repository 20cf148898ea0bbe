/** The length of a clip. It starts at the key frame before that. */
const CLIP_MS = 15_000;

type Chunk = EncodedVideoChunk | EncodedAudioChunk;

export interface Packet<Metadata> {
  /** When it was recorded, in milliseconds since 1970. */
  at: number;
  chunk: Chunk;
  /** The decoder's settings. */
  metadata?: Metadata;
}

/** The latest encoded packets of one track. */
export class ClipTrack<Metadata extends { decoderConfig?: object }> {
  private packets: Packet<Metadata>[] = [];
  private metadata: Metadata | undefined;

  add(at: number, chunk: Chunk, metadata?: Metadata): void {
    if (metadata?.decoderConfig) this.metadata = metadata;
    this.packets.push({ at, chunk, metadata: this.metadata });
    const firstIndex = this.packets.findLastIndex(
      (packet) => packet.chunk.type === 'key' && packet.at <= at - CLIP_MS,
    );
    if (firstIndex > 0) this.packets.splice(0, firstIndex);
  }

  since(at: number): readonly Packet<Metadata>[] {
    return this.packets.filter((packet) => packet.at >= at);
  }
}
