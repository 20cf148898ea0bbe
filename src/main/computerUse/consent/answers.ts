import { hasCjk, normalizeWords } from './words';

/** In the languages that have blanks between their words. One of them makes a yes. */
const YES = [
  'yes|yeah|yea|yep|yup|sure|do it|go ahead',
  'oui|ouais|vas y|allez y|daccord',
  'sí|si|dale|adelante|hazlo|claro',
  'да|ага|давай|конечно|валяй',
  'sim|pode|vai|claro|manda ver',
  'sì|certo|vai|fallo|va bene',
].flatMap((language) => language.split('|'));

/** Said along with it, and no yes by themselves. */
const WITH_YES = 'please|pls|plz|ok|okay|sil te plaît|por favor|пожалуйста|per favore'.split('|');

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
  return hasCjk(line) ? isCjkYes(line.replaceAll(' ', '')) : isYes(line);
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
  'arrête|arrêtez|ça suffit|annule',
  'detente|alto|basta|cancela|no sigas',
  'стоп|хватит|остановись|перестань|прекрати|отмена|отмени',
  'pare|parar|chega|cancele',
  'ferma|fermati|smettila|annulla',
].flatMap((language) => language.split('|'));

/** Spanish and Portuguese say "stop" as they say "for": it counts alone. */
const STOP_ALONE = /^(?:no |não )?(?:para|pará|ya|já)(?: (?:para|ya|já|por favor))*$/;

const CJK_STOP =
  /停下|停止|停手|住手|别动|別動|取消|够了|夠了|ストップ|やめて|止めて|止まって|やめろ|キャンセル|もういい|멈춰|그만|중지|취소|스톱/;
const CJK_STOP_ALONE = /^[停别不快]{1,4}$/;

/** Whether a line of the user's asks to end what she does with their computer. */
export function isStopLine(text: string): boolean {
  const line = normalizeWords(text);
  const joined = line.replaceAll(' ', '');
  return (
    STOP.some((phrase) => ` ${line} `.includes(` ${phrase} `)) ||
    STOP_ALONE.test(line) ||
    CJK_STOP.test(joined) ||
    (CJK_STOP_ALONE.test(joined) && joined.includes('停'))
  );
}
