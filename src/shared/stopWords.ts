import { fold } from './fold';
import { withoutNames } from './namesInText';

const phrases = (...languages: string[]): ReadonlySet<string> =>
  new Set(languages.flatMap((words) => fold(words).split('|')));

/** Phrases that mean "stop at once", with or without more words. */
const STOP = phrases(
  'stop|stop it|stop that|stop there|stop right there|stop now|stop right|stop moving|stop doing that|just stop|can you stop|whoa stop|wait stop|no stop|no stop it|halt|quit it',
  '停|停下|停下来|停一下|停一停|快停|快停下|快停下来|停手|停止|住手|别动|别动了|不要动|你别动|你停下|你停一下|你先停一下|先停下|先停一下|先停一停|先别动',
  '止まって|止まれ|とまって|とまれ|止めて|ストップ|やめて|やめろ|やめなさい|やめ|もうやめて|それやめて|ちょっと止まって|ちょっとストップ|一旦止まって|いったん止まって|一回止まって|そこで止まって|動くな|動かないで',
  '멈춰|멈춰줘|멈추세요|그만|그만해|그만해줘|스톱|스탑',
  'arrête|arrete|arrête toi|arrête ça|arrêtez|stoppe',
  'para|pará|detente|alto|alto ahí|párate|parate|párate ahí|para ya|para de una vez',
  'стоп|стой|стойте|стоять|стой там|стой тут|стой здесь|стой на месте|остановись|остановитесь|перестань|прекрати|прекрати это|прекращай|нет стой|нет стоп',
  'pare|pare já|parado|parada|para aí|pare aí|para com isso|pare com isso|para agora|pode parar',
  'ferma|fermo|fermati|smettila|smetti|fermati lì|fermati qui|fermati subito|fermo lì|ferma lì|stai fermo|stai ferma|sta fermo|sta ferma|no fermo|no ferma',
);

/** Phrases that mean "stop" only as a whole line, unlike "wait, take the bread too". */
const WHOLE_LINE = phrases(
  'wait|wait up|wait for me|wait here|wait here for me|wait for me here|wait right here|wait there|wait a sec|wait a second|wait a minute|wait a moment|one sec|hold on|hold up|hold up a sec|hang on|freeze|whoa|woah|enough|cut it out|stay|stay there|stay here|stay put|stand still|dont|dont do that|dont move|no wait|no dont',
  '打住|别|等|等等|等一下|等下|等会|等会儿|等一会|等一等|等等我|等我|等我一下|等我一会|在这等我|在这儿等我|在这里等我|你等等|你等一下|先等等|先等一下|站住|慢着',
  '待って|まって|待ってて|待て|待った|ちょ待って|ちょっと待って|ちょっとまって|ちょっと待ってて|ちょっと待った|ちょい待ち|ちょい待って|そこで待って|そこで待ってて|ここで待って|ここで待ってて',
  '기다려|기다려줘|여기서 기다려|여기서 기다려줘|잠깐|잠깐만|정지|하지마|하지 마|움직이지 마',
  'attends|attend|attends moi|attends ici|attends moi ici|reste ici|attendez|une seconde|deux secondes|bouge pas|ne bouge pas|ne bouge plus',
  'espera|esperá|espérame|esperame|espérate|esperate|espera un momento|espera un segundo|espera un poco|espera ahí|espera aquí|espérame aquí|esperame aquí|quédate aquí|un momento|un segundo|quieto|quieta|quieto ahí|quieta ahí|quédate ahí|quédate quieto|quédate quieta|basta|basta ya|ya basta|no te muevas|no sigas',
  'подожди|подожди меня|подождите|погоди|постой|обожди|жди|жди меня|жди тут|жди здесь|жди меня тут|жди меня здесь|подожди тут|подожди здесь|подожди меня тут|подожди меня здесь|секунду|секундочку|одну секунду|подожди секунду|подожди секундочку|минуту|минутку|минуточку|одну минуту|подожди минуту|подожди минутку|погоди минутку|хватит|тормози|притормози|замри|не двигайся|не шевелись|нет подожди|нет погоди',
  'espere|pera|peraí|pera aí|espera aí|espera aqui|me espera aqui|fica aqui|calma|calma aí|chega|um momento|um segundo|fica aí|fica parado|fica parada|não se mexe|não se mexa|espera um pouco|espera um pouquinho|espera um momento|espera um segundo|segura aí',
  'aspetta|aspettami|aspetta qui|aspettami qui|alt|un attimo|non muoverti|no aspetta|aspetta un attimo|aspetta un momento|aspetta un secondo|un secondo|basta|basta così|resta lì|resta qui|stai lì',
);

