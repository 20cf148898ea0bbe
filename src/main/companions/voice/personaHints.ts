import type { Seed } from 'lorewright';

const MAX_SEEDS = 2;

/** Words in a persona, and the trait that each of them suggests. */
const HINTS: readonly (readonly [RegExp, Seed])[] = [
  [/monoton|deadpan|flat[ -]voice|emotionless|dead inside|lifeless/i, 'stoic'],
  [/depress|gloomy|melanchol|morose|mopey|nihilis|despair/i, 'melancholic'],
  [/brooding|grim|tormented|haunted/i, 'brooding'],
  [/sarcas|sardonic|cynic|snark/i, 'sardonic'],
  [/dry[ -](?:wit|humor)|wry/i, 'dry-witted'],
  [/cheer|bubbly|sunny|peppy|chipper/i, 'sunny'],
  [/energetic|hyper|excitable|bouncy/i, 'restless'],
  [/playful|mischie|prankster|teas/i, 'mischievous'],
  [/shy|timid|soft[ -]spoken|meek|bashful/i, 'timid'],
  [/gentle|kind[ -]hearted|nurturing|motherly|caring/i, 'gentle'],
  [/calm|serene|zen|tranquil|composed/i, 'serene'],
  [/stoic|unflappable|reserved|impassive/i, 'stoic'],
  [/blunt|gruff|grumpy|brusque|no[ -]nonsense/i, 'blunt'],
  [/fierce|aggressive|warrior|battle|hot[ -]headed/i, 'fierce'],
  [/scheming|cunning|villain|menac|sinister/i, 'scheming'],
  [/proud|regal|noble|aristocrat|haughty/i, 'proud'],
  [/meticulous|precise|methodical|perfection/i, 'meticulous'],
  [/wise|sage|scholar|professor|mentor/i, 'aloof'],
  [/earnest|sincere|wholesome|loyal|devoted/i, 'devoted'],
  [/curious|inquisitive|wonder/i, 'curious'],
];

const ROBOT = /\brobot|android|automaton|machine|cyborg|synthetic|\bai\b|artificial intelligence/i;

/** Finds traits in a persona that influence the voice. */
export function personaVoiceHints(text: string): { seeds: Seed[]; robot: boolean } {
  const seeds = HINTS.filter(([words]) => words.test(text)).map(([, seed]) => seed);
  return { seeds: [...new Set(seeds)].slice(0, MAX_SEEDS), robot: ROBOT.test(text) };
}
