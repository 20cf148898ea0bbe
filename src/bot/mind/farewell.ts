import { fold } from '#shared/fold';
import { SPACED_LETTER } from '#shared/namesInText';

/** Phrases of people who leave, or who send a companion away. */
const SPACED = [
  "bye+|goodbye|good night|goodnight|gn|see you|see ya|cya|ttyl|(?:gotta|got to|have to|need to) go(?! to the| left| right| up| down| back)|gtg|gotta sleep|i'?m off(?! to the)|i'?m out(?! of)|i'?m leaving(?! the)|going to bed|going to sleep|call it a (?:day|night)|log off|leave the game|you can leave|leave now|quit(?! it)|stop playing|for today|for tonight|hang up",
  "au revoir|bonne nuit|à demain|à plus|à bientôt|je dois y aller|j'y vais|je m'en vais|je vais dormir|quitte|pour aujourd'hui|raccroche",
  'adiós|chao|chau|buenas noches|hasta luego|hasta mañana|hasta pronto|hasta otra|hasta la próxima|nos vemos|me voy|me tengo que ir|tengo que irme|vete|sal del juego|deja de jugar|por hoy|cuelga',
  // "Пока" also means "while" and "for now".
  '(?<=(?:^|[,.!]) *(?:(?:ну|ладно|всё|всем) )?)пока(?= *(?:$|[-,.!)]|всем|пока))|до свидания|до завтра|до встречи|до скорого|прощай|мне надо идти|мне нужно идти|спокойной ночи|увидимся|мне пора|я пошёл|я пошла|пошёл спать|пошла спать|я ухожу|я спать|уходи|выходи|на сегодня|клади трубку',
  'tchau|adeus|boa noite|até logo|até mais|até amanhã|tenho que ir|tenho que sair|preciso ir|vou sair|vou indo|vou embora|falou|flw|vou dormir|vou nessa|sai do jogo|pode sair|por hoje|desliga',
  'ciao|addio|arrivederci|buonanotte|buona notte|a domani|a dopo|a più tardi|a presto|alla prossima|ci sentiamo|ci vediamo|devo andare|devo staccare|devo scappare|me ne vado|vado a letto|vado a dormire|esci|per oggi|riattacca',
];
const UNSPACED = [
  '再见|拜拜|晚安|回头见|明天见|下次见|我走了|我要走|我得走|我先走|我下了|先下了|下线|去睡|我睡了|要睡了|该睡了|睡觉了|退出|今天就到这|今天先到这|不玩了|不打了|下次再玩|明天再玩|挂电话',
  'バイバイ|ばいばい|さようなら|さよなら|おやすみ|またね|また明日|また今度|じゃあね|じゃね|もう行く|行かなきゃ|もう寝る|寝るね|寝ます|落ちるね|落ちます|抜けるね|今日はここまで|電話を切',
  '안녕히|잘 가|잘 자|내일 봐|또 봐|나 갈게|가야 해|가야 돼|자러 갈|그만하자|끊을게',
];

const oneOf = (languages: readonly string[]) => fold(languages.join('|'));
/** Words before such a phrase that turn it around, as in "don't leave now". */
const NOT = "(?<!(?:don't|dont|not|не|nao|non) )(?<!别|不要)";
const FAREWELL = new RegExp(
  `${NOT}(?:(?<!${SPACED_LETTER})(?:${oneOf(SPACED)})(?!${SPACED_LETTER})|${oneOf(UNSPACED)})`,
  'u',
);

/** Whether a line says goodbye, or sends a companion away. */
export const saysFarewell = (line: string): boolean => FAREWELL.test(fold(line));
