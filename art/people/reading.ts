import type { Beard } from '../head/beard';
import type { Garment } from '../head/clothes';
import type { Mood } from '../head/expressions';
import type { BeastEars, Glasses } from '../head/extras';
import type { HairdoName } from '../head/hair/hairdos';
import type { Animal } from './animals';
import { CLOTH_COLOURS, type HairColour, type Iris } from './palette';
import type { Description, Gender } from './personFor';

/** Words and their meanings. The first match counts. */
type Words<T> = readonly (readonly [words: RegExp, meaning: T])[];
const meaning = <T>(text: string, words: Words<T>): T | undefined =>
  words.find(([word]) => word.test(text))?.[1];

const HAIRDOS: Words<HairdoName> = [
  [/hijab|headscarf|veil/, 'headscarf'],
  [/turban/, 'turban'],
  [/beanie|woolly hat|knit(ted)? (cap|hat)/, 'beanie'],
  [/\bbald(?!ing)|shaved head|shaven/, 'bald'],
  [/balding|thinning|receding/, 'wreath'],
  [/buzz|stubbly hair|close-cropped|cropped close/, 'buzz'],
  [/afro/, 'afro'],
  [/dreadlocks|\blocs\b/, 'locs'],
  [/box braids|cornrows|beaded/, 'braids'],
  [/braid|plait|pigtail/, 'plaits'],
  [/space buns|two buns|twin buns/, 'twoBuns'],
  [/ponytail/, 'ponytail'],
  [/\bbun\b|chignon|topknot|updo|pinned up/, 'bun'],
  [/undercut|quiff|pompadour/, 'quiff'],
  [/slick|swept back|combed back/, 'slick'],
  [/windswept|spik|tousled|unruly|wild hair/, 'windswept'],
  [/pixie/, 'pixie'],
  [/\bbob\b/, 'bob'],
  [/short[^.]{0,20}(curl|coil)|(curl|coil)[^.]{0,12}short/, 'curlyShort'],
  [/curl|coil|ringlet/, 'curlyLong'],
  [/wav[ey]/, 'waves'],
  [/fringe|bangs/, 'fringe'],
  [/shoulder-length|chin-length|curtain/, 'curtains'],
  [/short|cropped/, 'pixie'],
  [/long|straight/, 'straight'],
];

const HAIR_COLOURS: Words<HairColour> = [
  [/platinum/, 'platinum'],
  [/silver/, 'silver'],
  [/gr[ea]y/, 'grey'],
  [/white|snow/, 'white'],
  [/strawberry|ginger|copper|orange/, 'ginger'],
  [/auburn|russet/, 'auburn'],
  [/chestnut|mahogany/, 'chestnut'],
  [/crimson|scarlet|cherry/, 'red'],
  [/\bred\b/, 'ginger'],
  [/ash|sandy|mousy/, 'ash'],
  [/blond|golden|honey|flaxen/, 'blond'],
  [/pink|rose/, 'pink'],
  [/teal|turquoise|aqua/, 'teal'],
  [/blue|navy|indigo/, 'blue'],
  [/green|moss|emerald/, 'green'],
  [/purple|violet|lavender|lilac/, 'purple'],
  [/black|raven|jet|ebony/, 'black'],
  [/dark/, 'darkbrown'],
  [/brown|brunette/, 'brown'],
];

const IRISES: Words<Iris> = [
  [/amber|gold|yellow|honey/, 'amber'],
  [/hazel/, 'hazel'],
  [/green|emerald|jade/, 'green'],
  [/blue|azure|sapphire/, 'blue'],
  [/gr[ea]y|silver|steel/, 'grey'],
  [/violet|purple|lavender/, 'violet'],
  [/red|crimson|ruby/, 'red'],
  [/black|dark/, 'dark'],
  [/brown/, 'brown'],
];

const SKINS: Words<number> = [
  [/pale|porcelain|ivory|very fair/, 0.02],
  [/olive|tan(ned)?\b|sun-kissed/, 0.42],
  [/golden|bronze|caramel/, 0.5],
  [/very dark|ebony|deep/, 0.97],
  [/light brown|warm brown/, 0.58],
  [/dark/, 0.85],
  [/brown/, 0.7],
  [/fair|light|rosy/, 0.12],
];

const BEARDS: Words<Beard> = [
  [/clean-shaven/, 'none'],
  [/stubble/, 'stubble'],
  [/goatee/, 'goatee'],
  [/short beard|trimmed beard/, 'short'],
  [/beard/, 'full'],
  [/mou?stache/, 'moustache'],
];

const GLASSES: Words<Glasses> = [
  [/half-moon|reading glasses/, 'half'],
  [/cat-eye/, 'cat'],
  [/(square|thick|horn-rimmed)[^,.]*(glasses|frames)/, 'square'],
  [/glasses|spectacles/, 'round'],
];

