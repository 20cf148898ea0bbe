import type { SpeechPackId } from '#shared/voice/packs';
import { loggerFor } from '../../service/log';
import { askEngine } from './engine';
import type { Sound } from './jobs';

/** What every model is run with. */
export const RUN = { numThreads: 2, provider: 'cpu', debug: false };

interface Line {
  text: string;
  /** What the log calls the voice. */
  voice: string;
  speaker: number;
  speed: number;
}

/** Speaks a line with a model of the pack. `more` are settings beside the model's own. */
export async function speak(
  pack: SpeechPackId,
  model: object,
  { text, voice, speaker, speed }: Line,
  more: object = {},
): Promise<Sound> {
  const begun = Date.now();
  const engine = { model: { ...model, ...RUN }, maxNumSentences: 1, ...more };
  const sound = await askEngine(pack, { kind: 'speak', engine, text, speaker, speed });
  const ms = Date.now() - begun;
  const seconds = sound.samples.length / sound.sampleRate || 0;
  const factor = seconds > 0 ? (ms / 1000 / seconds).toFixed(3) : '?';
  loggerFor('kez/speech').info(`tts ${voice} ${seconds.toFixed(2)}s in ${ms}ms (rtf ${factor})`);
  return sound;
}
