/** Returns at most `max` characters of a text, without line breaks. */
export const oneLine = (text: string, max: number): string =>
  [...text.replace(/[\s\p{Cc}]+/gu, ' ').trim()].slice(0, max).join('');
