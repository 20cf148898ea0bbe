import type { ChatLanguage } from '#shared/chatLanguage';
import { PERFORMANCE_TAG } from '../../talk/spokenLine';

const SPOKEN: Readonly<Record<string, string>> = {
  lmfao: 'haha',
  lmao: 'haha',
  lol: 'haha',
  rn: 'right now',
  brb: 'be right back',
  idk: "I don't know",
  idc: "I don't care",
  ngl: 'not gonna lie',
  tbh: 'to be honest',
  omw: 'on my way',
  gtg: 'gotta go',
  wyd: 'what are you doing',
  hbu: 'how about you',
  ikr: 'I know right',
  nvm: 'never mind',
  btw: 'by the way',
  imo: 'honestly',
  smh: '',
};
const ABBREVIATIONS = new RegExp(`\\b(?:${Object.keys(SPOKEN).join('|')})\\b`, 'gi');

/** Rewrites a line for reading aloud. Returns an empty text if there is nothing to say. */
export function speechTextFor(line: string, language: ChatLanguage): string {
  const bare = line.replace(PERFORMANCE_TAG, '').trim();
  const text = restoreSentenceCase(language === 'en' ? spokenRegister(bare) : bare);
  const isEnded = /[.!?…。！？][)\]}"'”’*»]*$/.test(text);
  // Add a full stop only after words, not after an emoji.
  if (isEnded || !/[\p{L}\p{N})\]}"'”’*»]$/u.test(text)) return text;
  return text + (language === 'zh' || language === 'ja' ? '。' : '.');
}

const spokenRegister = (text: string): string =>
  text
    .replace(ABBREVIATIONS, (word) => SPOKEN[word.toLowerCase()] ?? word)
    .replace(/\s{2,}/g, ' ')
    .replace(/\s+(?=[,.!?])/g, '')
    .trim();

const restoreSentenceCase = (text: string): string =>
  text.replace(
    /(^|[.!?…。！？]["'”’)\]]*\s)(\P{L}*)(\p{Ll})/gu,
    (_, before, between, letter) => before + between + letter.toUpperCase(),
  );
