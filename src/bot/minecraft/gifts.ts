import type { Entity } from 'prismarine-entity';
import type { Senses } from '../body';
import { droppedItem } from './droppedItem';
import type { Errands } from './errands';
import { amount } from './hands/itemWords';
import { pickUp } from './legs/pickUp';
import type { Self } from './self';
import { distanceFrom } from './sight';

const RECENT_MS = 15_000;
const BREAKING_MS = 1000;
const LANDS_MS = 800;
const NEAR = 8;

interface Deps {
  self: Self;
  senses: Senses;
  errands: Errands;
}

/** Notices what the player throws, and picks up what they throw to her. */
export function takeGifts({ self, senses, errands }: Deps): void {
  const { bot, company, kept } = self;
  const thrown = new Map<number, number>();

  // The player threw items that appear near their hands, unless a block broke there.
  let broken = { at: bot.entity.position, ms: 0 };
  bot.on('blockUpdate', (before, after) => {
    if (before?.boundingBox !== 'block' || after?.boundingBox === 'block') return;
    broken = { at: before.position.offset(0.5, 0.5, 0.5), ms: Date.now() };
  });
  bot.on('itemDrop', (item) => {
    const { player } = company;
    if (!player || item.position.distanceTo(player.position.offset(0, 1.3, 0)) > 1.2) return;
    const isOfBlock =
      Date.now() - broken.ms < BREAKING_MS && item.position.distanceTo(broken.at) < 1.5;
    if (isOfBlock) return;
    thrown.set(item.id, Date.now());
    setTimeout(() => {
      if (isForHer(item)) errands.add((signal) => fetch(item, signal));
    }, LANDS_MS).unref();
  });
  bot.on('entityGone', ({ id }) => void setTimeout(() => thrown.delete(id), LANDS_MS).unref());

  /** Whether an item flew towards her, and towards nobody whom it reaches first. */
  const isForHer = (item: Entity): boolean => {
    const { player, others } = company;
    if (!player || !bot.entities[item.id] || distanceFrom(bot, player) > NEAR) return false;
    const stepsTo = ({ position }: Entity) => position.distanceTo(item.position);
    const flight = item.position.minus(player.position);
    const stepsAside = ({ position }: Entity) => {
      const { x, z } = position.minus(player.position);
      return Math.abs(x * flight.z - z * flight.x) / Math.hypot(flight.x, flight.z);
    };
    const missedBy = (body: Entity) => stepsTo(body) + stepsAside(body);
    const [receiver] = [bot.entity, ...others.map(([, body]) => body)]
      .filter((body) => stepsTo(body) < body.position.distanceTo(player.position) - 1)
      .sort((one, other) => missedBy(one) - missedBy(other));
    return receiver === bot.entity;
  };
  const fetch = async (item: Entity, signal: AbortSignal) => {
    const name = bot.entities[item.id] && droppedItem(item)?.name;
    if (name) await pickUp(self, { signal, names: [name], within: NEAR });
  };

  bot.on('playerCollect', (collector, collected) => {
    const { player, playerLabel } = company;
    const item = droppedItem(collected);
    const isPlayers = Date.now() - (thrown.get(collected.id) ?? 0) < RECENT_MS;
    if (collector !== bot.entity || !player || !item || !isPlayers) return;
    kept.entrusted.add(item.name);
    kept.borrow(item.name, item.count);
    const what = amount(item.count, item.name);
    // Players who have died there are back at their bed.
    if (distanceFrom(bot, player) < NEAR)
      senses.noticed(`${playerLabel} gave you ${what}.`, 'soon');
    else senses.noticed(`You picked up ${what} that ${playerLabel} has lost.`, 'later');
  });
}
