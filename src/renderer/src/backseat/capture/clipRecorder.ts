import { ClipTrack } from './clipTrack';
import { writeWebm } from './webm';

/** It takes less time than VP8 for a screen. */
const VIDEO_CODEC = 'vp09.00.31.08';
const VIDEO_BITRATE = 2_500_000;
const KEY_FRAME_EVERY_MS = 3000;
/** Behind a slow encoder, frames are left out. */
const MAX_WAITING = 2;
const AUDIO_BITRATE = 96_000;

/** Keeps the last seconds of what is shared, ready to be made a video of. */
export class ClipRecorder {
  private readonly seen = new ClipTrack<EncodedVideoChunkMetadata>();
  private readonly heard = new ClipTrack<EncodedAudioChunkMetadata>();
  private size = '';
  private keyFrameAt = 0;
  private encoder = this.videoEncoder();

  /** A picture that shows nothing new is left out, but for a key frame now and then. */
  see(frame: VideoFrame, at: number, isNew: boolean): void {
    const isKeyFrame = at - this.keyFrameAt >= KEY_FRAME_EVERY_MS;
    if (isKeyFrame) this.fit(frame);
    const { state, encodeQueueSize } = this.encoder;
    if (!(isNew || isKeyFrame) || encodeQueueSize >= MAX_WAITING) return;
    // An encoder that has failed is replaced at the next key frame.
    if (state !== 'configured') return;
    if (isKeyFrame) this.keyFrameAt = at;
    const stamped = new VideoFrame(frame, { timestamp: at * 1000 });
    this.encoder.encode(stamped, { keyFrame: isKeyFrame });
    stamped.close();
  }

  async listen(sound: ReadableStream<AudioData>): Promise<void> {
    const encoder = new AudioEncoder({
      output: (chunk, metadata) => this.heard.add(Date.now(), chunk, metadata),
      error: (error) => console.warn('[backseat] clips go without sound:', error),
    });
    for await (const piece of sound) {
      const { sampleRate, numberOfChannels } = piece;
      if (encoder.state === 'unconfigured') {
        encoder.configure({ codec: 'opus', sampleRate, numberOfChannels, bitrate: AUDIO_BITRATE });
      }
      if (encoder.state === 'configured') encoder.encode(piece);
      piece.close();
    }
  }

  /** The last seconds as a WebM file; null when there is nothing yet. */
  async take(): Promise<Blob | null> {
    if (this.encoder.state === 'configured') await this.encoder.flush();
    const seen = this.seen.since(0);
    const [first] = seen;
    return first ? writeWebm(seen, this.soundSince(first.at), Date.now()) : null;
  }

  /** Pieces come in fits and starts, so their own clock tells how they follow one another. */
  private soundSince(beginAt: number) {
    const pieces = this.heard.since(beginAt);
    const last = pieces.at(-1);
    if (!last) return [];
    const start = last.at - last.chunk.timestamp / 1000;
    return pieces
      .map((piece) => ({ ...piece, at: start + piece.chunk.timestamp / 1000 }))
      .filter(({ at }) => at >= beginAt);
  }

  /** Until the next key frame, a window that changes its size is squeezed into the old one. */
  private fit({ displayWidth: width, displayHeight: height }: VideoFrame): void {
    const size = `${width}x${height}`;
    if (this.encoder.state === 'closed') this.encoder = this.videoEncoder();
    else if (size === this.size) return;
    this.size = size;
    this.encoder.configure({
      codec: VIDEO_CODEC,
      width,
      height,
      bitrate: VIDEO_BITRATE,
      latencyMode: 'realtime',
    });
  }

  private videoEncoder(): VideoEncoder {
    return new VideoEncoder({
      output: (chunk, metadata) => this.seen.add(chunk.timestamp / 1000, chunk, metadata),
      error: (error) => console.warn('[backseat] the clip has a gap:', error),
    });
  }
}
