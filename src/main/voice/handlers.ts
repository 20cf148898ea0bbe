import { VOICES } from 'lorewright';
import { z } from 'zod';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { getCharacter } from '../companions/characters';
import { closeSharedVoiceId } from '../companions/voice/assigned';
import { handle } from '../ipc/handle';
import { clearFishFailures } from './fish/failures';
import { setFishVoiceOverride } from './fish/override';
import { hasElevenLabsKey, hasFishKey, setElevenLabsKey, setFishKey } from './keys';
import { noteDetectedLanguage } from './languageAutoSwitch';
import {
  addLibraryVoice,
  libraryVoicePreviewBytes,
  libraryVoiceStatus,
  lookupLibraryVoice,
} from './libraryVoices';
import { invalidateOwnVoices, listOwnVoices } from './ownVoices';
import { voiceStt } from './stt';

const MAX_PCM_BYTES = 2_000_000;

const UtteranceSchema = z.object({
  pcm: z.custom<Float32Array>(
    (pcm) => pcm instanceof Float32Array && pcm.byteLength > 0 && pcm.byteLength <= MAX_PCM_BYTES,
    'invalid pcm',
  ),
});
const KeySchema = z.object({ key: z.string().min(8).max(200).nullable() });
const VoiceIdSchema = z.object({ voiceId: z.string().min(1).max(64) });
const LibraryInputSchema = z.object({ input: z.string().max(2048) });

const { voice } = IpcChannel;

handle(voice.stt, [UtteranceSchema], async ({ pcm }) => {
  const heard = await voiceStt(pcm);
  if ('unavailable' in heard) return heard;
  void noteDetectedLanguage(heard);
  const { text, minWordLogprob } = heard;
  return { text, ...(minWordLogprob !== undefined && { minWordLogprob }) };
});

handle(voice.list, [], () =>
  VOICES.map(({ id, label, gender, age, tags, vibe }) => ({
    ...{ id, label, gender, age, vibe },
    tags: [...tags],
  })),
);
handle(
  voice.sharedDefault,
  [z.object({ characterId: IdSchema, ownGender: z.string().max(20).optional() })],
  async ({ characterId, ownGender }) => {
    const character = await getCharacter(characterId);
    if (!character) throw new Error('Character not found');
    return { voiceId: closeSharedVoiceId(character, ownGender) };
  },
);

handle(voice.ownList, [z.object({ refresh: z.boolean().optional() }).catch({})], (options) =>
  listOwnVoices(options),
);

handle(voice.libraryLookup, [LibraryInputSchema], ({ input }) => lookupLibraryVoice(input));
handle(voice.libraryAdd, [LibraryInputSchema], ({ input }) => addLibraryVoice(input));
handle(voice.libraryStatus, [VoiceIdSchema], ({ voiceId }) => libraryVoiceStatus(voiceId));
handle(voice.libraryPreview, [VoiceIdSchema], ({ voiceId }) => libraryVoicePreviewBytes(voiceId));

handle(voice.elevenKeySet, [KeySchema], async ({ key }) => {
  await setElevenLabsKey(key);
  invalidateOwnVoices();
});
handle(voice.elevenKeyStatus, [], async () => ({ present: await hasElevenLabsKey() }));
handle(voice.fishKeySet, [KeySchema], async ({ key }) => {
  await setFishKey(key);
  clearFishFailures();
});
handle(voice.fishKeyStatus, [], async () => ({ present: await hasFishKey() }));
handle(
  voice.fishOverrideSet,
  [z.object({ characterId: IdSchema, input: z.string().max(300).nullable() })],
  ({ characterId, input }) => setFishVoiceOverride(characterId, input),
);
