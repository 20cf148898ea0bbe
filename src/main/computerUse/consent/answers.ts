import { hasCjk, normalizeWords } from './compareWords';

/** Removes accents, because many people don't type them. */
const withoutAccents = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '');

/** Words for "yes" in languages with spaces. A line needs at least one of them. */
const YES = [
  'yes|yeah|yea|yep|yup|sure|do it|go ahead|go for it|of course|absolutely|definitely',
  'oui|ouais|vas y|allez y|daccord',
  'si|dale|adelante|hazlo|claro|claro que si|vale|de acuerdo|esta bien|por supuesto|venga|andale',
  'да|ага|угу|давай|ну давай|ну да|конечно|валяй|хорошо|можно|можешь|делай|действуй|сделай|вперёд|го|погнали|поехали|естественно|разумеется|само собой|не против|я не против|было бы здорово',
  'sim|pode|pode ser|pode ir|pode fazer|vai|vai la|claro|claro que sim|com certeza|quero|manda|manda ver|ta|ta bom|beleza|blz|bora|isso|isso ai',
  'si|si dai|certo|certo che si|certamente|vai|fallo|fai pure|va bene|daccordo|volentieri|perfetto',
]
  .flatMap((language) => withoutAccents(language).split('|'))
  // Try longer phrases first, because some begin with shorter ones.
  .sort((a, b) => b.length - a.length);

/** Polite words that may come with a yes, but don't mean yes by themselves. */
const POLITE_WORDS = withoutAccents(
  'please|pls|plz|ok|okay|sil te plaît|por favor|bueno|пожалуйста|плиз|ок|окей|per favore|thanks|merci|gracias|спасибо|obrigado|obrigada|valeu|grazie',
).split('|');

/** Words for "yes" in languages without spaces. */
const CJK_YES = [
  '好|行|可以|要|需要|嗯|对|對|是|ok|当然|當然|没问题|沒問題|麻烦你了|麻烦你|麻烦了|麻煩你了|麻煩了|拜托了|拜托|来吧|去吧|做吧|弄吧|开吧|开始吧',
  'はい|はーい|うん|ええ|いいよ|いいですよ|いいね|もちろん|ぜひ|是非|頼む|頼んだ|お願いします|お願い|おねがい|やって|やってみて|やっちゃって|どうぞ|そうして|よろしく|オッケー|おっけー|オーケー|おk|了解',
  '네|응|좋아|그래',
]
  .flatMap((language) => language.split('|'))
  .sort((a, b) => b.length - a.length);

/** Endings that may follow such a yes, but don't mean yes by themselves. */
const AFTER_CJK_YES =
  /^(?:的|啊|呀|吧|哦|噢|喔|啦|嘞|哒|谢谢|謝謝|谢啦|ね|よ|です|ください|ありがとう|助かる)+/u;

const MAX_YES_WORDS = 5;
const MAX_CJK_YES = 12;

/** Whether a line says only yes, apart from the companion's name. */
export function isAffirmation(text: string, name = ''): boolean {
  // "はい？" doesn't accept, but asks the companion to repeat.
  if (/[?？]\s*$/.test(text)) return false;
  const line = normalizeWords(text);
  const nameless = ` ${line} `.replace(` ${normalizeWords(name)} `, ' ').trim();
  return [line, nameless].some((words) =>
    hasCjk(words) ? isCjkYes(words.replaceAll(' ', '')) : isYes(withoutAccents(words)),
  );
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
  const removeAll = (phrase: string): number => {
    let times = 0;
    for (; rest.includes(` ${phrase} `); times++) rest = rest.replace(` ${phrase} `, ' ');
    return times;
  };
  const count = (phrases: readonly string[]) =>
    phrases.reduce((times, phrase) => times + removeAll(phrase), 0);
  const hasYes = count(YES) > 0;
  count(POLITE_WORDS);
  return hasYes && rest.trim() === '' && line.split(' ').length <= MAX_YES_WORDS;
}

