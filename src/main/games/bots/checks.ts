import type { Character } from '#shared/character';
import { getCharacter } from '../../companions/characters';
import { loadConfig } from '../../config/store';
import { type GameModule, getGameModule, type Refusal } from '../modules';
import { checkWorld } from '../worlds';
import { BotFailure } from './failure';
import { readModelAccess } from './modelSections';
import { allSummoned, type Summoned } from './summoned';

/** Finds out what stands against a companion in a game, and rejects with it. */
export async function checkSummon(
  companion: Summoned,
  /** Hears that it takes a while, since somebody else has to leave first. */
  onWait: () => void,
): Promise<{ module: GameModule; character: Character }> {
  const { characterId, game } = companion;
  const module = getGameModule(game);
  if (!module) throw new BotFailure('GAME_NOT_INSTALLED', `no game module registered for ${game}`);
  const stored = await getCharacter(characterId);
  if (!stored) throw new Error(`Character not found: ${characterId}`);
  const character = (await module.giveOwnName?.(stored)) ?? stored;
  await takeName(companion, module, module.effectiveUsername(character), onWait);

  const { trouble } = await readModelAccess();
  if (trouble) throw trouble;
  if (!(await loadConfig()).preferred_name.trim()) {
    throw new BotFailure(
      'PREFERRED_NAME_MISSING',
      'Your name is missing. Type it into the Name field in Settings.',
    );
  }
  await findWorld(module);
  return { module, character };
}

/** What a companion joins; rejects while there is no world, or none that lets her in. */
export async function findWorld(module: GameModule): Promise<Record<string, unknown>> {
  // Since anybody looked it may have closed, or opened anew on another port.
  await checkWorld(module.id);
  const target = module.getJoinTarget(await loadConfig());
  if (!target) throw refusal(module.joinTargetMissingError);
  const closed = module.turnsAway?.();
  if (closed) throw refusal(closed);
  return target;
}

const refusal = ({ error, message }: Refusal) => new BotFailure(error, message);

/** Nobody else gets the name from here on. Whoever is leaving makes room for it. */
async function takeName(
  companion: Summoned,
  module: GameModule,
  name: string,
  onWait: () => void,
): Promise<void> {
  const { displayName, maxBodies, oneBodyError } = module;
  const inTheWay = allSummoned().filter(
    ({ characterId, game, username }) =>
      characterId !== companion.characterId &&
      game === companion.game &&
      username !== undefined &&
      (maxBodies === 1 || module.collides(username, name)),
  );
  if (inTheWay.length === 0) {
    companion.username = name;
  } else if (inTheWay.every(({ isOver }) => isOver)) {
    onWait();
    await Promise.all(inTheWay.map(({ ended }) => ended));
    await takeName(companion, module, name, onWait);
  } else if (maxBodies === 1) {
    const message = `${displayName} fits one companion at a time.`;
    throw refusal(oneBodyError ?? { error: 'DST_ONE_COMPANION', message });
  } else {
    throw new BotFailure('SUMMON_USERNAME_CONFLICT', name);
  }
}
