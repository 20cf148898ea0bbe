import { packKnows } from '#shared/voice/packs';
import { loggerFor } from '../../service/log';
import { packMissingError, packReady } from '../packs/packs';
import { askEngine } from './engine';
import type { Sound } from './jobs';
import { sentenceCaseSttText } from './sentenceCase';
import { MODEL_SETTINGS } from './speak';

const PACK = 'stt-sensevoice';

/** Transcribes speech, and returns its language if the model can tell. */
export async function transcribeLocal(
  sound: Sound,
  spokenLanguage?: string,
): Promise<{ text: string; language?: string }> {
  if (!(await packReady(PACK))) throw packMissingError(PACK);
  const hint = spokenLanguage && packKnows(PACK, spokenLanguage) ? spokenLanguage : 'auto';
  const startedAt = Date.now();
  const { text, lang } = await askEngine(PACK, { kind: 'hear', engine: engineFor(hint), sound });
  const language = /[a-z]{2,3}/i.exec(lang ?? '')?.[0].toLowerCase();
  const seconds = (sound.samples.length / sound.sampleRate).toFixed(1);
  loggerFor('kez/speech').info(
    `sensevoice ${Date.now() - startedAt}ms over ${seconds}s hint=${hint} lang=${language ?? '?'} length=${text.length}`,
  );
  return { text: sentenceCaseSttText(text), ...(language && { language }) };
}

function engineFor(language: string): object {
  const senseVoice = { model: 'model.int8.onnx', language, useInverseTextNormalization: 1 };
  return {
    featConfig: { sampleRate: 16_000, featureDim: 80 },
    modelConfig: { senseVoice, tokens: 'tokens.txt', ...MODEL_SETTINGS },
  };
}
