import { z } from 'zod';
import { spokenLanguage } from '#shared/chatLanguage';
import { IpcChannel } from '#shared/ipc/contract';
import { SPEECH_PACK_IDS } from '#shared/voice/packs';
import { loadConfig } from '../config/store';
import { systemLanguage } from '../config/systemLanguage';
import { handle } from '../ipc/handle';
import { pushToAll } from '../windows/push';
import { endEngine } from './device/engine';
import { releaseKokoroEngines } from './device/kokoro';
import { transcribeLocal } from './device/recogniser';
import { onPackStates } from './packs/packStates';
import { downloadPack, packStatus, removePack } from './packs/packs';
import { PcmSchema } from './pcm';
import { normalizeSttText } from './sttText';

const PackSchema = z.object({ packId: z.enum(SPEECH_PACK_IDS) });

const SoundSchema = z.object({ pcm: PcmSchema, sampleRate: z.int().min(8000).max(48_000) });

const { speech } = IpcChannel;

onPackStates((packs) => pushToAll(speech.packState, { packs }));

handle(speech.packStatus, [], async () => ({ packs: await packStatus() }));
handle(speech.packDownload, [PackSchema], ({ packId }) => downloadPack(packId));
handle(speech.packRemove, [PackSchema], async ({ packId }) => {
  if (packId === 'tts-kokoro') releaseKokoroEngines('pack removed');
  await removePack(packId, () => endEngine(packId));
});

handle(speech.sttTranscribe, [SoundSchema], async ({ pcm: samples, sampleRate }) => {
  const language = await loadConfig().then(
    (config) => spokenLanguage({ ...config, system_language: systemLanguage() }),
    () => undefined,
  );
  const result = await transcribeLocal({ samples, sampleRate }, language);
  return { ...result, text: normalizeSttText(result.text) };
});
