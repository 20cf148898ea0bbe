import { onConfigChanged } from '../config/store';
import { onApiKeySaved } from '../llm/keys';

const AUTO_RETRY_BLOCK_MS = 300_000;

const blocks = new Map<string, { errorClass: string; at: number }>();

/** Blocks a companion from joining by herself for a while, after she couldn't set out. */
export function notePreGateFailure(characterId: string, errorClass: string): void {
  blocks.set(characterId, { errorClass, at: Date.now() });
}

/** Returns why the companion may not join by herself now, or `null` if she may. */
export function blockedAutoSummon(characterId: string): string | null {
  const block = blocks.get(characterId);
  if (!block) return null;
  if (Date.now() - block.at < AUTO_RETRY_BLOCK_MS) return block.errorClass;
  blocks.delete(characterId);
  return null;
}

/** Call this when the user summons the companion, or when she has joined. */
export const clearSummonBlock = (characterId: string): void => void blocks.delete(characterId);

// These changes may have fixed what kept companions from joining.
const clearAll = () => blocks.clear();
onConfigChanged(['preferred_name', 'ai_backend_kind', 'provider', 'provider_config'], clearAll);
onApiKeySaved(clearAll);
