import { dstItemLabel, dstItemWithLabel } from '#shared/dontstarve/items';

/** Everyday words for items whose label differs. */
const SYNONYMS: Readonly<Record<string, string>> = {
  wood: 'log',
  grass: 'cutgrass',
  twig: 'twigs',
  stick: 'twigs',
  stone: 'rocks',
  rock: 'rocks',
  gold: 'goldnugget',
  berry: 'berries',
  seed: 'seeds',
  board: 'boards',
  plank: 'boards',
  petal: 'petals',
  flower: 'petals',
  fire: 'campfire',
  'camp fire': 'campfire',
  'log armor': 'armorwood',
  'log armour': 'armorwood',
  helmet: 'footballhat',
};

/** Returns the game's id of an item, for words such as "the sticks". */
export function idOf(words: string): string {
  const name = words
    .trim()
    .toLowerCase()
    .replace(/^(a|an|the|some) /, '');
  const forms = [name, name.replace(/s$/, ''), name.replace(/es$/, '')];
  for (const form of forms) {
    const id = SYNONYMS[form] ?? dstItemWithLabel(form);
    if (id) return id;
  }
  // Cooked food ends in "_cooked", whatever people call it.
  const raw = /^(?:cooked|roast(?:ed)?|grilled|toasted) (.+)/.exec(name)?.[1];
  if (raw) return `${idOf(raw)}_cooked`;
  // Make "axes" singular, but keep "twigs" and "boards".
  const single = /[^s]s$/.test(name) && !/^(twigs|rocks|berries|seeds|boards|petals)$/.test(name);
  return (single ? name.slice(0, -1) : name).replaceAll(' ', '_');
}

/** Names for things whose id says little. */
const PLAIN_NAMES: Readonly<Record<string, string>> = {
  berrybush: 'berry bush',
  berrybush2: 'berry bush',
  rock1: 'boulder',
  rock2: 'boulder with gold',
  rock_flintless: 'boulder',
  carrot_planted: 'carrot in the ground',
  evergreen_sparse: 'evergreen',
  deciduoustree: 'birchnut tree',
  rabbithole: 'rabbit hole',
  spiderden: 'spider den',
  pigman: 'pig',
  pighouse: 'pig house',
  killerbee: 'killer bee',
  multiplayer_portal: 'the portal',
};

/** Returns the name of a thing for the model. */
export const plain = (id: string): string => PLAIN_NAMES[id] ?? dstItemLabel(id).toLowerCase();

/** Returns a text such as "3 cut grass". */
export const counted = (count: number, id: string): string =>
  count > 1 ? `${count} ${plain(id)}` : plain(id);

/** Replaces the game's ids in a text of the helper with names. */
export const withPlainNames = (text: string): string =>
  text.replace(/\b[a-z]+(_[a-z]+)*\b/g, (word) => {
    const label = plain(word);
    return label.includes(' ') || word.includes('_') ? label : word;
  });
