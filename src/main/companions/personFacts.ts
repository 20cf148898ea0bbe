import type { Character } from '#shared/character';

/** Older beings, such as elves, don't sound or look old. */
const MAX_AGE = 100;
const OPENING_CHARS = 200;

/** Words with spaces around them, by language, and words in Chinese and Japanese. */
const GENDERS = {
  female: {
    words: [
      'she|her|female|woman|girl|lady|mother|mum|mom|grandmother|grandma|granny|aunt|sister|daughter|wife|widow|girlfriend|queen|princess|witch|goddess|actress|mrs|ms',
      'она|её|ее|ей|женщина|девушка|девочка|бабушка|старушка|мать|мама|т[её]тя|сестра|дочь|жена|вдова|королева|принцесса|ведьма|богиня',
      'ela|mulher|menina|garota|moça|mãe|avó|vovó|velhinha|irmã|tia|filha|viúva|rainha|princesa|bruxa|senhora|dona',
      'ella|mujer|chica|niña|madre|abuela|anciana|hermana|tía|hija|viuda|reina|bruja|señora|doña',
      'lei(?= è)|donna|ragazza|bambina|nonna|vecchietta|sorella|zia|figlia|vedova|regina|principessa|strega|signora',
    ],
    characters:
      '女(?!儿|兒|朋友|友)|她|奶奶|外婆|老婆婆|老太|姑娘|妈妈|母亲|姐姐|妹妹|阿姨|おばあ|お婆|おばさん|お母さん|母親|お姉',
  },
  male: {
    words: [
      // Spanish "he sido" and Italian "canta male" are something else.
      'he(?! \\p{L}+(?:[ai]d|ch|st)o(?!\\p{L}))|his|(?<=(?:^|[:,(]|an?|is|old|young) ?)male',
      'man|boy|guy|gentleman|father|dad|grandfather|grandpa|uncle|brother|son of|husband|widower|boyfriend|king|prince|wizard|mr',
      'он|его|ему|мужчина|мужик|парень|мальчик|дедушка|дед|старик|отец|папа|дядя|брат|сын|муж|вдовец|король|принц',
      'ele|homem|menino|garoto|rapaz|pai|avô|vovô|velhinho|irmão|tio|filho|viúvo|bruxo|senhor',
      'él|hombre|chico|niño|padre|abuelo|anciano|hermano|tío|hijo|viudo|príncipe|señor|(?<=(?:un|el|um|o) )re[iy]',
      'lui|uomo|ragazzo|bambino|nonno|vecchietto|fratello|zio|figlio|vedovo|principe|signore',
    ],
    characters:
      '男(?!朋友|友|勝)|(?<![其吉])他(?![のに人者])|彼(?![女氏此])|爷爷|外公|老头|大爷|小伙|爸爸|父亲|哥哥|弟弟|叔叔|大叔|おじい|お爺|おじさん|お父さん|父親|お兄|少年',
  },
} as const;

/** "su mujer" and "the king's daughter" are about somebody else. "she's" isn't. */
const wordPattern = (words: string) =>
  `(?<!\\p{L}|(?<!\\p{L})(?:su|su[ao]|seu) )(?:${words})(?!\\p{L}|(?<!he)['’]s)`;

const AGES = [
  // "a 70-year-old man", but not "with a 6-year-old daughter"
  '(?<!(?:with|of|has|her|his)(?: an?)? )(\\d+)(?:[- ]?(?:years?|yr)[- ]old|[- ]?y/?o(?!\\p{L})|-летн| ?[岁歲歳才])',
  // "de 81 años", but not "hace 5 años" or "con 30 años de experiencia"
  '(?<!(?<!\\p{L})(?:há|faz|hace|lleva|com?|con|da|уже|в|за|через|работает|живёт) )(\\d+) (?:лет|года?|anos|años|anni)(?!\\p{L})',
  // "Mira, 25, a baker" or "Age: 25", but not "Unit 7, a robot"
  "(?<=(?:[,:(、]|(?<!\\p{L})(?:is|am|ist|aged?)|['’](?:m|s|re)) ?)(\\d+)(?=\\s*(?:[,.;!)。、\\n]|and |$))",
].map((pattern) => new RegExp(`(?<![\\d.])${pattern}`, 'iu'));

/** Grandparents and "old" people are this old if the text has no number. */
const ELDER_AGE = 75;
const ELDERS =
  /^(?:grand(?:mother|father|ma|pa)|granny|бабушка|старушка|дед|старик|vov[óô]|av[óô]|velhinh|abuel|ancian|nonn|vecchiett|奶奶|外婆|老婆婆|老太|爷爷|外公|老头|大爷|おばあ|お婆|おじい|お爺)|^old /iu;

/** The first sentence. The points of "Dr." and "Mrs." don't end it. */
const FIRST_SENTENCE = /^.*?(?:[.!?。！？](?<!\b(?:mrs?|ms|dr|prof|sra?|st)\.)|$)/is;

/** Younger ages mostly belong to animals, unless a word for a child is near. */
const MIN_AGE = 13;
const CHILD =
  /girl|boy|child|\bkid|toddler|девочк|мальчик|реб[её]нок|menin[oa]|garot[oa]|criança|niñ[oa]|bambin[oa]|女孩|男孩|孩子|小孩|女の子|男の子|子供|子ども|少女|少年/iu;
const NEAR_CHARS = 20;

export interface PersonFacts {
  gender: 'female' | 'male' | null;
  age: number | null;
}

/** Reads who a companion is from the beginning of her persona. In doubt, both facts are `null`. */
export function personFactsOf({ source, expanded }: Character['persona']): PersonFacts {
  const core = /^#+ *CORE\b[^\n]*\n+([^#]+)/im.exec(expanded)?.[1];
  const firstSentence = FIRST_SENTENCE.exec(source.trim())?.[0] ?? '';
  // Full-width digits and punctuation become normal ones.
  const opening = (core ?? firstSentence).slice(0, OPENING_CHARS).normalize('NFKC');
  const [who] = [wordFor('female', opening), wordFor('male', opening)]
    .flatMap((word) => word ?? [])
    .sort((a, b) => a.at - b.at);
  const found = AGES.map((pattern) => pattern.exec(opening)).find(Boolean);
  const age = Number(found?.[1] ?? who?.age);
  const isLikely = age >= MIN_AGE || (found && isChildAt(found));
  return {
    gender: who?.gender ?? null,
    age: isLikely && age > 0 && age <= MAX_AGE ? age : null,
  };
}

const isChildAt = ({ 0: words, index, input }: RegExpExecArray): boolean =>
  CHILD.test(input.slice(Math.max(0, index - NEAR_CHARS), index + words.length + NEAR_CHARS));

/** Finds the first word for this gender, and the age that it suggests. */
function wordFor(gender: keyof typeof GENDERS, text: string) {
  const { words, characters } = GENDERS[gender];
  const pattern = new RegExp(
    `(?:(?<!years?[- ])\\bold )?${wordPattern(words.join('|'))}|${characters}`,
    'iu',
  );
  const found = pattern.exec(text);
  return found && { gender, at: found.index, age: ELDERS.test(found[0]) ? ELDER_AGE : null };
}
