import type { Character } from '#shared/character';
import type { UserConfig } from '#shared/config';
import { companionLanguageFor } from '../companions/chatLanguage';
import { readChatContext } from '../history/continuity';
import type { ModelMessage, TextBlock } from '../llm/types';
import { recall } from './memory';
import { toMessages } from './messages';
import type { Punctuation } from './replies';
import { buildSystemBlocks } from './systemBlocks';

export interface Prompt {
  system: TextBlock[];
  messages: ModelMessage[];
}

/** Everything that the model is given for a turn, up to the latest stored row. */
export async function preparePrompt(character: Character, config: UserConfig): Promise<Prompt> {
  const [{ summary, history }, memory] = await Promise.all([
    readChatContext(character.id),
    recall(character.id),
  ]);
  const { name, persona } = character;
  const system = buildSystemBlocks({
    persona: { name, expanded: persona.expanded || persona.source },
    playerName: config.preferred_name.trim(),
    ...companionLanguageFor(character, config),
    punctuation: punctuationOf(character),
    memory,
    summary: summary.trim(),
  });
  return { system, messages: toMessages(history) };
}

export const punctuationOf = ({ metadata }: Character): Punctuation =>
  metadata.punctuation === 'deliberate' ? 'deliberate' : 'casual';
