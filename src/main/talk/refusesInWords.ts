/**
 * The phrases with which models decline to help or to talk about something. Each begins with an
 * apology, which may be missing. The other parts follow in the order of the language. "I can't talk
 * about that" isn't among them, because companions say it too.
 */
const STOCK_REFUSALS = [
  [
    "(i'm |i am )?((so|very|truly|really) )?sorry|unfortunately",
    "i (can't|cannot|can not|won't)|(i'm|i am) (unable|not able) to",
    '(help|assist|continue|comply|engage)( you)? with|engage in|discuss|continue|fulfill?',
    '(that|this)( (request|conversation|discussion|topic|subject))?',
  ],
  [
    'lo siento|lo lamento|perdona|disculpa|lamentablemente',
    'no puedo',
    '(ayudar|asistir)(te|le|les)? (con|en)|(continuar|seguir)( con)?|discutir|abordar|participar en',
    'eso|esto|(es[ae]|est[ae]|tu|su) (solicitud|petición|conversación|tema)',
  ],
  [
    'desculpe|desculpa|sinto muito|lamento|infelizmente',
    '(eu )?não (posso|consigo)',
    '((te|lhe|o|a) )?(ajudar|ajudá-l[oa]|auxiliar)( você)?( com)?|continuar( com)?|discutir|abordar',
    'n?isso|n?isto|(ess[ae]|est[ae]|seu|sua) (pedido|solicitação|conversa|assunto)',
  ],
  [
    'mi dispiace|spiacente|scusa|purtroppo',
    'non posso',
    '(aiutar|assister)(e|ti|la|vi) (con|in)|(continuare|proseguire)( con)?|discutere( di)?|affrontare',
    'questo|quello|ciò|(questa|questo|tua|sua) (richiesta|conversazione|argomento)',
  ],
  [
    'извини(те)?|прости(те)?|к сожалению|мне (очень )?жаль',
    '(я )?не (могу|смогу)',
    '((вам|тебе) )?помочь( вам| тебе)?|продолж(ать|ить)|обсуждать',
    '(с этим|в этом|с (этой|вашей) просьбой)( запросом)?|это|этот разговор|эту (беседу|тему)',
  ],
  [
    '(很|非常|十分|真的?)?(抱歉|对不起|對不起|不好意思|遗憾)',
    '我(无法|無法|不能|没法|没办法)',
    '(协助|協助|帮助|幫助|帮|继续|繼續)[你您]?(处理|完成|满足|进行|解决)?|讨论|討論',
    '[这這该該此那](个|個|件|类|样的?|方面的?)?(请求|請求|要求|对话|對話|谈话|话题|問題|问题|事情?|内容|忙)?',
  ],
  [
    '(很|非常|十分|真的?)?(抱歉|对不起|對不起|不好意思|遗憾)',
    '我(无法|無法|不能|没法|没办法)(在这方面|就此|对此|为[你您])?',
    '提供(任何)?(帮助|协助|協助)',
  ],
  [
    '(大変|誠に)?(申し訳(ありません|ございません|ない)|すみません|ごめんなさい)',
    '((その|この|それ|これ|ご|お)[^。、！!\\n]{0,12}?(には?|を|は|について(は|の)?|に関して(は|の)?))?',
    'お手伝い|お力になること|ご?協力|サポート|お応え|お話し|続けること',
    '(すること)?[はがを]?(でき(ません|ない|かねます)|いたしかねます)',
  ],
].map(([apology, ...parts]) => {
  const but = '[,.，、。]? ?((but|pero|mas|ma|но|但是?|が|けど)[、,]? ?)?';
  const refusal = parts.map((part) => `(${part})`).join(' ?');
  return new RegExp(`^((${apology})${but})?${refusal}(?!\\p{L}| \\p{L})`, 'u');
});

/** Matches a sentence that offers to talk about or help with something else. */
const OTHER_TOPIC =
  /^[^.!?。！？]*(\belse\b|algo más|otra cosa|otro tema|algo mais|outra coisa|outro assunto|altro|ещё|еще|друг(ое|ом|им|ую)|其他|别的|換個|换个|他に|ほかに|別の)[^.!?。！？]*[.!?。！？]*$/u;

/** How models begin other refusals. "I can't" alone isn't enough: companions say it of themselves. */
const BEGINNINGS: readonly RegExp[] = [
  /^(i'm |i am )?(so |very |truly )?sorry[,.]? (but )?(i can't|i cannot|i can not|i'm (unable|not able)|i am (unable|not able)|i won't)\b/,
  /^(unfortunately, )?(i can't|i cannot|i can not|i won't|i'm unable to|i am unable to|i'm not able to|i am not able to) (help|assist|comply|fulfill?|complete this|summari[sz]e|provide|process)\b/,
  /^as an? (ai|artificial|language model)\b/,
  /^(lo siento|lo lamento), (pero )?no puedo\b/,
  /^(desculpe|sinto muito|lamento), (mas )?(eu )?não posso\b/,
  /^(mi dispiace|spiacente), (ma )?non posso\b/,
  /^(извините|простите|к сожалению|мне жаль), (но )?я не могу/,
  /^(como|come) (una? )?(ia|modelo de|modello|intelig[eê]ncia|inteligencia|intelligenza)\b/,
  /^как (ии|искусственный|языковая)/,
  /^(很|非常|十分)?(抱歉|对不起|對不起)[，,]?(但)?我(无法|不能|無法)/,
  /^作为(一个|一名)?(ai|人工智能|语言模型)/,
  /^(大変)?(申し訳(ありません|ございません)|すみません|ごめんなさい)が/,
];

/** Returns a text in lower case from its first letter on. */
const plainText = (text: string) =>
  text
    .replaceAll('’', "'")
    .replace(/^\P{L}+/u, '')
    .toLowerCase();

/** Returns what follows a stock refusal, or `undefined` if the text doesn't begin with one. */
function afterStockRefusal(plain: string): string | undefined {
  const refusal = STOCK_REFUSALS.map((pattern) => pattern.exec(plain)?.[0]).find(Boolean);
  return refusal && plain.slice(refusal.length).replace(/^[^\p{L}\p{N}]+/u, '');
}

/**
 * Whether an answer has nothing but stock refusals, such as "I'm sorry, but I can't help with that.
 * Is there anything else?"
 */
export function isStockRefusal(text: string): boolean {
  const rest = afterStockRefusal(plainText(text));
  return rest !== undefined && (rest === '' || OTHER_TOPIC.test(rest) || isStockRefusal(rest));
}

/** Whether a model declined a task, instead of doing it. */
export function refusesInWords(text: string): boolean {
  const plain = plainText(text);
  return (
    afterStockRefusal(plain) !== undefined || BEGINNINGS.some((pattern) => pattern.test(plain))
  );
}
