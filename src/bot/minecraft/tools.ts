import type { Entity } from 'prismarine-entity';
import { ALLOWED } from '../allowed';
import { Failure, type Tool } from '../body';
import { kindOf } from './creatures';
import { fight } from './fight';
import { plain } from './land/blocks';
import type { Spot } from './land/places';
import { seek } from './legs/appear';
import { notReached } from './legs/obstacle';
import { isOwned, ownedAdvice } from './owned';
import { searchPlayer } from './search';
import type { Self } from './self';
import { distanceFrom, sees } from './sight';
import { sleep } from './sleep';
import type { Stance } from './stance';

const GO_MS = 90_000;
const BESIDE = 4;
/** How far an animal in the middle of a small pen may be. */
const ACROSS_FENCE = 5;
const MAX_GOES = 5;

const text = (description: string) => ({ type: 'string', description });

/** The destinations of `go` by directions. After an interruption, she continues to the same place. */
const destinations = new WeakMap<Record<string, unknown>, Spot>();

/** Returns the tools for walking, waiting, sleeping and fighting. */
export function tools(self: Self, stance: Stance): Tool[] {
  const { bot, company, legs, places } = self;

  const comeTo = async (who: string, signal: AbortSignal) => {
    const name = company.call(who);
    const isFound = async () =>
      company.bodyOf(who) !== undefined ||
      (await seek(self, who, signal)) ||
      (who === company.playerName && (await searchPlayer(self, signal)));
    if (!(await isFound())) {
      throw new Failure('target_not_found', `${name} is out of sight; ask where they are`);
    }
    // Follow somebody who walks on.
    let failure: unknown;
    for (let tries = 0; tries < MAX_GOES && !failure; tries++) {
      const friend = company.bodyOf(who);
      if (!friend || (distanceFrom(bot, friend) < BESIDE && sees(bot, friend))) break;
      const options = { signal, withinMs: GO_MS, approach: true };
      await legs.near(friend.position, tries ? 1.5 : 2.5, options).catch((error) => {
        if (!(error instanceof Failure)) throw error;
        failure = notReached(error, self, friend);
      });
    }
    // Once the player has called her, she doesn't go back to a guest.
    const { post } = self.kept;
    const goesOn = post.kind === 'follow' && (post.who === who || who !== company.playerName);
    if (!goesOn) stance.stayNear();
    if (failure) throw failure;
    const friend = company.bodyOf(who);
    if (friend && sees(bot, friend)) return `you are with ${name}`;
    throw new Failure(
      'no_path',
      `something solid is still between you and ${name}, and there is no way in`,
    );
  };

  /** Goes up to an animal, also if it walks on. */
  const comeToCreature = async (creature: Entity, signal: AbortSignal) => {
    const name = plain(kindOf(creature));
    const isWithin = (steps: number) => distanceFrom(bot, creature) < steps && sees(bot, creature);
    for (let tries = 1; tries <= MAX_GOES && !isWithin(BESIDE); tries++) {
      if (!self.creatures.isAlive(creature)) break;
      const goal = creature.position.clone();
      try {
        await legs.near(goal, 2.5, { signal, withinMs: GO_MS, approach: true });
      } catch (error) {
        if (!(error instanceof Failure)) throw error;
        if (isWithin(ACROSS_FENCE)) break;
        const hasMoved = creature.position.distanceTo(goal) > 1;
        if (!hasMoved || tries === MAX_GOES) throw error;
      }
    }
    if (!self.creatures.isAlive(creature) || !isWithin(ACROSS_FENCE))
      throw new Failure('target_not_found', `the ${name} is no longer there`);
  };

  const isPlayer = (to: unknown) => {
    const { who } = places.find(String(to)) ?? {};
    return who !== undefined && who === company.playerName;
  };
  /** Whether she was told to follow the player. */
  const followsPlayer = () => {
    const { post } = self.kept;
    return post.kind === 'follow' && post.who === company.playerName;
  };

  return [
    {
      name: 'go',
      kind: 'deed',
      isUrgent: true,
      description:
        'Walk to somebody, a place that you know, a thing or an animal around you, to coordinates, or in a direction. You set off at once, also while you are busy, and soon come back to the player by yourself.',
      input: {
        to: text('e.g. a name, "the house", "water", "30 steps north", "100 64 -20"'),
        wait: { type: 'boolean', description: 'Wait there instead of coming back' },
      },
      required: ['to'],
      needsPermission: ({ to, wait }) => places.isHidden(to) || wait === true,
      async run(input, signal) {
        const { to, wait } = input;
        const spot = destinations.get(input) ?? places.locate(to);
        if (spot.isFlat) destinations.set(input, spot);
        if (spot.who !== undefined) return comeTo(spot.who, signal);
        const { at, isFlat, range = 2, creature } = spot;
        const { x, y, z } = at;
        if (creature) await comeToCreature(creature, signal);
        else await legs.near(isFlat ? { x, z } : { x, y, z }, range, { signal, withinMs: GO_MS });
        if (wait === true || stance.isStaying) stance.stay();
        else stance.linger();
        return `you are there: ${to}`;
      },
    },
    {
      name: 'fight',
      kind: 'deed',
      description:
        'Hunt a creature down. You defend yourself and the player without being told, so this is only for what keeps away.',
      input: { target: text('e.g. "zombie"'), allowed: ALLOWED },
      required: ['target'],
      needsPermission: false,
      async run({ target, allowed }, signal) {
        const who = places.find(String(target))?.who;
        if (who !== undefined) {
          throw new Failure('refused', `you would really hurt ${company.call(who)}`);
        }
        const all = self.creatures.named(String(target));
        const foe = all.find((one) => allowed === true || !isOwned(self, one));
        if (!foe && all[0]) throw new Failure('refused', ownedAdvice([kindOf(all[0])]));
        if (!foe) throw new Failure('target_not_found', `no ${target} in sight`);
        const kind = plain(kindOf(foe));
        if (await fight(self, foe, { signal })) return `the ${kind} is dead`;
        throw new Failure('timeout', `the ${kind} got away`);
      },
    },
    {
      name: 'sleep',
      kind: 'deed',
      description:
        'Go to bed for the night. It needs a free bed nearby, or one in your bag. When the player goes to bed, you do so by yourself.',
      needsPermission: false,
      async run(_input, signal) {
        await sleep(self, signal);
        return bot.time.isDay
          ? 'you slept; it is morning'
          : 'you are up again, but it is still night';
      },
    },
    {
      name: 'follow',
      kind: 'moment',
      description: 'Stay close to somebody from now on, whenever you are not busy.',
      input: { who: text('the player if left out') },
      needsPermission: ({ who = 'player' }) => followsPlayer() && !isPlayer(who),
      run({ who = 'player' }) {
        const name = places.locate(who).who;
        if (name === undefined) throw new Failure('target_not_found', 'nobody like that is here');
        stance.follow(name);
        return `you follow ${company.call(name)}`;
      },
    },
    {
      name: 'stay',
      kind: 'moment',
      description:
        'Wait where you are. With near_player you stroll around near the player instead, without following every step.',
      input: { near_player: { type: 'boolean' } },
      // Where she waits, only the player can call her away.
      needsPermission: ({ near_player }) => near_player !== true || followsPlayer(),
      run({ near_player }) {
        if (near_player) {
          stance.stayNear();
          return 'you stay around';
        }
        const isLeaving = stance.stay();
        return isLeaving ? 'you wait here; your things stay where you died' : 'you wait here';
      },
    },
    {
      name: 'name_place',
      kind: 'moment',
      description: 'Remember the spot where you stand by a name, such as "home".',
      input: { name: text('its name') },
      required: ['name'],
      run({ name }) {
        places.name(String(name).slice(0, 40), bot.entity.position);
        return `you will find ${name} again`;
      },
    },
  ];
}
