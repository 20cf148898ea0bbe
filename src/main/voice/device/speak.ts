import type { SpeechPackId } from '#shared/voice/packs';
import { loggerFor } from '../../service/log';
import { askEngine } from './engine';
import type { Sound } from './jobs';

/** Settings that all models share. */
export const MODEL_SETTINGS = { numThreads: 2, provider: 'cpu', debug: false };

interface Line {
  text: string;
  /** The voice's name in the log. */
  voice: string;
  speaker: number;
  speed: number;
}

/** Speaks a line with a model of the pack. */
export async function speak(
  pack: SpeechPackId,
  model: object,
  { text, voice, speaker, speed }: Line,
  engineSettings: object = {},
): Promise<Sound> {
  const startedAt = Date.now();
  const engine = { model: { ...model, ...MODEL_SETTINGS }, maxNumSentences: 1, ...engineSettings };
  const sound = await askEngine(pack, { kind: 'speak', engine, text, speaker, speed });
  const ms = Date.now() - startedAt;
  const seconds = sound.samples.length / sound.sampleRate || 0;
  const factor = seconds > 0 ? (ms / 1000 / seconds).toFixed(3) : '?';
  loggerFor('kez/speech').info(`tts ${voice} ${seconds.toFixed(2)}s in ${ms}ms (rtf ${factor})`);
  return sound;
}
