import { CodedError } from '#shared/codedError';
import type { SpeechChunk } from '#shared/voice/speech';
import { captureSurfaceErrorClass } from '../../telemetry/analytics';
import { surfaceErrorClass } from '../../telemetry/errorClass';
import { type Audio, readChunks, readWholeClip } from '../audio';

/** How a spoken line is returned to the caller. */
export interface Delivery<T> {
  stage: 'clip' | 'stream';
  /** Converts a finished clip. */
  clip: (bytes: Uint8Array) => T;
  /** Converts audio that is still arriving. */
  audio: (audio: Audio) => T | Promise<T>;
}

export const asClip: Delivery<Uint8Array> = {
  stage: 'clip',
  clip: (bytes) => bytes,
  audio: (audio) =>
    readWholeClip(audio).catch((error: Error) => {
      throw new CodedError('VOICE_TTS_FAILED', error.message, { cause: error });
    }),
};

type Sink = (chunk: SpeechChunk) => void;

let streams = 0;

/** Returns a stream's id at once. Its chunks go to `sink`. */
export const asStream = (sink: Sink): Delivery<{ streamId: string }> => {
  const begin = (send: (streamId: string) => void) => {
    const streamId = `tts-${++streams}`;
    send(streamId);
    return { streamId };
  };
  return {
    stage: 'stream',
    clip: (chunk) =>
      begin((streamId) =>
        setImmediate(() => {
          sink({ streamId, chunk });
          sink({ streamId, done: true });
        }),
      ),
    audio: (audio) => begin((streamId) => void pump(streamId, audio, sink)),
  };
};

async function pump(streamId: string, audio: Audio, sink: Sink): Promise<void> {
  try {
    // Copy it: a chunk may be part of a larger buffer, which would be sent too.
    for await (const chunk of readChunks(audio)) {
      sink({ streamId, chunk: new Uint8Array(chunk) });
    }
    sink({ streamId, done: true });
  } catch (error) {
    sink({ streamId, error: `VOICE_TTS_FAILED: ${(error as Error).message}` });
    const kind = surfaceErrorClass(error);
    captureSurfaceErrorClass('voice', `tts_stream_${kind === 'aborted' ? 'stall' : kind}`);
  }
}
