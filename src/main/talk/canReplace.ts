import { refusesInWords } from './refusesInWords';

/**
 * Whether a text that a model has written can replace a longer one. Shorter answers may be a
 * refusal, a heading or a placeholder.
 */
export const canReplace = (text: string, minChars: number): boolean =>
  text.length >= Math.max(1, minChars) && !refusesInWords(text);
