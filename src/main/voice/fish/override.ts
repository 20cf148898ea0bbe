import type { FishChoice } from '#shared/voice/voices';
import { updateConfig } from '../../config/store';
import { getActiveScope } from '../../profile/scope';
import { resolveFishKey } from '../keys';
import { fetchFishVoice } from './client';
import { fishFailureReason } from './failures';
import { parseFishVoiceRef } from './voices';

/** Sets a companion's Fish Audio voice by id or link. An empty `input` removes it. */
export async function setFishVoiceOverride(
  characterId: string,
  input: string | null,
): Promise<FishChoice> {
  const scope = getActiveScope();
  if (!input?.trim()) {
    await clearOverride(characterId, scope);
    return { ok: true, voice: null };
  }
  const id = parseFishVoiceRef(input);
  if (!id) return { ok: false, reason: 'invalid-link' };
  const key = await resolveFishKey();
  if (!key) return { ok: false, reason: 'no-key' };
  const voice = await fetchFishVoice(key, id).catch(fishFailureReason);
  if (typeof voice === 'string') return { ok: false, reason: voice };
  await updateConfig(
    (config) => ({
      ...config,
      fish_voice_overrides: { ...config.fish_voice_overrides, [characterId]: voice },
    }),
    { scope },
  );
  return { ok: true, voice };
}

async function clearOverride(characterId: string, scope: string): Promise<void> {
  await updateConfig(
    ({ fish_voice_overrides, ...config }) => {
      const { [characterId]: _, ...others } = fish_voice_overrides ?? {};
      return Object.keys(others).length > 0 ? { ...config, fish_voice_overrides: others } : config;
    },
    { scope },
  );
}
