import { z } from 'zod';

const MAX_BYTES = 2_000_000;

/** Samples from a page's microphone, from -1 to 1. */
export const PcmSchema = z.custom<Float32Array>(
  (pcm) => pcm instanceof Float32Array && pcm.byteLength > 0 && pcm.byteLength <= MAX_BYTES,
  'invalid pcm',
);
