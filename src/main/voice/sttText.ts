const LAUGH_EVENT = /[[(][^\])]*(?:laugh|giggl|chuckl)[^\])]*[\])]/gi;

/** Cleans up recognised speech for the chat: writes out laughter, and removes other sounds. */
export const normalizeSttText = (raw: string): string =>
  raw
    .replace(LAUGH_EVENT, 'haha')
    .replace(/\[[^\]]*\]|\([^)]*\)/g, '')
    .replaceAll('\u2014', '-')
    .replace(/\s+/g, ' ')
    .trim();
