const CJK = /[\u2e80-\u9fff\uac00-\ud7af]/;

/** Returns decibels, at least −70, which counts as silence. */
export const dbOf = (rms: number): number => Math.max(-70, 20 * Math.log10(rms));

/**
 * Returns the normalised words of a text. Chinese, Japanese and Korean characters each count as
 * one.
 */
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

/** Returns the share of the heard words that are also in the reference. */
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
