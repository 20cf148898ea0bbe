import { fold } from '#shared/fold';
import { SPACED_LETTER } from '#shared/namesInText';

/** Phrases of people who leave, or who send a companion away. */
const SPACED = [
  "bye|goodbye|good night|goodnight|gn|see you|see ya|cya|gotta go|got to go|gtg|have to go|need to go|i'm off|i'm out|i'm leaving|going to bed|going to sleep|log off|leave the game|you can leave|leave now|quit|stop playing|for today|for tonight|hang up",
  "au revoir|bonne nuit|à demain|à plus|à bientôt|je dois y aller|j'y vais|je m'en vais|je vais dormir|quitte|pour aujourd'hui|raccroche",
  'adiós|chao|chau|buenas noches|hasta luego|hasta mañana|hasta pronto|nos vemos|me voy|tengo que irme|vete|sal del juego|deja de jugar|por hoy|cuelga',
  'пока|до свидания|до завтра|до встречи|спокойной ночи|увидимся|мне пора|я пошёл|я пошла|я ухожу|я спать|уходи|выходи|на сегодня|клади трубку',
  'tchau|adeus|boa noite|até logo|até mais|até amanhã|tenho que ir|preciso ir|vou dormir|vou nessa|sai do jogo|pode sair|por hoje|desliga',
  'ciao|addio|arrivederci|buonanotte|a domani|a dopo|a presto|ci vediamo|devo andare|me ne vado|vado a letto|vado a dormire|esci|per oggi|riattacca',
];
const UNSPACED = [
  '再见|拜拜|晚安|回头见|明天见|下次见|我走了|我要走|我得走|我先走|我下了|先下了|下线|去睡|退出|今天就到这|不玩了|挂电话',
  'バイバイ|ばいばい|さようなら|さよなら|おやすみ|またね|また明日|じゃあね|もう行く|行かなきゃ|もう寝る|今日はここまで|電話を切',
  '안녕히|잘 가|잘 자|내일 봐|또 봐|나 갈게|가야 해|가야 돼|자러 갈|그만하자|끊을게',
];

const oneOf = (languages: readonly string[]) => fold(languages.join('|'));
const FAREWELL = new RegExp(
  `(?<!${SPACED_LETTER})(?:${oneOf(SPACED)})(?!${SPACED_LETTER})|${oneOf(UNSPACED)}`,
  'u',
);

/** Whether a line says goodbye, or sends a companion away. */
export const saysFarewell = (line: string): boolean => FAREWELL.test(fold(line));
