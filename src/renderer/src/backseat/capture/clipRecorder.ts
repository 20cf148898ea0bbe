import { ClipTrack } from './clipTrack';
import { writeWebm } from './webm';

/** Faster than VP8 for screen content. */
const VIDEO_CODEC = 'vp09.00.31.08';
const VIDEO_BITRATE = 2_500_000;
const KEY_FRAME_EVERY_MS = 3000;
/** Drop frames while this many wait for a slow encoder. */
const MAX_QUEUED_FRAMES = 2;
const AUDIO_BITRATE = 96_000;

/** Keeps the last seconds of a share as encoded video and sound. */
export class ClipRecorder {
  private readonly videoTrack = new ClipTrack<EncodedVideoChunkMetadata>();
  private readonly audioTrack = new ClipTrack<EncodedAudioChunkMetadata>();
  private size = '';
  private keyFrameAt = 0;
  private encoder = this.videoEncoder();

  /** Encodes a frame. Unchanged frames are skipped, except for regular key frames. */
  see(frame: VideoFrame, at: number, isNew: boolean): void {
    const isKeyFrame = at - this.keyFrameAt >= KEY_FRAME_EVERY_MS;
    if (isKeyFrame) this.fitEncoder(frame);
    const { state, encodeQueueSize } = this.encoder;
    if (!(isNew || isKeyFrame) || encodeQueueSize >= MAX_QUEUED_FRAMES) return;
    // A failed encoder is replaced at the next key frame.
    if (state !== 'configured') return;
    if (isKeyFrame) this.keyFrameAt = at;
    const stamped = new VideoFrame(frame, { timestamp: at * 1000 });
    this.encoder.encode(stamped, { keyFrame: isKeyFrame });
    stamped.close();
  }

  async listen(sound: ReadableStream<AudioData>): Promise<void> {
    const encoder = new AudioEncoder({
      output: (chunk, metadata) => this.audioTrack.add(Date.now(), chunk, metadata),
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

  /** Returns the last seconds as a WebM file; `null` if there is nothing yet. */
  async take(): Promise<Blob | null> {
    if (this.encoder.state === 'configured') await this.encoder.flush();
    const frames = this.videoTrack.since(0);
    const [first] = frames;
    return first ? writeWebm(frames, this.soundSince(first.at), Date.now()) : null;
  }

  /**
   * Returns the sound since `beginAt`. Chunks arrive irregularly, so their own timestamps give the
   * spacing.
   */
  private soundSince(beginAt: number) {
    const pieces = this.audioTrack.since(beginAt);
    const last = pieces.at(-1);
    if (!last) return [];
    const start = last.at - last.chunk.timestamp / 1000;
    return pieces
      .map((piece) => ({ ...piece, at: start + piece.chunk.timestamp / 1000 }))
      .filter(({ at }) => at >= beginAt);
  }

  /**
   * Adapts the encoder to the window's size. Between key frames, a resized window is squeezed into
   * the old size.
   */
  private fitEncoder({ displayWidth: width, displayHeight: height }: VideoFrame): void {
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
      output: (chunk, metadata) => this.videoTrack.add(chunk.timestamp / 1000, chunk, metadata),
      error: (error) => console.warn('[backseat] the clip has a gap:', error),
    });
  }
}
