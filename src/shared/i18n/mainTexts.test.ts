import { expect, test } from 'vitest';
import { DRAW_COPY, HELPER_COPY, SAFE_MODE_COPY } from './mainTexts';

const placeholders = (text = '') => text.match(/\{\w+\}/g) ?? [];

test.each([
  ['safe mode', SAFE_MODE_COPY],
  ['update window', HELPER_COPY],
  ['drawing game', DRAW_COPY],
])('every translation of the %s has the placeholders of the English text', (_, copy) => {
  for (const texts of Object.values<Readonly<Record<string, string>>>(copy)) {
    for (const [key, english] of Object.entries(copy.en)) {
      expect([key, placeholders(texts[key])]).toEqual([key, placeholders(english)]);
    }
  }
});
