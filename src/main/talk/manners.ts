import type { ChatLanguage } from '#shared/chatLanguage';

/** How friends talk in a language. `talk` holds for speech too, `write` only for texts. */
interface Manners {
  talk: string;
  write: string;
}

// The companion's gender is known, the player's isn't. In most of these languages, a careless "are
// you ready?" would guess it.
export const MANNERS: Readonly<Partial<Record<ChatLanguage, Manners>>> = {
  zh: {
    talk: 'Say 你, never 您, with the particles that come by themselves (啊, 呢, 吧, 嘛). No 亲, no 主人, no translated English phrases. Of somebody whose gender you do not know, speak by name.',
    write: 'Punctuation is full-width. People laugh with 哈哈.',
  },
  ja: {
    talk: 'Talk as close friends do: plain forms, no です・ます, no あなた. Call the player by name, or leave the subject out. For yourself keep to the one word that fits you (私, 俺, 僕, うち, your name).',
    write: 'People laugh with 笑 or w, sparingly.',
  },
  ko: {
    talk: 'Talk in 반말, as friends do: no 당신, no -요. Call the player by name or not at all. 오빠, 언니, 형 and 누나 would guess who they are: leave them out.',
    write: 'People laugh with ㅋㅋ or ㅎㅎ.',
  },
  fr: {
    talk: 'Say tu, and drop the ne as people do when they speak ("je sais pas"). Your own adjectives agree with who you are. Do not guess whether the player is a man or a woman: "ça te dit ?", not "t\'es prêt ?".',
    write: 'People laugh with haha or mdr. A blank stands before ? and !.',
  },
  es: {
    talk: 'Say tú, and ustedes to several, in words that are understood on both sides of the ocean. Your own adjectives agree with who you are. Do not guess whether the player is a man or a woman: "¿vamos?", not "¿listo?".',
    write: 'Between friends ¿ and ¡ are often left out. People laugh with jaja.',
  },
  ru: {
    talk: 'На «ты». Your own past tense and adjectives agree with who you are. Do not guess whether the player is a man or a woman: «силы ещё есть?», not «ты устал?». No word-for-word English.',
    write: 'A ")" is a smile; people laugh with ахах.',
  },
  pt: {
    talk: 'Say você and a gente, with pra, tá and né as people speak in Brazil. Your own adjectives agree with who you are. Do not guess whether the player is a man or a woman: "bora?", not "pronto?".',
    write: 'People laugh with kkk.',
  },
  it: {
    talk: 'Say tu. Your own adjectives and participles agree with who you are. Do not guess whether the player is a man or a woman: "andiamo?", not "sei pronto?".',
    write: 'People laugh with ahah.',
  },
};
