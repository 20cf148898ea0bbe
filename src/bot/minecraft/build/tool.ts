import { Failure, type Tool } from '../../body';
import type { Hands } from '../hands/hands';
import { itemsNamed } from '../hands/itemWords';
import type { Workshop } from '../hands/obtain';
import { describeWay } from '../land/directions';
import { Vec3 } from '../libraries';
import { isEntrusted } from '../owned';
import type { Self } from '../self';
import { bridgeFor } from './bridge';
import { Builder, describeMissing } from './builder';
import { house, type Plan, planFromLayers, tower, wall } from './plans';
import { siteFor } from './site';
import { takeDown } from './takeDown';
import type { Work } from './works';

type Input = Record<string, unknown>;

interface Site {
  plan: Plan;
  corner: Vec3;
}

const text = (description: string) => ({ type: 'string', description });
const number = (description: string) => ({ type: 'integer', description });

/** How far she goes to finish something instead of starting a new one. */
const ANYWHERE = 100;
const THERE = 25;
const BESIDE = 8;
/** Matches "sam's" and "tree-house" as one word. */
const WORD = /[\p{L}\p{M}\p{N}]+(?:['’-][\p{L}\p{M}\p{N}]+)*/gu;
const MAX_NAME_WORDS = 3;
const MAX_NAME = 24;

/** The buildings of interrupted calls, to continue with them. */
const interrupted = new WeakMap<Input, Work>();

/**
 * Where to build, noted when the companion decides on it. Before she begins, the player may have
 * walked away.
 */
const plannedPlaces = new WeakMap<Input, Vec3>();

/** Returns at most three words, because guests could have her remember a whole sentence as a name. */
const nameIn = ({ what }: Input) =>
  (String(what).toLowerCase().match(WORD) ?? [])
    .join(' ')
    .replace(/^((an?|the|my|our|your|some|little) )+/, '')
    .split(' ', MAX_NAME_WORDS)
    .join(' ')
    .slice(0, MAX_NAME);

/** Removes something that she has built. */
export const takeDownTool = (
  { bot, kept, legs, places }: Self,
  hands: Hands,
  workshop: Workshop,
): Tool => ({
  name: 'take_down',
  kind: 'deed',
  description: 'Take away something that you have built, or begun to, and keep its blocks.',
  input: { what: text('What you called it, as "wall"') },
  required: ['what'],
  async run(input, signal) {
    const name = nameIn(input);
    const work = kept.works.find(name, bot.entity.position, ANYWHERE);
    if (!work) throw new Failure('target_not_found', `you have built no ${name} around here`);
    const corner = new Vec3(...work.corner);
    // She knows only the land around her.
    if (corner.distanceTo(bot.entity.position) > THERE) {
      await legs.near(corner, BESIDE, { signal }).catch((error) => {
        if (!(error instanceof Failure) || !bot.blockAt(corner)) throw error;
      });
    }
    const left = await takeDown(work, hands, workshop, signal);
    if (left > 0) {
      const why = `you can't get at ${left} blocks of the ${name}, which are still there`;
      throw new Failure('partial', why);
    }
    kept.works.forget(work);
    places.forget(`the ${name}`);
    const others = work.plan.cells.filter(({ x, y, z, item }) => {
      const block = item && bot.blockAt(corner.offset(x, y, z));
      return block && block.boundingBox === 'block';
    });
    const rest = others.length > 0 ? `, but for ${others.length} blocks that aren't yours` : '';
    return `the ${name} is gone${rest}`;
  },
});

/** Builds something, or finishes what she has begun. */
export function buildTool(self: Self, hands: Hands, workshop: Workshop): Tool {
  const { bot, claims, kept, places } = self;
  const { works } = kept;

  /** Returns the blocks that a word may mean: planks for "wood", and gold blocks for "gold". */
  const materialsNamed = (word: unknown): string[] => {
    const blocksOf = (words: string) =>
      itemsNamed(bot.registry, words).filter((name) => bot.registry.blocksByName[name]);
    const names = [`${word}`, `${word} block`].map(blocksOf).find(({ length }) => length > 0);
    if (!names || /log/i.test(String(word))) return names ?? [];
    return names.map((name) => name.replace(/_log$/, '_planks'));
  };
  const material = (word: unknown): string => {
    const names = materialsNamed(word);
    if (names.length === 0) throw new Failure('bad_args', `there is no material "${word}"`);
    return workshop.kindOf(names);
  };

  /** Whether it takes the player's things. Others could take them away again. */
  const takesEntrusted = ({ material = 'planks', key }: Input) =>
    [material, ...Object.values(key ?? {})]
      .map(materialsNamed)
      .some(
        (items) =>
          items.some((name) => isEntrusted(self, name)) ||
          workshop.spendsEntrusted([{ items, count: hands.bag.count(items) + 1 }]),
      );

  function planOf(name: string, input: Input): Plan {
    const size = (wanted: unknown, usual: number, min: number, max: number) =>
      Math.min(max, Math.max(min, Math.round(Number(wanted)) || usual));
    const { width, depth, height } = input;
    if (input.layers !== undefined) {
      const key = (input.key ?? {}) as Record<string, unknown>;
      const meanings = new Map<string, string>();
      return planFromLayers(input.layers, (letter) => {
        if (!(letter in key))
          throw new Failure('bad_args', `the key doesn't say what "${letter}" is`);
        const item = meanings.get(letter) ?? material(key[letter]);
        meanings.set(letter, item);
        return item;
      });
    }
    const isFence = name.includes('fence');
    const item = material(input.material ?? (isFence ? 'fence' : 'planks'));
    if (isFence || name.includes('wall')) {
      return wall(size(width, 7, 2, 20), size(height, isFence ? 1 : 2, 1, 5), item);
    }
    if (/tower|pillar/.test(name)) return tower(size(height, 6, 3, 9), item);
    if (/house|hut|home|cabin|shelter|shed/.test(name)) {
      const posts = item.replace('planks', 'log');
      return house({
        width: size(width, 5, 4, 9),
        depth: size(depth, 5, 4, 9),
        height: size(height, 3, 3, 5),
        walls: item,
        posts: bot.registry.blocksByName[posts] ? posts : item,
        door: workshop.kindOf(itemsNamed(bot.registry, 'door')),
      });
    }
    throw new Failure('bad_args', `you have no plan for a "${name}": draw it with layers and key`);
  }

  /** Whether something of hers near this place has lost blocks. */
  const hasHoles = (work: Work, place: Vec3) =>
    new Vec3(...work.corner).distanceTo(place) < THERE &&
    new Builder(hands, workshop, work).missing.length > 0;

  /** Whether any block that she has placed of it still stands. */
  const hasBlocks = ({ plan, corner }: Work) =>
    plan.cells.some(({ x, y, z, item }) => {
      const at = new Vec3(...corner).offset(x, y, z);
      return item && claims.isHers(at) && bot.blockAt(at)?.boundingBox !== 'empty';
    });

  const placeFor = ({ near }: Input): Vec3 | undefined =>
    near === undefined
      ? (places.find('player')?.at ?? bot.entity.position)
      : places.find(String(near))?.at;

  /** Continues an unfinished building, unless the call is for another one or another place. */
  function begin(name: string, input: Input): Work {
    const current = placeFor(input);
    const place = plannedPlaces.get(input) ?? current;
    if (!place) throw new Failure('target_not_found', `you don't know where "${input.near}" is`);
    const known = works.find(name, place, input.near === undefined ? ANYWHERE : THERE);
    let begun = known && (!known.isDone || hasHoles(known, place)) ? known : undefined;
    const isNewPlan = input.layers !== undefined || input.material !== undefined;
    if (begun && isNewPlan && !begun.isDone && !hasBlocks(begun)) {
      // She may plan it again with another material, because she can't get the first one.
      works.forget(begun);
      begun = undefined;
    }
    const isBridge = name.includes('bridge');
    // She needn't draw it again to continue.
    if (begun && (isBridge || input.layers === undefined)) return begun;
    if (isBridge) return start(name, bridgeAt(place, input));
    const plan = planOf(name, input);
    if (begun?.plan.cells.length === plan.cells.length) return begun;
    // Ground that is too far away isn't loaded.
    const corner = siteFor(plan, place, self) ?? (current && siteFor(plan, current, self));
    if (!corner) {
      throw new Failure(
        'refused',
        'there is no level free ground around here; go somewhere flatter',
      );
    }
    return start(name, { plan, corner });
  }

  function bridgeAt(place: Vec3, input: Input): Site {
    const bridge = bridgeFor(place, material(input.material ?? 'planks'), self);
    if (bridge) return bridge;
    const why = 'there is no water around here that a bridge could cross';
    throw new Failure('target_not_found', why);
  }

  function start(name: string, { plan, corner: { x, y, z } }: Site): Work {
    const work: Work = { name, plan, corner: [x, y, z] };
    works.begin(work);
    return work;
  }

  return {
    name: 'build',
    kind: 'deed',
    description:
      'Build something on free ground, getting all the material first. Either a house, a wall, a tower or a bridge over water, or anything else that you draw. What you began before is finished first, and what has lost blocks is mended. To have a second one, give it another name.',
    input: {
      what: text('"house", "wall", "tower", "bridge", or a short name for what you draw'),
      width: number('Of a house (4 to 9 blocks) or a wall (up to 20)'),
      depth: number('Of a house (4 to 9)'),
      height: number('Of a tower (3 to 9), a wall or the walls of a house (up to 5)'),
      material: text('As "planks" or "stone"'),
      near: text('A player or a place; the player if left out'),
      layers: {
        type: 'array',
        items: { type: 'array', items: { type: 'string' } },
        description:
          'Your drawing: a list of rows for each layer, the ground first; each letter is a block, "." stays free. At most 9 x 9 x 9. [["sss","s.s","sss"]] is a ring',
      },
      key: {
        type: 'object',
        description: 'Which block each letter is, as {"s":"stone","p":"planks"}',
      },
    },
    required: ['what'],
    needsPermission: (input) => takesEntrusted(input) || places.isHidden(input.near),
    onPlanned(input) {
      const place = placeFor(input);
      if (place) plannedPlaces.set(input, place.clone());
    },
    async run(input, signal) {
      const name = nameIn(input);
      const work = interrupted.get(input) ?? begin(name, input);
      interrupted.set(input, work);
      const builder = new Builder(hands, workshop, work);
      const left = await builder.build(signal);
      const { width, depth } = work.plan;
      const middle = new Vec3(...work.corner).offset(width / 2, 0, depth + 1);
      places.name(`the ${name}`, middle);
      if (left > 0) {
        const lacks = describeMissing(builder.missing) || 'room';
        const why = builder.isInTheWay ? ': somebody stands where that goes' : '';
        throw new Failure('partial', `the ${name} stands, but it still lacks ${lacks}${why}`);
      }
      works.finish(work);
      const height = Math.max(...work.plan.cells.map(({ y }) => y)) + 1;
      const where = describeWay(bot.entity.position, middle);
      return `the ${name} is finished, ${height > 1 ? `${height} blocks high, ` : ''}${where}`;
    },
  };
}
