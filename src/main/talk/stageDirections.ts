import { FACE_ALL_EXPRESSIONS, FACE_NEUTRAL } from '#shared/faces/vocabulary';
import type { UiLanguage } from '#shared/i18n/languages';

// Gestures and sounds that models write into their lines, such as "*laughs softly*" or "(sighs)".
// Emphasis, as in "I *really do mean* it", has other words, or follows one.

/** The beginnings of "laughs", "laughing" and "laugh". */
const GESTURE =
  '(?:beam|blink|blush|bow|chuckl|clap|cough|exhal|fidget|frown|gasp|giggl|grin|groan|gulp|hug|hum|inhal|laugh|lean|moan|mumbl|murmur|mutter|nod|nudg|pant|pat|paus|pout|purr|scoff|shiver|shrug|shudder|sigh|smil|smirk|snicker|sniff|sniffl|snort|sob|squeal|stretch|tilt|wav|whimper|whisper|whistl|winc|wink|yawn)';
const DOING = `${GESTURE}(?:e?s|[a-z]?ing)`;
const SOUND = '(?:chuckle|cough|gasp|giggle|groan|gulp|sigh|sniffle|snort|yawn)';
const HOW =
  '(?:she|he|they|[a-z]+ly|awkward|big|deep|gentle|happy|light|little|long|loud|nervous|playful|quiet|sad|shy|slight|small|soft|warm)';

/** Gestures and sounds in other languages, as narrators write them: "she laughs", "laughing". */
const GESTURES: Readonly<Record<Exclude<UiLanguage, 'en' | 'zh' | 'ja'>, string>> = {
  ru: '(?:улыба|усмеха|ухмыля|сме)(?:ется|ётся|ясь)|хихика(?:ет|я)|красне(?:ет|я)|вздыха(?:ет|я)|кива(?:ет|я)|подмигива(?:ет|я)|зева(?:ет|я)|обнима(?:ет|я)|пожима(?:ет|я)|машет|шепчет|бормочет|хмурится|всхлипывает|плачет|кашляет|фыркает|мурлычет|смех|смешок|вздох|улыбка',
  'pt-BR':
    'sorri(?:ndo)?|ri(?:ndo)?|gargalha(?:ndo)?|suspira(?:ndo)?|acena(?:ndo)?|pisca(?:ndo)?|boceja(?:ndo)?|cora(?:ndo)?|abraça(?:ndo)?|sussurra(?:ndo)?|murmura(?:ndo)?|dá de ombros|franze|soluça|chora(?:ndo)?|tosse|risos|risada|risadinha|suspiro',
  es: 'sonríe|sonriendo|ríe|riendo|suspira(?:ndo)?|asiente|guiña|bosteza|sonroja|abraza(?:ndo)?|susurra(?:ndo)?|murmura(?:ndo)?|encoge|frunce|solloza|llora(?:ndo)?|tose|risas|risita|suspiro',
  it: "sorrid(?:e|endo)|rid(?:e|endo)|ridacchia(?:ndo)?|sospira(?:ndo)?|annuisce|strizza|fa (?:l'occhiolino|spallucce)|sbadiglia|arrossisce|abbraccia(?:ndo)?|sussurra(?:ndo)?|mormora(?:ndo)?|aggrotta|singhiozza|piange(?:ndo)?|tossisce|risata|risatina|sospiro",
};
const GESTURE_ABROAD = `(?:\\p{L}+\\s+)?(?:${Object.values(GESTURES).join('|')})(?!\\p{L})`;

/** The same in Chinese and Japanese, with a word for how it is done. */
const UNSPACED_GESTURE =
  '(?:(?:轻轻|微微|害羞|开心|温柔|无奈|偷偷|悄悄|大|苦|偷)地?)?(?:微?笑|叹气|叹了口气|点头|点点头|摇头|摇摇头|眨眼|眨眨眼|脸红|挥手|挥挥手|打哈欠|耸肩|耸耸肩|歪头|轻声|小声|低语)|' +
  '(?:(?:くすくす|にっこり|優しく|小さく|そっと|少し|クスクス|ニヤリ)と?)?(?:微?笑[うい]?|笑って|微笑んで|微笑む|ため息|頷く|頷いて|うなずく|うなずいて|首をかしげる|ウインク|ウィンク|あくび|照れ[るて]?|手を振[るっ]て?|小声で?|肩をすくめる)';

