import { loadConfig } from '../../config/store';
import type { Part } from '../../conversation/parts';
import { summonedAs } from './summoned';
import { greetVoiceCall, observeKezChat, sendKezChat } from './talk';

/** Has a companion in a game hear there what is said to her in the app. */
export const hearsInGame = (characterId: string): Part => ({
  async hears({ text, voicePeers, typed, interrupted }, keep) {
    if (!summonedAs(characterId)?.isThere) return null;
    // Her answer comes after it.
    await keep();
    const from = (await loadConfig()).preferred_name.trim() || 'The player';
    const voice = voicePeers !== undefined && !typed;
    return sendKezChat(characterId, { from, text, voice, interrupted }) ? { replies: [] } : null;
  },
  overhears: (from, text) => void observeKezChat(characterId, from, text),
  greets: () => greetVoiceCall(characterId),
});
