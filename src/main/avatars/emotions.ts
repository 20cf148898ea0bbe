/** Words for emotions in the names of expressions, in the languages that models are made in. */
const EMOTION_KEYWORDS: Readonly<Record<string, RegExp>> = {
  sad: /泪|哭|伤心|难过|悲|tear|cry|sad/i,
  shy: /害羞|脸红|红脸|羞|blush|shy|embarrass/i,
  angry: /生气|愤怒|黑脸|怒|angry|mad|rage|grr/i,
  love: /爱心|心眼|heart|love/i,
  excited: /星星|兴奋|激动|闪亮|star|sparkle|excited|wow/i,
  surprised: /吃惊|惊讶|惊|surprise|shock/i,
  happy: /开心|高兴|微笑|笑|喜|happy|smile|joy|grin/i,
};

/** Maps each emotion to the first expression whose name contains a word for it. */
export const mapEmotions = (names: readonly string[]): Record<string, string> =>
  Object.fromEntries(
    Object.entries(EMOTION_KEYWORDS).flatMap(([emotion, keywords]) => {
      const name = names.find((it) => keywords.test(it));
      return name === undefined ? [] : [[emotion, name]];
    }),
  );
