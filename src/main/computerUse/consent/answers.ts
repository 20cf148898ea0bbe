import { hasCjk, normalizeWords } from './compareWords';

/** Without accents, which many leave out. */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '');

/** In the languages that have blanks between their words. One of them makes a yes. */
const YES = [
  'yes|yeah|yea|yep|yup|sure|do it|go ahead',
  'oui|ouais|vas y|allez y|daccord',
  'si|dale|adelante|hazlo|claro|claro que si|vale|de acuerdo|esta bien|por supuesto|venga',
  'да|ага|давай|конечно|валяй',
  'sim|pode|pode ser|pode ir|vai|claro|claro que sim|com certeza|manda ver|ta|ta bom|beleza|isso|isso ai',
  'si|certo|certo che si|vai|fallo|va bene|daccordo|volentieri',
]
  .flatMap((language) => plain(language).split('|'))
  // Longer forms stand before those that they begin with.
  .sort((a, b) => b.length - a.length);

/** Said along with it, and no yes by themselves. */
const WITH_YES = plain(
  'please|pls|plz|ok|okay|sil te plaît|por favor|пожалуйста|per favore|thanks|merci|gracias|спасибо|obrigado|obrigada|valeu|grazie',
).split('|');

/** Longer forms stand before those that they begin with. */
const CJK_YES =
  '好的|好啊|好吧|好|可以|行|是的|要|麻烦了|はい|うん|いいよ|お願いします|お願い|おねがい|네|응|좋아|그래'.split(
    '|',
  );

const MAX_YES_WORDS = 5;
const MAX_CJK_YES = 8;

/** Whether a line says yes and nothing else. */
export function isAffirmation(text: string): boolean {
  const line = normalizeWords(text);
  if (!line) return false;
  return hasCjk(line) ? isCjkYes(line.replaceAll(' ', '')) : isYes(plain(line));
}

function isCjkYes(line: string): boolean {
  let rest = line;
  while (rest) {
    const word = CJK_YES.find((yes) => rest.startsWith(yes));
    if (!word) return false;
    rest = rest.slice(word.length);
  }
  return line.length <= MAX_CJK_YES;
}

function isYes(line: string): boolean {
  let rest = ` ${line} `;
  const takeOut = (phrase: string): number => {
    let times = 0;
    for (; rest.includes(` ${phrase} `); times++) rest = rest.replace(` ${phrase} `, ' ');
    return times;
  };
  const count = (phrases: readonly string[]) =>
    phrases.reduce((times, phrase) => times + takeOut(phrase), 0);
  const hasYes = count(YES) > 0;
  count(WITH_YES);
  return hasYes && rest.trim() === '' && line.split(' ').length <= MAX_YES_WORDS;
}

const STOP = [
  'stop|cancel|quit it|halt|enough',
  'arrete|arretez|arreter|stoppe|stoppez|ca suffit|annule|annulez',
  'detente|deten|detengase|parate|alto|basta|cancela|no sigas',
  'стоп|стой|стойте|хватит|остановись|остановитесь|останови|перестань|прекрати|отмена|отмени',
  'pare|parar|chega|cancele',
  'ferma|fermo|fermati|smetti|smettila|annulla',
].flatMap((language) => plain(language).split('|'));

/** Spanish and Portuguese say "stop" as they say "for", after which something always follows. */
const STOP_BEFORE_PAUSE =
  /(?<!\p{L})para(?:\s+(?:ya|ja|por favor|com isso|con eso|de\s+\p{L}+r))?\s*(?:[.,!?;…]|$)/iu;
/** Inside a sentence, "para aí" is "to that place". */
const STOP_AT_START = /(?:^|[.,!?;…])\s*(?:(?:ei|nao|espera)\s+)?para ai\s*(?:[.,!?;…]|$)/iu;
const STOP_ALONE = /^(?:ya|ja)(?: (?:ya|ja))*$/;

const CJK_STOP = new RegExp(
  [
    // Not "without a stop", nor a car park.
    '(?<!不)停(?![车車泊机機留用])|住手|别动|別動|不要动|不要動|取消|够了|夠了',
    'ストップ|やめ(?:[てろなよ]|$)|[止と](?:めて|まって|まれ)|止めろ|キャンセル|中止|もういい',
    '멈춰|멈추|그만|중지|정지|취소|스톱|스탑|하지마',
  ].join('|'),
);

/** Whether a line of the user's asks to end what she does with their computer. */
export function isStopLine(text: string): boolean {
  const line = normalizeWords(text);
  const words = plain(line);
  return (
    STOP.some((phrase) => ` ${words} `.includes(` ${phrase} `)) ||
    STOP_BEFORE_PAUSE.test(plain(text)) ||
    STOP_AT_START.test(plain(text)) ||
    STOP_ALONE.test(words) ||
    CJK_STOP.test(line.replaceAll(' ', ''))
  );
}
