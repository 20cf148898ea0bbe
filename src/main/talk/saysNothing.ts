import type { ChatLanguage } from '#shared/chatLanguage';

/** How answers begin that name nothing to pick up next time. */
const BEGINNINGS: Readonly<Record<ChatLanguage, readonly RegExp[]>> = {
  en: [
    // "Nothing left to build, but start the farm" does name something.
    /^(there('s| is| was| are) )?((really|currently|just) )?(none|nothing(?! left to \w+, but)|n\/a|no (open|unfinished|pending|real|clear|specific))\b/i,
    /^there (isn't|is not|wasn't) any(thing)?\b/i,
    /^no((?!\w)(\s+\S+){0,2}$|\s*[,.;])/i,
    /^(it|this|that|the (session|chat|call|conversation)) was (only|just)\b/i,
    /^(we )?(only|just) (chatted|chatting|talked|small talk|a chat)\b/i,
  ],
  zh: [
    // "没有完成的屋顶" is the roof that isn't finished.
    /^(这次|目前|暂时|现在)*([没沒](有(?![^未]?完)|什么|什麼|啥)|暂无|[无無](未|\P{L}|$))/u,
    /^(只是|就是)(闲聊|聊天|聊聊)/,
  ],
  ja: [
    /^(特に|今は|今回は)*何も(?!か)/,
    /^([^。]{0,20}(特に|何も|[はも]))?(なし|無し|ない|無い|ありません)(です)?(?!\p{L})/u,
  ],
  ko: [
    /^(딱히 |특별히 )?(없(음|어|다|네|습니다)(?!\p{L})|아무것도)/u,
    /^[^.]{0,30}없(음|어|어요|다|네|네요|습니다)(?![\p{L} ])/u,
  ],
  fr: [
    /^((il )?(n'y a|y a|ne reste) (rien|pas|plus|aucune?)|rien|aucune?)(?!\p{L})/iu,
    /^non(?=$|\s*[,.;])/i,
    /^on a (juste|seulement) /i,
  ],
  es: [/^(nada|ning[uú]n[oa]?|no (hay|queda|quedó)|s[oó]lo (charlamos|hablamos))(?!\p{L})/iu],
  ru: [
    /^((пока|сейчас|здесь|тут) )?(ничего|нечего|нету?|никаких)(?!\p{L})/iu,
    /^(мы )?просто (по)?(болтали|говорили)/i,
  ],
  pt: [/^(nada|nenhuma?|não (há|tem|ficou)|só conversamos)(?!\p{L})/iu],
  it: [/^(niente|nulla|nessun[oa]?|non (c'è|ci sono|resta|è rimasto)|abbiamo solo)(?!\p{L})/iu],
};

/** Whether a model answered that there is nothing. */
export function saysNothing(text: string): boolean {
  const plain = text.replaceAll('’', "'").replace(/^\P{L}+/u, '');
  return Object.values(BEGINNINGS).some((patterns) =>
    patterns.some((pattern) => pattern.test(plain)),
  );
}