/** Words that count anywhere in a line. */
const STOP = [
  'stop|cancel|quit it|halt|enough',
  'arrete|arretez|stoppe|stoppez|ca suffit',
  'detente|detengase|parate',
  'стоп|стой|стойте|остановись|остановитесь|перестань|перестаньте|прекрати|прекратите|прекращай',
  'fermati|smetti|smettila',
].flatMap((language) => withoutAccents(language).split('|'));

/** Words that count only if nothing else is said: "alto" is "high", "basta cliccare" is "just click". */
const STOP_ALONE = [
  'dont|dont do that|dont touch that|leave it|hands off|cut it out',
  'arreter|annule|annulez|touche pas|touche a rien',
  'alto|basta|deten|detenlo|cancela|cancelalo|no sigas|dejalo|deja de hacer clic|no hagas eso|no toques nada',
  'хватит|останови|отмена|отмени|отбой|не надо|не трогай|не нажимай|хватит \\p{L}+ть',
  'pare|pare com isso|parar|pode parar|deixa pra la|deixa que eu faco|chega|cancele|cancela|nao mexe|nao mexa|nao clica',
  'ferma|fermo|stai ferma|stai fermo|basta|basta cosi|annulla|lascia stare|lascia perdere|non toccare',
].flatMap((language) => withoutAccents(language).split('|'));
const WITH_STOP =
  'ya|ja|ahora|agora|ora|subito|eso|isso|tudo|todo|tutto|ca|это|все|уже|нет|por favor|per favore|пожалуйста';
const IS_STOP_ALONE = new RegExp(
  `^(?:(?:${WITH_STOP}) )*(?:(?:${STOP_ALONE.join('|')})(?: (?:${WITH_STOP}))* ?)+$`,
  'u',
);

/** In Spanish and Portuguese, "para" also means "for", but then more words follow. */
const STOP_BEFORE_PAUSE =
  /(?<!\p{L})para(?:\s+(?:ya|ja|por favor|com isso|con eso|de\s+\p{L}+r))?\s*(?:[.,!?;…]|$)/iu;
/** Inside a sentence, "para aí" is "to that place". */
const STOP_AT_START = /(?:^|[.,!?;…])\s*(?:(?:ei|nao|espera)\s+)?par[ae] ai\s*(?:[.,!?;…]|$)/iu;

/** Count only at the end of a clause: "キャンセルを押して" names what to click. */
const CJK_STOP = new RegExp(
  `(?:${[
    '(?<![不别別暂暫没沒点點按击擊])停(?:止|下|下来|下來|手|一下|掉)?',
    '住手|打住|放手|[够夠]了|算了|不用了|^(?:快|先)?取消',
    '(?:别|別|不要)再?(?:动|動|点|點|弄|搞|碰|按|操作)|别乱[动点弄碰]',
    'ストップ|やめ(?:[てろ]|よう|とけ|なさい)?|もういい|^(?:キャンセル|中止)(?:して)?',
    // Excludes まとめて and 求めて, and requests to stop something else, such as music.
    '(?<![をまみもつ])[止と](?:めて|めろ|まって|まれ)|(?:触ら|さわら|いじら|動かさ)ないで',
    '(?:멈춰|멈추세|그만|중지|정지|취소|스톱|스탑|하지마)(?:요|해|줘|하세요)*',
  ].join('|')})(?:了|吧|啊|呀|它|鼠标|ください|くれ|ってば|よ|ね|ー)*$`,
);

/** Whether the user's line asks the companion to stop using their computer. */
export function isStopLine(text: string): boolean {
  const words = ` ${withoutAccents(normalizeWords(text))} `;
  const clauses = text.split(/[.,!?;:…。，！？、；：]/u).map(normalizeWords);
  return (
    STOP.some((phrase) => words.includes(` ${phrase} `)) ||
    STOP_BEFORE_PAUSE.test(withoutAccents(text)) ||
    STOP_AT_START.test(withoutAccents(text)) ||
    clauses.some(
      (clause) =>
        IS_STOP_ALONE.test(withoutAccents(clause)) || CJK_STOP.test(clause.replaceAll(' ', '')),
    )
  );
}
