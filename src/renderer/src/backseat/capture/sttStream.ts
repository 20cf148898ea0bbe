import { dbOf, rmsOf } from '../../call/hearing/echo';
import { joinSamples } from '../../call/hearing/samples';
import type { Span } from '../../call/hearing/types';
import { type ScreenRecogniser, screenRecogniser } from './screenRecogniser';
import { STT_SAMPLE_RATE } from './sharedAudio';

const CHUNK_MS = 3000;
const MIN_FLUSH_MS = 400;
const MAX_PENDING_MS = 10_000;
const SILENCE_DB = -60;
const TRANSCRIBE_TIMEOUT_MS = 15_000;
const FLUSH_WAIT_MS = 1200;
const KEPT_MS = 30_000;
const TICK_MS = 8000;
const TICK_CHARS = 600;

/** Transcribes the speech on the shared screen. */
export interface SttStream {
  /** Whether the recogniser has loaded. Until then, nothing is transcribed. */
  isReady(): boolean;
  /** Takes in new samples at 16 kHz. */
  push(chunk: Float32Array): void;
  /** Settles when all sound so far has been transcribed, or after a short time. */
  flush(): Promise<void>;
  /** Returns the transcript of the last seconds. */
  tickTranscript(): string;
  textAround(span: Span): string;
  /** Returns the time up to which the sound was transcribed or silent. */
  judgedThrough(): number;
  stop(): void;
}

const msOf = (samples: number) => (samples * 1000) / STT_SAMPLE_RATE;

/** Transcribes the shared sound piece by piece, once the recogniser has loaded. */
export function createSttStream(language: string): SttStream {
  let segments: (Span & { text: string })[] = [];
  let pending: Float32Array[] = [];
  let flushCallbacks: (() => void)[] = [];
  let judgedThrough = 0;
  let isBusy = false;
  let isFlushDue = false;
  let isStopped = false;
  let recogniser: ScreenRecogniser | null = null;

  screenRecogniser(language).then(
    (loaded) => {
      if (isStopped) loaded.stop();
      else recogniser = loaded;
    },
    (error) => console.warn(`[kez] backseat stt unavailable: ${error.message}`),
  );

  const pendingMs = () => msOf(pending.reduce((length, chunk) => length + chunk.length, 0));
  const settleFlushes = () => {
    for (const settle of flushCallbacks) settle();
    flushCallbacks = [];
  };

  function transcribeIfDue(isFlush: boolean): void {
    if (isBusy) isFlushDue ||= isFlush;
    else if (pendingMs() >= (isFlush ? MIN_FLUSH_MS : CHUNK_MS)) void transcribePending();
    else if (isFlush) settleFlushes();
  }

  async function transcribePending(): Promise<void> {
    const t1 = Date.now();
    const t0 = t1 - pendingMs();
    const audio = joinSamples(pending);
    pending = [];
    if (dbOf(rmsOf(audio)) < SILENCE_DB) judgedThrough = t1;
    else if (recogniser) {
      isBusy = true;
      const text = await withTimeout(TRANSCRIBE_TIMEOUT_MS, recogniser.transcribe(audio));
      isBusy = false;
      if (isStopped) return;
      if (text !== null) judgedThrough = t1;
      if (text) segments.push({ t0, t1, text });
      segments = segments.filter((segment) => segment.t1 >= t1 - KEPT_MS);
    }
    const isDueAgain = isFlushDue;
    isFlushDue = false;
    if (!isDueAgain) settleFlushes();
    transcribeIfDue(isDueAgain);
  }

  const textAround = ({ t0, t1 }: Span) =>
    segments
      .filter((segment) => segment.t0 <= t1 && segment.t1 >= t0)
      .map(({ text }) => text.trim())
      .filter(Boolean)
      .join(' ');

  return {
    isReady: () => recogniser !== null,
    push(chunk) {
      if (isStopped || chunk.length === 0) return;
      pending.push(chunk);
      while (pending.length > 1 && pendingMs() > MAX_PENDING_MS) pending.shift();
      transcribeIfDue(false);
    },
    flush: () =>
      new Promise((resolve) => {
        if (isStopped) return resolve();
        flushCallbacks.push(resolve);
        setTimeout(resolve, FLUSH_WAIT_MS);
        transcribeIfDue(true);
      }),
    tickTranscript: () => endOf(textAround({ t0: Date.now() - TICK_MS, t1: Date.now() })),
    textAround,
    judgedThrough: () => judgedThrough,
    stop() {
      isStopped = true;
      recogniser?.stop();
      pending = [];
      segments = [];
      settleFlushes();
    },
  };
}

/** Returns the end of a text, starting with a whole word. */
function endOf(text: string): string {
  if (text.length <= TICK_CHARS) return text;
  return text.slice(-TICK_CHARS).replace(/^\S{0,39}\s/, '');
}

/** Resolves to `null` after `ms`, or if the answer fails. */
function withTimeout<Answer>(ms: number, answer: Promise<Answer>): Promise<Answer | null> {
  return new Promise((resolve) => {
    const timeout = setTimeout(resolve, ms, null);
    answer
      .catch(() => null)
      .then((value) => {
        clearTimeout(timeout);
        resolve(value);
      });
  });
}
