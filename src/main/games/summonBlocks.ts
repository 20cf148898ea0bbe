import { onConfigChanged } from '../config/store';
import { onApiKeySaved } from '../llm/keys';

const AUTO_RETRY_BLOCK_MS = 300_000;

const blocks = new Map<string, { errorClass: string; at: number }>();

/** She couldn't even set out for the game: for a while she doesn't try again by herself. */
export function notePreGateFailure(characterId: string, errorClass: string): void {
  blocks.set(characterId, { errorClass, at: Date.now() });
}

/** Why she may not go into the game by herself now; null when she may. */
export function blockedAutoSummon(characterId: string): string | null {
  const block = blocks.get(characterId);
  if (!block) return null;
  if (Date.now() - block.at < AUTO_RETRY_BLOCK_MS) return block.errorClass;
  blocks.delete(characterId);
  return null;
}

/** The user asks for her, or she got in. */
export const clearSummonBlock = (characterId: string): void => void blocks.delete(characterId);

// The user may have mended what stood in her way.
const forget = () => blocks.clear();
onConfigChanged(['preferred_name', 'ai_backend_kind', 'provider', 'provider_config'], forget);
onApiKeySaved(forget);
