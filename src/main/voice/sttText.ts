const LAUGH_EVENT = /[[(][^\])]*(?:laugh|giggl|chuckl)[^\])]*[\])]/gi;

/** Recognised speech as a line of chat: a laugh is written out, other sounds are left out. */
export const normalizeSttText = (raw: string): string =>
  raw
    .replace(LAUGH_EVENT, 'haha')
    .replace(/\[[^\]]*\]|\([^)]*\)/g, '')
    .replaceAll('\u2014', '-')
    .replace(/\s+/g, ' ')
    .trim();
