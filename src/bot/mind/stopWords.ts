/** What people say to have somebody stop at once, as a whole line, in every language of the program. */
const STOP = new Set(
  [
    'stop|stop it|stop that|stop there|wait|wait up|wait for me|wait a sec|wait a second|wait a minute|wait a moment|one sec|hold on|hold up|hang on|halt|freeze|enough|cut it out|stay there|stay here|dont move|no wait|no stop',
    '停|停下|停下来|停一下|快停|快停下|停手|停止|打住|住手|别|别动|别动了|不要动|你别动|你停下|你停一下|先停下|先停一下|先别动|等等|等一下|等下|等会|等会儿|等一会|等一等|等等我|等我|等我一下|等我一会|你等等|你等一下|先等等|先等一下|站住|慢着',
    '止まって|止まれ|とまって|とまれ|止めて|ストップ|やめて|やめてよ|やめろ|やめなさい|やめ|もうやめて|それやめて|待って|まって|待ってよ|待ってて|待て|待った|ちょっと待って|ちょっとまって|ちょっと待ってて|ちょっと待った|ちょっと止まって|ちょっとストップ|ちょい待ち|ちょい待って|一旦止まって|いったん止まって|一回止まって|そこで止まって|そこで待って|そこで待ってて|ここで待って|ここで待ってて|動くな|動かないで',
    '멈춰|멈춰줘|멈추세요|그만|그만해|그만해줘|기다려|기다려줘|잠깐|잠깐만|스톱|스탑|정지|하지마|하지 마|움직이지 마',
    'arrête|arrete|arrête toi|arrête ça|arrêtez|stoppe|attends|attend|attends moi|attendez|une seconde|deux secondes|bouge pas|ne bouge pas|ne bouge plus',
    'para|pará|detente|alto|espera|esperá|espérame|esperame|un momento|un segundo|quieto|quieta|basta|no te muevas|párate|parate|espérate|esperate|para ya|para de una vez|basta ya|ya basta|alto ahí|quieto ahí|quieta ahí|espera un momento|espera un segundo|espera un poco|espera ahí',
    'стоп|стой|стойте|стоять|стой там|стой тут|стой здесь|стой на месте|подожди|подожди меня|подождите|погоди|постой|обожди|секунду|секундочку|одну секунду|подожди секунду|подожди секундочку|минуту|минутку|минуточку|одну минуту|подожди минуту|подожди минутку|погоди минутку|остановись|остановитесь|хватит|перестань|прекрати|прекрати это|прекращай|тормози|притормози|замри|не двигайся|не шевелись|нет стой|нет стоп|нет подожди|нет погоди',
    'pare|parado|parada|espere|pera|peraí|pera aí|espera aí|calma aí|chega|um momento|um segundo|não se mexe|não se mexa|para aí|pare aí|para com isso|pare com isso|para agora|espera um pouco|espera um pouquinho|espera um momento|espera um segundo|segura aí',
    'ferma|fermo|fermati|aspetta|aspettami|alt|smettila|un attimo|non muoverti|no aspetta|no fermo|fermati lì|fermo lì|ferma lì|stai fermo|stai ferma|sta fermo|sta ferma|smetti|aspetta un attimo|aspetta un momento|aspetta un secondo|un secondo|basta così',
  ].flatMap((words) => words.split('|')),
);

/** Those that mean nothing else, whatever is said after them. */
const CLEAR =
  /^(stop|halt|[你先]?(停|别动)|住手|止|とま|ストップ|やめ|멈춰|그만|스톱|스탑|arr[eê]te|stoppe|detente|alto|стоп|стой|остановись|остановитесь|прекра[тщ]|перестань|pare$|par[ae] |p[aá]rate|ferma|fermo|smetti|stai? ferm)/;

/** Said once it may answer a question. */
const NO = new Set(['no', 'non', 'não', 'нет', 'いや', '아니']);

/** What may stand beside them. */
const BESIDE = new Set(
  'hey ok okay oh ah please pls plz now por favor sil te plaît plait per favore пожалуйста ну же да уже ка ты эй oye ei ehi'.split(
    ' ',
  ),
);

/** Whether a line tells her to stop, first of all, so that her hands needn't wait until she has thought. */
export function saysStop(line: string, name: string): boolean {
  const text = line
    .toLowerCase()
    .replace(/['’]/g, '')
    // "stooop"
    .replace(/(\p{L})\1{2,}/gu, '$1');
  return [text, text.replace(name.toLowerCase(), ' ')].some((said) => {
    // "Wait! Come here"
    const [cry = ''] = said.split(/(?<=[!！])/u);
    // "No, stop, that's my house"
    const clauses = said.split(/[,.;:!…，。、！]/u).map(wordsOf);
    return (
      isStop(wordsOf(said)) ||
      isStop(wordsOf(cry)) ||
      clauses.some((clause) => isStop(clause) && CLEAR.test(clause.join(' ')))
    );
  });
}

const wordsOf = (text: string): string[] =>
  text.split(/[^\p{L}\p{M}\p{N}]+/u).filter((word) => word && !BESIDE.has(word));

function isStop(words: readonly string[]): boolean {
  // "stop stop stop"
  const once = words.filter((word, i) => word !== words[i - 1]);
  // "待って待って"
  const said = once.join(' ').replace(/^(.{2,}?)\1+$/u, '$1');
  return STOP.has(said) || (NO.has(said) && words.length > 1);
}