/** Phrases that may follow "stop" without a comma, as in "stop come here". */
const COME = [
  ...phrases(
    'come here|and come here|come back|and come back|come back here|and come back here|come to me|and come to me',
    '过来|快过来|到我这来|到我这儿来|到我这里来|回来|快回来',
    'こっち来て|こっちに来て|こっちきて|こっちにきて|戻って|戻ってきて|戻って来て',
    '이리 와|이리 와줘|이리로 와|돌아와',
    'viens|viens ici|et viens ici|reviens|et reviens|venez ici',
    'ven|ven aquí|y ven aquí|ven acá|y ven acá|vuelve|y vuelve|vení acá',
    'иди сюда|и иди сюда|иди ко мне|и иди ко мне|подойди|подойди сюда|вернись|и вернись',
    'vem aqui|e vem aqui|vem cá|e vem cá|venha aqui|e venha aqui|volta|e volta|volta aqui',
    'vieni|vieni qui|e vieni qui|vieni qua|e vieni qua|torna qui|e torna qui',
  ),
];

/** Matches a repeated "no". A single "no" may answer a question. */
const NO_NO = /^\P{L}*(no|non|nao|нет|いや|아니)(?:\P{L}+\1)+\P{L}*$/u;

/** Words to ignore beside these phrases. */
const FILLERS = new Set(
  fold(
    'hey ok okay oh ah please pls plz now por favor sil te plaît per favore пожалуйста ну же да уже ка ты эй ой ай так всё oye ei ehi',
  ).split(' '),
);

/** Phrases that tell a speaker to be silent, with or without more words. */
const HUSH = phrases(
  'stop talking|stop speaking|stop telling me|can you stop talking|can you be quiet|be quiet|quiet|be silent|silence|shut up|hush|shush',
  '别说了|不要说了|别再说了|先别说了|别说话|先别说话|别讲了|闭嘴|住口|安静|安静点|安静一下|安静一点|别吵|别吵了',
  '黙って|だまって|黙れ|静かに|静かにして|しずかにして|しゃべらないで|喋らないで|話さないで|話すのをやめて',
  '조용히|조용히 해|조용히 해줘|조용히 좀 해|말하지 마|말하지마|그만 말해|그만 얘기해|입 다물어|닥쳐',
  'tais toi|taisez vous|silence|chut|arrête de parler|arrêtez de parler|la ferme|ferme la',
  'cállate|cállate ya|callate|calla|cállense|silencio|deja de hablar|para de hablar|no hables más',
  'замолчи|замолчите|помолчи|помолчите|молчи|тихо|заткнись|перестань говорить|хватит говорить|хватит болтать',
  'cala a boca|cale a boca|silêncio|para de falar|pare de falar|chega de falar|fica quieto|fica quieta',
  'zitto|zitta|stai zitto|stai zitta|sta zitto|sta zitta|taci|silenzio|smetti di parlare|smettila di parlare|basta parlare',
);

/**
 * Whether a line tells her to stop, by any of her names or none. She then stops before the model
 * has answered.
 */
export const saysStop = (line: string, ...names: readonly string[]): boolean =>
  readingsOf(line, names).some(
    ({ variant, whole, parts }) =>
      NO_NO.test(variant) ||
      whole.some((words) => WHOLE_LINE.has(words)) ||
      parts.some((words) => STOP.has(words)),
  );

/**
 * Whether a line tells her to stop although it is said over her own words. "Wait" then only asks her
 * to listen.
 */
export const saysStopOver = (line: string, ...names: readonly string[]): boolean =>
  readingsOf(line, names).some(({ parts }) => parts.some((words) => STOP.has(words)));

/** Whether a line tells a companion on a call to stop, or only to stop talking. */
export const saysHush = (line: string, ...names: readonly string[]): boolean =>
  saysStop(line, ...names) ||
  readingsOf(line, names).some(({ parts }) => parts.some((words) => HUSH.has(words)));

/** Returns a line with and without names, as a whole and in parts. */
const readingsOf = (line: string, names: readonly string[]) =>
  [fold(line), withoutNames(line, names)].map((text) => {
    const variant = text
      .replaceAll("'", '')
      // "stooop"
      .replace(/(\p{L})\1{2,}/gu, '$1');
    // "Wait! Come here"
    const [cry = ''] = variant.split(/(?<=[!！])/u);
    const whole = [variant, cry].map(essence);
    // "No, stop, that's my house"
    const clauses = variant.split(/[,.;:!…，。、！]/u).map(essence);
    return { variant, whole, parts: [...whole, ...clauses].flatMap(withAndWithoutCall) };
  });

/** Returns a clause, and what comes before "come here" if it ends with that. */
const withAndWithoutCall = (words: string): string[] => [
  words,
  ...COME.filter((call) => words.endsWith(call)).map((call) => words.slice(0, -call.length).trim()),
];

/** Returns a cry without repetitions and politeness: "待って" for "待って待ってください". */
function essence(text: string): string {
  const words = text.split(/[^\p{L}\p{M}\p{N}]+/u).filter((word) => word && !FILLERS.has(word));
  return words
    .filter((word, i) => word !== words[i - 1])
    .join(' ')
    .replace(/(?<=\p{L})(?:ください|下さい|ってば|よ|ね|ー|啊|呀|吧|啦)+$/u, '')
    .replace(/^(.{2,}?)\1+$/u, '$1');
}
