import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { Character } from '#shared/character';
import type { UserConfig } from '#shared/config';
import { facesEnabled } from '../avatars/faces/developerPacks';
import { getCharacter } from '../companions/characters';
import { companionLanguageFor } from '../companions/chatLanguage';
import { homeCompanions } from '../companions/homeSlots';
import { readChatContext } from '../history/continuity';
import { readKnowledgeForPrompt } from '../knowledge/store';
import type { ModelMessage, TextBlock } from '../llm/types';
import { callWindow } from './callWindow';
import { recall } from './memory';
import { toMessages } from './messages';
import { guidePage, knowsNoWay } from './programFacts';
import type { Punctuation } from './replies';
import { areRoomsHere, type Surface, type Surroundings, surroundingsOf } from './surroundings';
import { buildSystemBlocks } from './systemBlocks';

export interface Prompt {
  system: TextBlock[];
  messages: ModelMessage[];
  /** What she knows of her room; null for a companion without one. */
  surroundings: Surroundings | null;
}

interface PromptOptions {
  tools?: boolean;
  call?: { peers: readonly string[] };
  surface?: Surface;
}

/** Everything that the model is given for a turn, up to the latest stored row. */
export async function preparePrompt(
  character: Character,
  config: UserConfig,
  { tools = true, call, surface = call ? 'call' : 'chat' }: PromptOptions = {},
): Promise<Prompt> {
  const [{ summary, history, base }, knowledge, memory, program, surroundings] = await Promise.all([
    readChatContext(character.id),
    readKnowledgeForPrompt(character.id),
    recall(character.id),
    programKnownTo(character, config),
    surroundingsOf(character.id, surface),
  ]);
  const { name, persona } = character;
  const system = buildSystemBlocks({
    persona: { name, expanded: persona.expanded || persona.source },
    program,
    playerName: config.preferred_name.trim(),
    ...companionLanguageFor(character, config),
    punctuation: punctuationOf(character),
    knowledge,
    memory,
    summary: summary.trim(),
    tools,
    searches: tools && surface !== 'desktop',
    call,
    showsFace: facesEnabled(),
    place: surroundings?.line,
    canMoveIn: await areRoomsHere(),
  });
  const messages = toMessages(call ? callWindow(history, base) : history);
  return { system, messages, surroundings };
}

async function programKnownTo({ id }: Character, { added_default_ids }: UserConfig) {
  const { juk } = DEFAULT_CHARACTER_UUIDS;
  if (id === juk) return guidePage((await homeCompanions()).filter((other) => other.id !== juk));
  const isHome = added_default_ids.includes(juk);
  // Nobody needs her to answer.
  const guide = isHome ? await getCharacter(juk).catch(() => null) : null;
  return knowsNoWay(guide?.name);
}

export const punctuationOf = ({ metadata }: Character): Punctuation =>
  metadata.punctuation === 'deliberate' ? 'deliberate' : 'casual';
