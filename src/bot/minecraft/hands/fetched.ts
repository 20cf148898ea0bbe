import { fetchedFor } from '../owned';
import type { Hands } from './hands';
import { amounts } from './itemWords';

// Items that she has got because the player asked for them. Guests need the player's word to have
// these.

/** Gets items, and notes how many of them are for the player. */
export async function noteFetched<T>(
  { self, bag }: Hands,
  items: readonly string[],
  { get, isForPlayer }: { get: () => Promise<T>; isForPlayer: boolean },
): Promise<T> {
  const { fetched } = self.kept;
  // She may have used up some of what she got before.
  for (const name of items) fetched.set(name, fetchedFor(self, name));
  const before = bag.contents;
  try {
    return await get();
  } finally {
    for (const name of isForPlayer ? items : []) {
      const gained = bag.count([name]) - (before.get(name) ?? 0);
      if (gained > 0) fetched.set(name, (fetched.get(name) ?? 0) + gained);
    }
  }
}

/** Returns how many of each item she may give to others. If all are the player's, they agreed. */
export const limitsFor = ({ self, bag }: Hands, names: readonly string[]) =>
  new Map(
    names.map((name) => {
      const count = bag.count([name]);
      const own = self.company.hasGuests() ? count - fetchedFor(self, name) : count;
      return [name, own || count];
    }),
  );

/** Hands items to somebody. To others than the player, it also tells what is left for the player. */
export async function handOver(
  { self, bag }: Hands,
  items: readonly string[],
  { to, give }: { to: string; give: () => Promise<string> },
): Promise<string> {
  const { company, kept } = self;
  const forPlayer = () => {
    const counts = items.map((name) => [name, fetchedFor(self, name)] as const);
    return new Map(counts.filter(([, count]) => count > 0));
  };
  const before = bag.contents;
  const promised = forPlayer();
  const isPlayer = to === company.playerName;
  try {
    const told = await give();
    if (isPlayer || promised.size === 0) return told;
    const left = amounts(forPlayer()) || 'nothing of it';
    return `${told}; you have ${left} left for ${company.playerLabel}`;
  } finally {
    for (const [name, count] of isPlayer ? promised : []) {
      const given = (before.get(name) ?? 0) - bag.count([name]);
      kept.fetched.set(name, Math.max(0, count - given));
    }
  }
}
