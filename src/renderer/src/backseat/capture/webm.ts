import type { Packet } from './clipTrack';

/** Writes a video that begins with its first picture, and shows the last until `endAt`. */
export async function writeWebm(
  seen: readonly Packet<EncodedVideoChunkMetadata>[],
  heard: readonly Packet<EncodedAudioChunkMetadata>[],
  endAt: number,
): Promise<Blob> {
  const {
    BufferTarget,
    EncodedAudioPacketSource,
    EncodedPacket,
    EncodedVideoPacketSource,
    Output,
    WebMOutputFormat,
  } = await import('mediabunny');
  const target = new BufferTarget();
  const output = new Output({ format: new WebMOutputFormat(), target });
  const video = new EncodedVideoPacketSource('vp9');
  const audio = new EncodedAudioPacketSource('opus');
  output.addVideoTrack(video);
  if (heard.length > 0) output.addAudioTrack(audio);
  await output.start();

  const beginAt = seen[0]?.at ?? endAt;
  const timed = <Metadata>({ at, chunk }: Packet<Metadata>, until: number) =>
    EncodedPacket.fromEncodedChunk(chunk).clone({
      timestamp: (at - beginAt) / 1000,
      duration: Math.max(0, until - at) / 1000,
    });
  for (const [index, packet] of seen.entries()) {
    await video.add(timed(packet, seen[index + 1]?.at ?? endAt), packet.metadata);
  }
  for (const packet of heard) {
    await audio.add(
      timed(packet, packet.at + (packet.chunk.duration ?? 0) / 1000),
      packet.metadata,
    );
  }
  await output.finalize();
  return new Blob([target.buffer ?? new ArrayBuffer()], { type: 'video/webm' });
}
