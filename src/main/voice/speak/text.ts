import type { ChatLanguage } from '#shared/chatLanguage';
import { PERFORMANCE_TAGS } from '../../talk/stageDirections';

/** Abbreviations of chats, and how to say them. */
const SPOKEN: Readonly<Partial<Record<ChatLanguage, Readonly<Record<string, string>>>>> = {
  en: {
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
  },
  zh: {
    hhh: '哈哈',
    hhhh: '哈哈',
    xswl: '笑死我了',
    yyds: '太强了',
  },
  ja: { w: '', ww: '', www: '', wwww: '' },
  ru: {
    спс: 'спасибо',
    пж: 'пожалуйста',
    кст: 'кстати',
    хз: 'не знаю',
    лол: 'ха-ха',
  },
  pt: {
    vc: 'você',
    vcs: 'vocês',
    tb: 'também',
    tbm: 'também',
    pq: 'porque',
    blz: 'beleza',
    kkk: 'haha',
    kkkk: 'haha',
  },
  es: { tqm: 'te quiero mucho', xq: 'porque', pq: 'porque', tb: 'también', xd: 'jaja' },
  it: { cmq: 'comunque', nn: 'non', xké: 'perché', tvb: 'ti voglio bene', qlc: 'qualcosa' },
};

/** Rewrites a line for reading aloud. Returns an empty text if there is nothing to say. */
export function speechTextFor(line: string, language: ChatLanguage): string {
  const bare = PERFORMANCE_TAGS.reduce((rest, tag) => rest.replace(tag, ''), line).trim();
  const text = restoreSentenceCase(withoutAbbreviations(bare, language));
  const isEnded = /[.!?…。！？][)\]}"'”’*»]*$/.test(text);
  // Add a full stop only after words, not after an emoji.
  if (isEnded || !/[\p{L}\p{N})\]}"'”’*»]$/u.test(text)) return text;
  return text + (language === 'zh' || language === 'ja' ? '。' : '.');
}

const WORD = /[\p{Script=Latin}\p{Script=Cyrillic}\p{N}]+/gu;

function withoutAbbreviations(line: string, language: ChatLanguage): string {
  const spoken = new Map(Object.entries(SPOKEN[language] ?? {}));
  const text = line.replace(WORD, (word, at: number) => {
    // Outside English, capitals are units and keys, such as "2 TB" and "W".
    const isName = language !== 'en' && word === word.toUpperCase();
    const isTerabytes = word.toLowerCase() === 'tb' && /\d\s*$/.test(line.slice(0, at));
    return isName || isTerabytes ? word : (spoken.get(word.toLowerCase()) ?? word);
  });
  if (text === line && language !== 'en') return line;
  return text
    .replace(/\s{2,}/g, ' ')
    .replace(/\s+(?=[,.!?])/g, '')
    .trim();
}

const restoreSentenceCase = (text: string): string =>
  text.replace(
    /(^|[.!?…。！？]["'”’)\]]*\s)(\P{L}*)(\p{Ll})/gu,
    (_, before, between, letter) => before + between + letter.toUpperCase(),
  );
