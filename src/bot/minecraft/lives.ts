import { Failure, type Senses } from '../body';
import { droppedItem } from './droppedItem';
import type { Errands } from './errands';
import type { Grave } from './kept';
import { DIMENSIONS } from './land/dimension';
import { describeWay } from './land/directions';
import { pickUp } from './legs/pickUp';
import type { Vec3 } from './libraries';
import type { Self } from './self';

/** Dropped items disappear after five minutes. */
const LYING_MS = 290_000;
const WALK_MS = 150_000;
const SETTLE_MS = 3000;
const MOMENT_MS = 100;
const moment = () => new Promise((resolve) => void setTimeout(resolve, MOMENT_MS));
const GRAVE = 'where you died';
/** How far from there her things may lie. */
const SCATTERED = 9;

interface Deps {
  self: Self;
  senses: Senses;
  errands: Errands;
}

/** Makes her respawn after a death, and fetch what she carried. */
export function handleDeaths({ self, senses, errands }: Deps): void {
  const { bot, kept, legs, places } = self;
  const count = () => bot.inventory.items().length;
  // Read this now: after a change of dimension, the library no longer knows it.
  const { hardcore: isHardcore } = bot.game;

  const forgetPlace = (at: Vec3) => {
    if (places.all.get(GRAVE)?.equals(at)) places.forget(GRAVE);
  };

  const fetchThings = async (grave: Grave, signal: AbortSignal) => {
    const { at, dimension, until } = grave;
    await legs.untilFree(signal);
    if (!kept.graves.has(grave) || dimension !== kept.dimension) return;
    if (Date.now() > until) {
      kept.graves.delete(grave);
      forgetPlace(at);
      const what = 'What you carried when you died has disappeared: you set off too late.';
      senses.noticed(what, 'soon');
      return;
    }
    const before = count();
    const hasAll = () =>
      count() > before &&
      bot.entity.position.distanceTo(at) < SCATTERED &&
      !Object.values(bot.entities).some(
        (one) => droppedItem(one) && one.position.distanceTo(at) < SCATTERED,
      );
    try {
      await legs.near(at, 2, { signal, withinMs: WALK_MS });
      await pickUp(self, { signal, within: SCATTERED });
    } catch (error) {
      // Called away when she has everything, she needn't come back.
      if (!signal.aborted || !hasAll()) {
        signal.throwIfAborted();
        kept.graves.delete(grave);
        if (!(error instanceof Failure)) throw error;
        senses.noticed(`You wanted to fetch your things, but ${error.message}.`, 'soon');
        return;
      }
    }
    kept.graves.delete(grave);
    // Forget the place later: a walk to it may only start now.
    setTimeout(() => forgetPlace(at), SETTLE_MS).unref();
    if (count() > before) senses.noticed('You have your things back.', 'later');
    else senses.noticed('Nothing of yours lies where you died any more.', 'soon');
  };

  const fetchAll = () => {
    for (const grave of kept.graves) errands.add((signal) => fetchThings(grave, signal), true);
  };
  // She may have lost the connection before she got there.
  fetchAll();

  let { dimension } = kept;
  let isWatching = false;
  const lookAtGame = () => {
    // She may be back in the dimension where she died.
    if (dimension !== kept.dimension) fetchAll();
    dimension = kept.dimension;
    const wasWatching = isWatching;
    isWatching = bot.game.gameMode === 'spectator';
    if (!isWatching || wasWatching) return;
    const why = isHardcore ? ', since nobody comes back to life in this world' : '';
    senses.noticed(`You are a spectator${why}: you can only watch, and touch nothing.`, 'once');
  };
  lookAtGame();
  bot.on('game', lookAtGame);

  bot.on('death', () => {
    const at = bot.entity.position.clone();
    const grave = { at, dimension: kept.dimension, until: Date.now() + LYING_MS };
    if (count() > 0 && !isHardcore) kept.graves.add(grave);
    places.name(GRAVE, at);
    senses.count('deaths');
    // Wait until she is back in the world. Before that, only her old position is known.
    const back = new Promise<boolean>((resolve) => {
      bot.once('spawn', () => resolve(true));
      bot.once('end', () => resolve(false));
    });
    const hasLost = legs.runReflex(async () => {
      const isBack = await back;
      // Some worlds let her keep her things. Others remove them only now.
      for (let ms = 0; isBack && ms < SETTLE_MS && count() > 0; ms += MOMENT_MS) await moment();
      if (isBack && count() > 0) kept.graves.delete(grave);
      return kept.graves.has(grave);
    });
    errands.add(async (signal) => {
      await hasLost;
      await fetchThings(grave, signal);
    }, true);
    void hasLost.then((hasLost) => {
      const isElsewhere = grave.dimension !== kept.dimension;
      const where = isElsewhere
        ? `in ${DIMENSIONS[grave.dimension]}`
        : describeWay(bot.entity.position, at);
      const fate = isElsewhere
        ? "What you carried lies there, and you can't go there by yourself."
        : 'You go back by yourself for what you carried.';
      const things = hasLost ? ` ${fate}` : '';
      const what = `You died ${where}, and are back at your bed or where the world begins.${things}`;
      senses.noticed(what, 'once');
    });
  });
}
