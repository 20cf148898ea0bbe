import type { GameId } from '#shared/games/names';
import type { ToolUse } from '../../models/types';
import { errorName } from '../../service/log';
import { goodbyePlanIn } from '../../talk/goodbyePlan';
import type { SavedPlan } from '../goodbyes';
import { keepInMemory } from '../memory';
import { chatLog } from '../turns';

/** Stores the plan in a goodbye. Resolves to `null` if there is none. */
export async function keepNextTime(
  characterId: string,
  input: ToolUse['input'],
  playing: GameId | null = null,
): Promise<SavedPlan | null> {
  const plan = goodbyePlanIn(input, playing);
  if (!plan) return null;
  const { note, ...rest } = plan;
  await keepInMemory(characterId, note).catch((error) =>
    chatLog.warn(`a plan could not be saved: ${errorName(error)}`),
  );
  return rest;
}
