import type { ChatLanguage } from '#shared/chatLanguage';

/** How an answer begins that names nothing to pick up next time, whatever it goes on to explain. */
const BEGINNINGS: Readonly<Record<ChatLanguage, readonly RegExp[]>> = {
  en: [
    // "Nothing left to build, but start the farm" does name something.
    /^(there('s| is| was| are) )?((really|currently|just) )?(none|nothing(?! left to \w+, but)|n\/a|no (open|unfinished|pending|real|clear|specific))\b/i,
    /^there (isn't|is not|wasn't) any(thing)?\b/i,
    /^no((?!\w)(\s+\S+){0,2}$|\s*[,.;])/i,
    /^(it|this|that|the (session|chat|call|conversation)) was (only|just)\b/i,
  ],
  zh: [/^(这次|目前|暂时|现在)*([没沒](有|什么|什麼|啥)|暂无|[无無](未|\P{L}|$))/u],
  ja: [
    /^(特に|今は|今回は)*何も/,
    /^([^。]{0,20}(特に|何も|[はも]))?(なし|無し|ない|無い|ありません)(?!\p{L})/u,
  ],
  ko: [
    /^(딱히 |특별히 )?(없(음|어|다|네|습니다)(?!\p{L})|아무것도)/u,
    /^[^.]{0,30}없(음|어|어요|다|네|네요|습니다)(?![\p{L} ])/u,
  ],
  fr: [
    /^((il )?(n'y a|y a|ne reste) (rien|pas|plus|aucune?)|rien|aucune?)(?!\p{L})/iu,
    /^non(?=$|\s*[,.;])/i,
  ],
  es: [/^(nada|ning[uú]n[oa]?|no (hay|queda|quedó))(?!\p{L})/iu],
  ru: [/^((пока|сейчас|здесь|тут) )?(ничего|нечего|нету?|никаких)(?!\p{L})/iu],
  pt: [/^(nada|nenhuma?|não (há|tem|ficou))(?!\p{L})/iu],
  it: [/^(niente|nulla|nessun[oa]?|non (c'è|ci sono|resta|è rimasto))(?!\p{L})/iu],
};

/** Whether a model said that there is nothing. */
export function saysNothing(text: string): boolean {
  const plain = text.replaceAll('’', "'");
  return Object.values(BEGINNINGS).some((ways) => ways.some((way) => way.test(plain)));
}
