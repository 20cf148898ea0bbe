import type { ChatLanguage } from '#shared/chatLanguage';

const KANA = /[\u3040-\u30ff\u31f0-\u31ff\uff66-\uff9f]/g;
const HANGUL = /[\uac00-\ud7a3\u1100-\u11ff\u3130-\u318f]/g;
const CYRILLIC = /\p{Script=Cyrillic}/gu;
const HAN = /[\u4e00-\u9fff\u3400-\u4dbf\uf900-\ufaff]/g;
const HAN_RUN = /[\u4e00-\u9fff\u3400-\u4dbf\uf900-\ufaff]{3}/;
/** A line with at least this share of such letters counts as written in their language. */
const SHARE = 0.3;

const count = (text: string, letters: RegExp): number => text.match(letters)?.length ?? 0;

/**
 * Returns the language of a line, for services that speak all of them. `conversation` is the chat's
 * language.
 */
export function ttsLanguageForText(text: string, conversation: ChatLanguage): ChatLanguage {
  const [kana, hangul, han] = [count(text, KANA), count(text, HANGUL), count(text, HAN)];
  const letters = count(text, /\p{L}/gu);
  if (count(text, CYRILLIC) > letters / 2) return 'ru';
  if (letters === 0 || (kana + hangul + han) / letters < SHARE) return conversation;
  if (kana > 0) return 'ja';
  if (hangul > 0) return 'ko';
  return conversation === 'ja' ? 'ja' : 'zh';
}

/**
 * Returns the language of a line, for voices that speak only one. It is Chinese if no other voice
 * could read the line.
 */
export function detectSpokenLanguage(text: string, conversation: ChatLanguage): ChatLanguage {
  const han = count(text, HAN);
  if (han === 0 || count(text, KANA) > 0) return conversation;
  return han / count(text, /\p{L}/gu) > SHARE || HAN_RUN.test(text) ? 'zh' : conversation;
}