const GARMENTS: Words<Garment> = [
  [/headphones/, 'headphones'],
  [/hoodie|hooded/, 'hoodie'],
  [/dungarees|overalls|apron/, 'dungarees'],
  [/cloak|cape|robe|armou?r/, 'cloak'],
  [/kimono|wrap|tunic/, 'wrap'],
  [/blazer|suit|jacket|coat|waistcoat/, 'blazer'],
  [/turtleneck|jumper|sweater|pullover/, 'turtleneck'],
  [/scarf/, 'scarf'],
  [/cardigan|vest/, 'vneck'],
  [/t-shirt|\btee\b/, 'tee'],
  [/shirt|blouse/, 'shirt'],
];

const MOODS: Words<Mood> = [
  [/laugh|hilarious/, 'laugh'],
  [/excit|energetic|bubbly|exuberant|loud/, 'excited'],
  [/smug|cocky|haughty|arrogant/, 'smug'],
  [/mischie|teas|sly|wry|playful|sarcas/, 'smirk'],
  [/shy|timid|bashful/, 'embarrassed'],
  [/anxious|nervous|worr/, 'worried'],
  [/melanchol|\bsad|wistful/, 'sad'],
  [/grump|gruff|irritab|fierce/, 'annoyed'],
  [/deadpan|stoic|stern|aloof|cold|blunt/, 'deadpan'],
  [/sleepy|tired|weary|drowsy/, 'sleepy'],
  [/thoughtful|curious|pensive/, 'thinking'],
  [/calm|gentle|quiet|serene|soft/, 'calm'],
  [/warm|cheer|happy|friendly|kind|bright/, 'happy'],
];

const EARS: Words<BeastEars> = [
  [/fox|wolf|dog|hound|jackal/, 'fox'],
  [/bear|mouse|otter|badger|raccoon/, 'bear'],
  [/beastkin|\bcat\b|feline|lynx|tiger|lion/, 'cat'],
];

const ANIMALS: Words<Animal> = [
  [/moose|elk/, 'moose'],
  [/reindeer|deer|stag/, 'deer'],
  [/bear|panda/, 'bear'],
  [/mouse|rat|hamster|beaver|otter|badger|raccoon|squirrel/, 'rodent'],
  [/lion|tiger/, 'lion'],
  [/cat|kitten/, 'cat'],
  [/fox/, 'fox'],
  [/wolf/, 'wolf'],
  [/dog|puppy|hound/, 'dog'],
];
/**
 * Matches what a person is, but not an animal that they train, fear or are named after: "is a
 * stuffed moose who …".
 */
const IS_ANIMAL = new RegExp(
  `(?:^|[.!?]|\\b(?:is|are|am|was))\\s*(?:an?|the)\\s+(?:(?!with|who|that|of|for|to|from|in|by)[\\w'-]+\\s+){0,4}?(${ANIMALS.map(([word]) => word.source).join('|')})(?=[.,;!?]|$|\\s(?:who|that|which|with|in|from|of|at|on|and|named|called)\\b)`,
);

const AGES: Words<number> = [
  [/\bteen|eighteen/, 18],
  [/twenties|young/, 24],
  [/thirties/, 34],
  [/forties|middle-aged/, 46],
  [/fifties/, 55],
  [/sixties/, 65],
  [/seventies|elderly|\bold (wo)?man|grand(mother|father)/, 74],
];

const GENDERS: Words<Gender> = [
  [/non-?binary|androgynous/, 'other'],
  [/\b(woman|girl|female|she|her)\b/, 'female'],
  [/\b(man|boy|male|he|his)\b/, 'male'],
];

/** Words about the picture rather than the person. */
const FRAMING = /background|blur|focus|camera|viewer|shot|close-up|visible|space above/;

/** Reads a person's looks from a plain English text. */
export function readDescription(text: string): Description {
  const phrases = text
    .toLowerCase()
    .replace(/in the background:[^.]*/, '')
    .split(/[,.;:()]|\b(?:and|with|wearing|but)\b/)
    .filter((phrase) => !FRAMING.test(phrase));
  const prose = phrases.join(',');
  const about = (topic: RegExp) => phrases.filter((phrase) => topic.test(phrase)).join(', ');

  const hair = about(/hair|curls|braid|plait|ponytail|\bbun|\blocs|dreadlocks|afro|\bbob\b|pixie/);
  const clothing = about(new RegExp(GARMENTS.map(([word]) => word.source).join('|')));
  const [, years] = /\b([1-9]\d)[- ]years?[- ]old|\baged? (?:about )?([1-9]\d)\b/.exec(prose) ?? [];
  return {
    age: years ? Number(years) : meaning(prose, AGES),
    gender: meaning(prose, GENDERS),
    skin: meaning(about(/skin|complexion/), SKINS),
    hair: {
      worn: meaning(hair || about(/bald|shave|hijab|scarf|turban|beanie/), HAIRDOS),
      colour: meaning(hair, HAIR_COLOURS),
    },
    eyes: meaning(about(/\beyes?\b|eyed/), IRISES),
    beard: meaning(prose, BEARDS),
    glasses: meaning(prose, GLASSES),
    clothes: { kind: meaning(clothing, GARMENTS), colour: meaning(clothing, CLOTH_COLOURS) },
    mood: meaning(prose, MOODS),
    animal: meaning(IS_ANIMAL.exec(text.toLowerCase())?.[1] ?? '', ANIMALS),
    ears: meaning(about(/beastkin|\bears\b/), EARS),
  };
}
