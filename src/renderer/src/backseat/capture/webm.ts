import type { Packet } from './clipTrack';

/** Writes a WebM video. The last picture stays until `endAt`. */
export async function writeWebm(
  videoPackets: readonly Packet<EncodedVideoChunkMetadata>[],
  audioPackets: readonly Packet<EncodedAudioChunkMetadata>[],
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
  if (audioPackets.length > 0) output.addAudioTrack(audio);
  await output.start();

  const beginAt = videoPackets[0]?.at ?? endAt;
  const timed = <Metadata>({ at, chunk }: Packet<Metadata>, endsAt: number) =>
    EncodedPacket.fromEncodedChunk(chunk).clone({
      timestamp: (at - beginAt) / 1000,
      duration: Math.max(0, endsAt - at) / 1000,
    });
  for (const [index, packet] of videoPackets.entries()) {
    await video.add(timed(packet, videoPackets[index + 1]?.at ?? endAt), packet.metadata);
  }
  for (const packet of audioPackets) {
    await audio.add(
      timed(packet, packet.at + (packet.chunk.duration ?? 0) / 1000),
      packet.metadata,
    );
  }
  await output.finalize();
  return new Blob([target.buffer ?? new ArrayBuffer()], { type: 'video/webm' });
}
