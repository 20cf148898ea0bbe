const CJK = /[\u2e80-\u9fff\uac00-\ud7af]/;

/** Never below −70, as for silence. */
export const dbOf = (rms: number): number => Math.max(-70, 20 * Math.log10(rms));

/** The words of a text, to compare with others'. Chinese, Japanese and Korean signs each count as one. */
export function normalizeTokens(text: string): string[] {
  const words = text
    .replace(/\[[^\]]*\]|\([^)]*\)/g, ' ')
    .toLowerCase()
    .match(/[\p{L}\p{N}']+/gu);
  return (words ?? [])
    .map((word) => word.replaceAll("'", ''))
    .flatMap((word) => (CJK.test(word) ? word.split(/([\u2e80-\u9fff\uac00-\ud7af])/) : word))
    .filter(Boolean);
}

/** The share of what was heard that also stands in another text. */
export function textOverlap(heard: string, reference: string): number {
  const words = normalizeTokens(heard);
  const known = new Set(normalizeTokens(reference));
  return words.length === 0 ? 0 : words.filter((word) => known.has(word)).length / words.length;
}

export function rmsOf(samples: Float32Array): number {
  let power = 0;
  for (const sample of samples) power += sample * sample;
  return Math.sqrt(power / samples.length);
}
