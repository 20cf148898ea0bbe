import type { Entity } from 'prismarine-entity';
import { isHostile, kindOf } from './creatures';
import { droppedItem } from './droppedItem';
import { amount } from './hands/itemWords';
import { lostItems } from './hands/lost';
import { plain } from './land/blocks';
import { DIMENSIONS } from './land/dimension';
import { describeWay } from './land/directions';
import { Vec3 } from './libraries';
import type { Self } from './self';
import { distanceFrom, sees } from './sight';

const SIGHT = 24;
const MAX_LYING = 6;

const HOURS: readonly [until: number, words: string][] = [
  [1000, 'early morning'],
  [6000, 'morning'],
  [9000, 'afternoon'],
  [11_500, 'late afternoon'],
  [13_000, 'dusk'],
  [22_500, 'night'],
  [24_001, 'before dawn'],
];

const list = (words: readonly string[], otherwise: string) => words.join(', ') || otherwise;

/** Returns a text such as "2 cows" or "a zombie". */
const counted = (count: number, thing: string) => {
  if (count > 1) return `${count} ${thing}${/s$|sheep|fish/.test(thing) ? '' : 's'}`;
  return `${/^[aeiou]/.test(thing) ? 'an' : 'a'} ${thing}`;
};

/** Describes what people have lost, as "on the ground 3 torch 5 steps north". */
function lyingAround(self: Self): string[] {
  const kinds = new Map<string, { count: number; at: Vec3 }>();
  for (const { name, drop } of lostItems(self)) {
    const count = droppedItem(drop)?.count ?? 1;
    const known = kinds.get(name);
    if (known) known.count += count;
    else kinds.set(name, { count, at: drop.position });
  }
  return [...kinds]
    .slice(0, MAX_LYING)
    .map(
      ([name, { count, at }]) =>
        `on the ground ${amount(count, name)} ${describeWay(self.bot.entity.position, at)}`,
    );
}

/** Describes her situation in a few short lines. */
export function sceneOf(self: Self, stance: string, isForGuests: boolean): string {
  const { bot, company, landmarks, places } = self;
  const me = bot.entity.position;
  const from = (entity: Entity) => describeWay(me, entity.position);
  const holding = ({ equipment }: Entity) => {
    const name = equipment?.[0]?.name;
    return name && name !== 'air' ? `, holding ${plain(name)}` : '';
  };
  const { dimension } = self.kept;
  const hour = HOURS.find(([until]) => bot.time.timeOfDay < until)?.[1];
  const time =
    dimension === 'overworld'
      ? `In the game it is ${hour}${bot.isRaining ? ', raining' : ''}`
      : `You are in ${DIMENSIONS[dimension]}, which has no day and night`;
  const held = bot.heldItem ? `, holding ${plain(bot.heldItem.name)}` : '';
  const { player, playerName, lastSeen } = company;

  const kinds = new Map<string, Entity[]>();
  for (const one of self.creatures.all) {
    if (distanceFrom(bot, one) > SIGHT || (isHostile(one) && !sees(bot, one))) continue;
    kinds.set(kindOf(one), [...(kinds.get(kindOf(one)) ?? []), one]);
  }
  const around = [
    ...company.others
      .filter(([name]) => name !== playerName)
      .map(([name, entity]) => `${company.call(name)} ${from(entity)}`),
    ...[...kinds].map(([kind, [nearest, ...more]]) =>
      [
        counted(more.length + 1, plain(kind)),
        more.length > 0 && 'the nearest',
        nearest && from(nearest),
      ]
        .filter(Boolean)
        .join(' '),
    ),
    ...lyingAround(self),
    ...landmarks.all.map(([words, place]) => `${words} ${describeWay(me, place)}`),
  ];
  const unfinished = self.kept.works.unfinished.map(
    ({ name, corner: [x, y, z] }) => `the ${name} (${describeWay(me, new Vec3(x, y, z))})`,
  );
  const known = [...places.all].map(([name, place]) => `${name} (${describeWay(me, place)})`);
  const bag = new Map<string, number>();
  for (const { name, count } of bot.inventory.items()) bag.set(name, (bag.get(name) ?? 0) + count);

  const progress = self.progress();
  const place = player && !isForGuests && places.at(player.position);
  const outOfSight =
    playerName === undefined
      ? 'not here under a name that you know; they can write to you in the app'
      : `out of sight${lastSeen ? `, last seen ${describeWay(me, lastSeen)}` : ''}`;
  const whereabouts = player
    ? `${from(player)}${place ? `, at ${place}` : ''}${holding(player)}`
    : outOfSight;
  return [
    `${time}. You: health ${Math.ceil(bot.health)} of 20, food ${bot.food} of 20${held}. ${stance}`,
    progress && `So far: ${progress}.`,
    `${company.playerLabel}: ${whereabouts}.`,
    `Around you: ${list(around, 'nothing special')}.`,
    unfinished.length > 0 && `Begun and not finished: ${unfinished.join(', ')}.`,
    known.length > 0 && !isForGuests && `Places you know: ${known.join(', ')}.`,
    `Your bag: ${list(
      [...bag].map(([name, count]) => (count > 1 ? `${count} ${plain(name)}` : plain(name))),
      'empty',
    )}.`,
  ]
    .filter(Boolean)
    .join('\n');
}
