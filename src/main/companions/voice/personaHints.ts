import type { Seed } from 'lorewright';

const MAX_SEEDS = 2;

/**
 * Traits of personas. Each has the beginnings of words in English, Russian and the Romance
 * languages, and then words in Chinese and Japanese, which have no spaces.
 */
const HINTS: readonly (readonly [seed: Seed, beginnings: string, words: string])[] = [
  [
    'stoic',
    'monoton|deadpan|flat[ -]voice|emotionless|dead inside|lifeless|безэмоцион|бесстрастн|inexpres+iv|inespressiv',
    '面无表情|没有感情|無表情|感情がない',
  ],
  [
    'melancholic',
    'depress|gloomy|melan[ck]h?[oó]li|morose|mopey|nihilis|despair|меланхоли|уныл|мрачн|malinconic|deprimid',
    '忧郁|抑郁|消沉|憂鬱|陰気|悲観的',
  ],
  [
    'brooding',
    'brooding|grim|tormented|haunted|угрюм|терзаем|atormentad|tormentat',
    '阴郁|阴沉|物思い',
  ],
  [
    'sardonic',
    'sarcas|sarcást|sardonic|cynic|cínic|cinic|snark|саркаст|сарказм|циничн|язвител',
    '毒舌|讽刺|嘲讽|皮肉',
  ],
  [
    'dry-witted',
    'dry[ -](?:wit|humor)|wry|сух(?:ой|им) юмор|humor seco|umorismo secco',
    '冷幽默|冷めたユーモア',
  ],
  [
    'sunny',
    'cheer|bubbly|sunny|peppy|chipper|жизнерадостн|вес[её]л|alegre|allegr|solare',
    '开朗|阳光|活泼|明るい|陽気|朗らか',
  ],
  [
    'restless',
    'energetic|hyper|excitable|bouncy|энергичн|непоседлив|en[eé]rgic|inquiet|irrequiet',
    '精力充沛|好动|元気いっぱい|落ち着きのない',
  ],
  [
    'mischievous',
    'playful|mischie|prankster|teas|игрив|озорн|проказ|brincalh|travess|travies|juguet|giocos|birichin|dispettos',
    '调皮|淘气|恶作剧|いたずら|お茶目',
  ],
  [
    'timid',
    'shy|t[ií]mid|soft[ -]spoken|meek|bashful|застенчив|робк|стеснительн',
    '害羞|腼腆|内向|内気|恥ずかしがり|人見知り',
  ],
  [
    'gentle',
    'gentle|kind[ -]hearted|nurturing|motherly|caring|нежн|заботлив|добродушн|gentil|carinhos|cariños|amable|dolce|premuros',
    '温柔|善良|体贴|優しい|やさしい|思いやり',
  ],
  [
    'serene',
    'calm|serene|zen\\b|tranquil|composed|спокойн(?:ый|ая)|безмятежн',
    '冷静|平静|沉稳|穏やか|落ち着いた',
  ],
  [
    'stoic',
    'stoic|unflappable|reserved|impassive|невозмутим|сдержанн|estoic|imperturb|reservad|riservat',
    '沉默寡言|寡黙|動じない',
  ],
  [
    'blunt',
    'blunt|gruff|grumpy|brusque|no[ -]nonsense|грубоват|ворчлив|прямолинейн|rabugent|gruñ|brusc|burber|scontros',
    '直率|暴躁|粗鲁|ぶっきらぼう|無愛想',
  ],
  [
    'fierce',
    'fierce|aggressive|warrior|battle|hot[ -]headed|свиреп|агрессивн|воительниц|воинственн|fero[zc]|agres+iv|aggressiv|guerr(?:eir|er|ier)[oa]',
    '凶猛|好战|战士|戦士|好戦的|気性が激しい',
  ],
  [
    'scheming',
    'scheming|cunning|villain|menac|sinister|коварн|хитр|злоде|ardilos|vilã|villan[oa]|intrigant|malvagi|siniestr',
    '狡猾|阴险|反派|腹黒|ずる賢|悪役',
  ],
  [
    'proud',
    'proud|regal\\b|noble|aristocrat|haughty|горд(?:ый|ая|елив)|надменн|высокомерн|orgulhos|orgullos|orgoglios|altiv|altezzos|nobre|nobile',
    '骄傲|高傲|贵族|誇り高|高慢|貴族',
  ],
  [
    'meticulous',
    'meticulous|precise|methodical|perfection|педантичн|скрупул[её]зн|перфекцион|meticulos|perfe[ck]?cionis|perfezionis',
    '一丝不苟|严谨|完美主义|几帳面|完璧主義',
  ],
  [
    'aloof',
    'wise|sage|scholar|professor|mentor|мудр|уч[её]н(?:ый|ая)|профессор|наставни|s[aá]bi[oa]|profesor|saggi[oa]',
    '睿智|学者|教授|导师|賢者|博識|師匠',
  ],
  [
    'devoted',
    'earnest|sincere|wholesome|loyal|devoted|искренн|преданн|sincer[oa]|leal|devot[oa]',
    '真诚|忠诚|忠心|誠実|一途|忠実',
  ],
  ['curious', 'curious|inquisitive|wonder|любопытн|любознательн|curios[oa]', '好奇'],
];

