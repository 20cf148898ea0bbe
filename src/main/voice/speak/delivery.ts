import { CodedError } from '#shared/codedError';
import type { SpeechChunk } from '#shared/voice/speech';
import { captureSurfaceErrorClass } from '../../telemetry/analytics';
import { surfaceErrorClass } from '../../telemetry/errorClass';
import { type Audio, piecesOf, wholeClip } from '../audio';

/** How a spoken line reaches whoever asked for it. */
export interface Delivery<T> {
  stage: 'clip' | 'stream';
  /** From audio that is there. */
  clip: (bytes: Uint8Array) => T;
  /** From audio that is on its way. */
  audio: (audio: Audio) => T | Promise<T>;
}

export const asClip: Delivery<Uint8Array> = {
  stage: 'clip',
  clip: (bytes) => bytes,
  audio: (audio) =>
    wholeClip(audio).catch((error: Error) => {
      throw new CodedError('VOICE_TTS_FAILED', error.message, { cause: error });
    }),
};

type Sink = (chunk: SpeechChunk) => void;

let streams = 0;

/** Answers at once with the id under which the pieces reach `sink`. */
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
    // A copy: a piece may be part of a larger buffer, which would travel with it.
    for await (const piece of piecesOf(audio)) {
      sink({ streamId, chunk: new Uint8Array(piece) });
    }
    sink({ streamId, done: true });
  } catch (error) {
    sink({ streamId, error: `VOICE_TTS_FAILED: ${(error as Error).message}` });
    const kind = surfaceErrorClass(error);
    captureSurfaceErrorClass('voice', `tts_stream_${kind === 'aborted' ? 'stall' : kind}`);
  }
}
