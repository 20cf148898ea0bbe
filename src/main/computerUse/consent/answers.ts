import { hasCjk, normalizeWords } from './compareWords';

/** Without accents, which many leave out. */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '');

/** In the languages that have blanks between their words. One of them makes a yes. */
const YES = [
  'yes|yeah|yea|yep|yup|sure|do it|go ahead',
  'oui|ouais|vas y|allez y|daccord',
  'si|dale|adelante|hazlo|claro|claro que si|vale|de acuerdo|esta bien|por supuesto|venga',
  'да|ага|угу|давай|ну давай|ну да|конечно|валяй|хорошо|можно|можешь|делай|действуй|сделай|вперёд|го|погнали|поехали|естественно|разумеется|само собой|не против|я не против|было бы здорово',
  'sim|pode|pode ser|pode ir|vai|claro|claro que sim|com certeza|manda ver|ta|ta bom|beleza|isso|isso ai',
  'si|certo|certo che si|vai|fallo|va bene|daccordo|volentieri',
]
  .flatMap((language) => plain(language).split('|'))
  // Longer forms stand before those that they begin with.
  .sort((a, b) => b.length - a.length);

/** Said along with it, and no yes by themselves. */
const WITH_YES = plain(
  'please|pls|plz|ok|okay|sil te plaît|por favor|пожалуйста|плиз|ок|окей|per favore|thanks|merci|gracias|спасибо|obrigado|obrigada|valeu|grazie',
).split('|');

/** In the languages that have none. */
const CJK_YES = [
  '好|行|可以|要|需要|嗯|对|對|是|ok|当然|當然|没问题|沒問題|麻烦了|麻煩了|拜托了|来吧|去吧|做吧|弄吧|开吧',
  'はい|うん|ええ|いいよ|いいですよ|いいね|もちろん|ぜひ|是非|頼む|頼んだ|お願いします|お願い|おねがい|やって|やっちゃって|どうぞ|そうして|よろしく|オッケー|おっけー|オーケー|おk|了解',
  '네|응|좋아|그래',
]
  .flatMap((language) => language.split('|'))
  .sort((a, b) => b.length - a.length);

/** Follows such a yes, and is none by itself. */
const AFTER_CJK_YES =
  /^(?:的|啊|呀|吧|哦|噢|喔|啦|嘞|哒|谢谢|謝謝|谢啦|ね|よ|です|ください|ありがとう|助かる)+/u;

const MAX_YES_WORDS = 5;
const MAX_CJK_YES = 12;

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
    rest = rest.slice(word.length).replace(AFTER_CJK_YES, '');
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
  'стоп|стой|стойте|хватит|остановись|остановитесь|останови|перестань|перестаньте|прекрати|прекратите|прекращай|отмена|отмени|отбой',
  'pare|parar|chega|cancele',
  'ferma|fermo|fermati|smetti|smettila|annulla',
].flatMap((language) => plain(language).split('|'));

/** Spanish and Portuguese say "stop" as they say "for", after which something always follows. */
const STOP_BEFORE_PAUSE =
  /(?<!\p{L})para(?:\s+(?:ya|ja|por favor|com isso|con eso|de\s+\p{L}+r))?\s*(?:[.,!?;…]|$)/iu;
/** Inside a sentence, "para aí" is "to that place". */
const STOP_AT_START = /(?:^|[.,!?;…])\s*(?:(?:ei|nao|espera)\s+)?para ai\s*(?:[.,!?;…]|$)/iu;
const STOP_ALONE = /^(?:ya|ja|(?:нет )?не надо)(?: (?:ya|ja|не надо))*$/;

const CJK_STOP = new RegExp(
  [
    // Not "without a stop", nor a car park.
    '(?<!不)停(?![车車泊机機留用])|住手|别动|別動|不要动|不要動|取消|够了|夠了|打住',
    // "Don't click any more", but not "don't forget". "Never mind" stands first.
    '(?:别|不要)再?(?:点|弄|搞|碰|按|操作)了|别乱[动点弄碰]|^(?:算了|不用了)',
    'ストップ|やめ(?:[てろよとる]|な(?!い)|$)|止めろ|キャンセル|中止|もういい',
    // Not in まとめて or 求めて.
    '(?<![まみもつ])[止と](?:めて|まって|まれ)|^(?:もう|勝手に)?(?:触ら|さわら|いじら|動かさ)ないで',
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