/** The gestures and sounds that also stand in brackets, in all languages. */
const BRACKETED = `${GESTURE_ABROAD}(?:\\s+\\p{L}+){0,3}|${UNSPACED_GESTURE}|(?:${HOW}\\s+)*(?:${DOING}|${SOUND})(?:\\s+[a-z]+ly)?`;

/** Where a sentence may begin. */
const EDGE = '(?<=^\\s*|[^\\p{L}\\p{N},\\s]\\s*)';

export const STAGE_DIRECTIONS: readonly RegExp[] = [
  new RegExp(
    `${EDGE}\\*(?:(?:${HOW}\\s+)*${DOING}\\b[^*]*|(?:an?\\s+)?(?:${HOW}\\s+)+${GESTURE}e?\\b[^*]*|${SOUND}(?:\\s+[a-z]+ly)?)\\*(?!\\*)`,
    'giu',
  ),
  // "*looks*" and "*opens the door*", but not "*gracias*".
  new RegExp(
    `${EDGE}\\*(?:(?:bounc|danc|eat|glanc|hid|jump|kneel|listen|look|nibbl|point|ponder|pos|sit|spin|stand|star|step|think|turn|typ|wait|walk)e?s\\b[^*]*|(?!(?:always|this|yes|is|was|gracias|vamos|mas|es)\\b)[a-z]+s\\s+(?:an?|some|the|her|his|my|your|their|at|up|down|back|off|away|out|over|closer|around|h(?:er|im)self|[a-z]+ly)\\b[^*]*)\\*(?!\\*)`,
    'gu',
  ),
  new RegExp(`${EDGE}\\*${GESTURE_ABROAD}[^*]*\\*(?!\\*)`, 'giu'),
  new RegExp(`\\*(?:${UNSPACED_GESTURE})\\*`, 'gu'),
  new RegExp(`[(（]\\s*(?:${BRACKETED})\\s*[)）]`, 'giu'),
];

// The other words for a neutral face, such as "default", also name buttons.
const FACES = FACE_ALL_EXPRESSIONS.flatMap(({ name, aliases }) =>
  name === FACE_NEUTRAL ? name : [name, ...aliases],
);
const KNOWN_TAG = [BRACKETED, 'clears throat', '(?:short|long) pause', ...FACES].join('|');
const KEY =
  '[a-zа-я]|alt|ctrl|del|enter|esc|shift|space(?:bar)?|tab|пробел|espaço|espacio|spazio|空格键?|スペース(?:キー)?';
const ALPHABETIC = '[\\p{Script=Latin}\\p{Script=Cyrillic}]+';
const ANY_TAG = `(?!\\p{Lu})${ALPHABETIC}(?:\\s+${ALPHABETIC}){0,2}|[\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}ー]{1,6}`;
/** The beginning of a line or sentence, or a place after tags there. */
const START = '(?<=(?:^|[.!?…。！？])\\s*(?:\\[[^\\]]*\\]\\s*)*)';

/**
 * How a line is meant to sound, such as "[laughs]", "[short pause]" or "[笑]". Other words in brackets
 * name a key or button if they stand inside a sentence, begin with a capital letter or precede "を":
 * "press [space]", "[Settings] is there", "[設定]を開いて".
 */
export const PERFORMANCE_TAGS: readonly RegExp[] = [
  // The first pattern needs to see all tags, so the order matters.
  new RegExp(`${START}\\[\\s*(?!(?:${KEY})\\s*\\])(?:${ANY_TAG})\\s*\\](?!を)`, 'gu'),
  new RegExp(`\\[\\s*(?:${KNOWN_TAG})\\s*\\]`, 'giu'),
];
