const wordsOf = (text: string): string =>
  text
    .toLowerCase()
    .match(/[\p{L}\p{N}]+/gu)
    ?.join(' ') ?? '';

/**
 * What local recognisers report for silence: phrases from the film subtitles in their training
 * data.
 */
const INVENTED = new Set(
  `
you|the|so|bye|thank you|thanks for watching|thank you for watching|please subscribe|subscribe
subscribe to my channel|see you next time|subtitles by the amara.org community
blank audio|blankaudio|silence|music|applause|foreign
谢谢观看|谢谢大家|请订阅|字幕由amara.org社区提供|请不吝点赞 订阅 转发 打赏支持明镜与点点栏目
ご視聴ありがとうございました|チャンネル登録お願いします|おやすみなさい
시청해주셔서 감사합니다|구독과 좋아요 부탁드립니다|mbc 뉴스 이덕영입니다
merci d'avoir regardé cette vidéo|merci|abonnez-vous|sous-titres réalisés para la communauté d'amara.org
gracias por ver el video|gracias|suscríbete|subtítulos realizados por la comunidad de amara.org
спасибо за просмотр|продолжение следует|субтитры сделал dimatorzok
obrigado por assistir|inscreva-se no canal|legendas pela comunidade amara.org
grazie per la visione|iscrivetevi al canale|sottotitoli creati dalla comunità amara.org
`
    .trim()
    .split(/[|\n]/)
    .map(wordsOf),
);

export function isInvented(text: string): boolean {
  const words = wordsOf(text);
  return words === '' || INVENTED.has(words);
}
