// Chromium has these in pages; TypeScript's own types don't.

interface MediaStreamTrackProcessor<Frame extends AudioData | VideoFrame> {
  readonly readable: ReadableStream<Frame>;
}

declare var MediaStreamTrackProcessor: new <Frame extends AudioData | VideoFrame>(init: {
  track: MediaStreamTrack;
  maxBufferSize?: number;
}) => MediaStreamTrackProcessor<Frame>;

interface MediaStreamTrackGenerator<Frame extends AudioData | VideoFrame> extends MediaStreamTrack {
  readonly writable: WritableStream<Frame>;
}

declare var MediaStreamTrackGenerator: new <Frame extends AudioData | VideoFrame>(init: {
  kind: 'audio' | 'video';
}) => MediaStreamTrackGenerator<Frame>;