/** Matches the beginning of a word in any script with letters. */
const beginning = (beginnings: string) => `(?<!\\p{L})(?:${beginnings})`;

const TRAITS = HINTS.map(
  ([seed, beginnings, words]) =>
    [seed, new RegExp(`${beginning(beginnings)}|${words}`, 'iu')] as const,
);

/**
 * Matches words for one robot, since people build "robots". "Android" is mostly the system of phones.
 * In Chinese and Japanese, the word ends its clause, unlike in ロボットを作る人.
 */
const ROBOT =
  /(?<!\p{L})(?:[Rr]obot|[Rr]obô|android|[Aa]ndroide|[Aa]utomaton|[Cc]yborg|[Cc]iborgue?|[Рр]обот|[Аа]ндроид|[Кк]иборг)(?!\p{L})|(?:机器人|仿生人|ロボット|アンドロイド|サイボーグ)(?=です|だ|[\s\p{P}]|$)/u;

/** The beginning of a sentence or clause, or "she is". */
const IS =
  "(?<=^|[.!?:;,\\n—–]\\s*|(?<!\\p{L})(?:is|am|are|[Ee]s|[Ss]oy|[Ee]res|[Éé]|[Ss]ou|[Èè]|[Ss]ono|[Ss]ei)\\s+|['’](?:m|s|re)\\s+)";
const END = '\\s*(?:[.,!?:;…)\\n—–]|$)';

/** Matches "an AI" where it says what the companion is, and not what she works on. */
const AI = new RegExp(
  [
    // "a kind AI that …", but not "an AI engineer" or "a fan of AI"
    `${IS}(?:[Aa]n?|[Tt]he)\\s+(?:(?!(?:of|on|in|for|with|about|to|and)\\s)[\\p{L}-]+,?\\s+){0,2}(?<!\\p{L}{3} \\p{L}+ing )(?:AI|ai|[Aa]rtificial intelligence)(?=${END}|\\s+(?:that|who|which|whose|with|from|in|on|of|and|named|called|assistant|companion)(?!\\p{L}))`,
    `${IS}(?:[Uu]ma?\\s+|[Uu]na\\s+|[Uu]n['’])(?:IA|AI|[Ii]ntelig[eê]ncia artificial|[Ii]nteligencia artificial|[Ii]ntelligenza artificiale)(?!\\p{L})`,
    `(?<=^|[.!?\\n—–]\\s*|(?<!\\p{L})(?:[Оо]на?|[Яя]|[Тт]ы)\\s+)(?:\\p{L}+[ыио]й\\s+)?(?:ИИ|[Ии]скусственный интеллект)(?=${END}|\\s+(?:с|из|в|по имени)\\s)`,
    '(?<=^|[\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}])(?<!从事|研究|开发|学习|喜欢|专业是|専門は|趣味は|仕事は)(?:AI|人工智能|人工知能)(?=です|だ|[。，、！？；\\n]|$)',
  ].join('|'),
  'u',
);

/** Finds traits in a persona that influence the voice. */
export function personaVoiceHints(text: string): { seeds: Seed[]; robot: boolean } {
  const seeds = TRAITS.filter(([, words]) => words.test(text)).map(([seed]) => seed);
  return {
    seeds: [...new Set(seeds)].slice(0, MAX_SEEDS),
    robot: ROBOT.test(text) || AI.test(text),
  };
}
