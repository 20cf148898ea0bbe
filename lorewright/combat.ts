/** How somebody fights in a game. */
export interface Combat {
  weapon: string;
  style: string;
}

const styles: [weapon: string, style: string][] = [
  ['bow', 'shoots once and then goes to see whether everybody is all right'],
  ['shield', 'stands in front of you and complains about your footwork'],
  ['axe', "waits, waits, and then it's over"],
  ['sword', 'fences politely and wins by being patient'],
  ['fishing rod', 'pulls them off cliffs and calls it angling'],
  ['crossbow', 'reloads behind a tree while telling you what to do'],
  ['bare hands', "forgot the sword again and doesn't mind"],
  ['pickaxe', 'digs a hole and lets them walk into it'],
  ['trident', "fights only where it's wet and is unbeatable there"],
  ['snowballs', 'annoys them until they make a mistake'],
  ['shovel', 'builds a wall first and fights over it'],
  ['sword', 'charges, shouting your name, which is meant to help'],
  ['bow', 'climbs something high and reports from there'],
  ['torch', 'keeps the lights on and the monsters away from the beds'],
  ['lava bucket', 'means well, and you should stand back'],
  ['shield', 'retreats in perfect order, with the loot'],
  ['axe', 'takes on the biggest one and leaves you the rest as a courtesy'],
  ['potions', 'throws healing at friends and leftovers at enemies'],
  ['sword', 'counts hits aloud and disputes yours'],
  ['traps', 'asks you to lure them over here, no, a bit further left'],
  ['bow', 'misses the first on purpose, allegedly'],
  ['hoe', 'defends the carrots, and only the carrots, to the death'],
  ['wolves', 'sends the dogs and worries about the dogs'],
  ['crossbow', 'one bolt, one quip, in that order'],
];

export const COMBAT: Combat[] = styles.map(([weapon, style]) => ({ weapon, style }));
