import { dstItemLabel, dstItemWithLabel } from '#shared/dontstarve/items';

/** What people say for things, where it isn't their label. */
const ALSO: Readonly<Record<string, string>> = {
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

/** "The sticks" as the game calls them. */
export function idOf(words: string): string {
  const said = words
    .trim()
    .toLowerCase()
    .replace(/^(a|an|the|some) /, '');
  const forms = [said, said.replace(/s$/, ''), said.replace(/es$/, '')];
  for (const form of forms) {
    const id = ALSO[form] ?? dstItemWithLabel(form);
    if (id) return id;
  }
  // The game roasts and toasts, where people cook.
  const raw = /^(?:cooked|roast(?:ed)?|grilled|toasted) (.+)/.exec(said)?.[1];
  if (raw) return `${idOf(raw)}_cooked`;
  // "Axes", but "twigs" and "boards" are never one.
  const single = /[^s]s$/.test(said) && !/^(twigs|rocks|berries|seeds|boards|petals)$/.test(said);
  return (single ? said.slice(0, -1) : said).replaceAll(' ', '_');
}

/** What stands and walks around, where the game's own word says little. */
const AROUND: Readonly<Record<string, string>> = {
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

/** What she reads for it. */
export const plain = (id: string): string => AROUND[id] ?? dstItemLabel(id).toLowerCase();

/** "3 cut grass" */
export const counted = (count: number, id: string): string =>
  count > 1 ? `${count} ${plain(id)}` : plain(id);

/** A sentence of the helper with the names that people know. */
export const plainly = (text: string): string =>
  text.replace(/\b[a-z]+(_[a-z]+)*\b/g, (word) => {
    const label = plain(word);
    return label.includes(' ') || word.includes('_') ? label : word;
  });
