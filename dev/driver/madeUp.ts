import type { Page } from 'playwright-core';

/**
 * Has a page speak a language that nobody knows, with each text in brackets and a third longer: what
 * stands there without them never reaches a dictionary, and what doesn't fit will be cut in some
 * language. Everything else stays as it stands. The answer takes it back; null for a page that has no
 * dictionaries.
 */
export async function speakMadeUp(page: Page): Promise<(() => Promise<unknown>) | null> {
  const dictionary = `new Proxy({}, {
    get: (_, english) => '⟦' + String(english) + 'ñ'.repeat(Math.ceil(String(english).length / 3)) + '⟧',
  })`;
  const isSpoken = await speak(page, `{ lang: 'es', dictionary: ${dictionary} }`);
  return isSpoken ? () => speak(page, `{ lang: 'en', dictionary: {} }`) : null;
}

/**
 * The scripts that it asks for are on the page already, so that nothing runs again. It is a text,
 * since tests would rewrite an `import`.
 */
const speak = (page: Page, state: string): Promise<boolean> =>
  page.evaluate(`(async () => {
    const loaded = performance.getEntriesByType('resource').map(({ name }) => name);
    const scripts = [...document.scripts].map(({ src }) => src).concat(loaded);
    for (const script of scripts.filter((name) => name.endsWith('.js'))) {
      for (const part of Object.values(await import(script))) {
        const isStore = typeof part?.getState === 'function' && part.getState()?.setLang;
        if (isStore) return part.setState(${state}), true;
      }
    }
    return false;
  })()`);

/** What is the same in every language: names, licences, units, and the languages' own names. */
const NAMES =
  /^\W*(?:Kez|Español|GPL v3|CC BY 4\.0|Apache License 2\.0|FunASR Model License|Kokoro-82M|ElevenLabs Scribe|claude-[\w-]+|sam@example\.com)\W*$/;
/** What the tests bring along beside companions, and days of the week. */
const GUESTS =
  /Sam|Tamsin|notes|film\.txt|Playing together|\bfeb\b|Willow|I like it warm|oh good, a witness|Entire screen|Ember Island|Obby of Clouds|Lantern Town|Snail Grand Prix|\b(?:lun|mar|mié|jue|vie|sáb|dom)\b/;

/** Texts without brackets, but for names. */
export const findUntranslated = (page: Page): Promise<string[]> =>
  page.evaluate(
    async (names: string[]) => {
      const [isName, isGuest] = names.map((source) => new RegExp(source, 'u')) as [RegExp, RegExp];
      const companions = await window.kez.listCharacters();
      const known = JSON.stringify(companions);
      const isHers = (part: string) =>
        known.includes(part.trim()) || companions.some(({ name }) => part.includes(name));
      /** What stands outside of all brackets, which may stand in each other. */
      const bare = (text: string) => {
        let depth = 0;
        return [...text]
          .map((sign) => {
            if (sign === '⟦') depth++;
            const isOutside = depth === 0;
            if (sign === '⟧') depth = Math.max(0, depth - 1);
            return isOutside ? sign : '\n';
          })
          .join('');
      };
      const isOurs = (text: string) =>
        bare(text)
          .split('\n')
          .every(
            (part) =>
              !/\p{L}{2}/u.test(part) || isName.test(part) || isGuest.test(part) || isHers(part),
          );
      const found = new Set<string>();
      const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
      while (walker.nextNode()) {
        const { textContent, parentElement } = walker.currentNode;
        if (!parentElement?.checkVisibility({ visibilityProperty: true })) continue;
        if (parentElement.closest('script, style, textarea')) continue;
        // What was told before is in the language of that moment.
        if (parentElement.closest('p:is([role="alert"], [role="status"])')) continue;
        const sentence = parentElement.closest('p, li, label, button, a, h1, h2, h3')?.textContent;
        if (!isOurs(textContent ?? '') && !isOurs(sentence ?? '')) found.add(textContent ?? '');
      }
      for (const name of ['aria-label', 'title', 'placeholder', 'alt', 'data-tip']) {
        for (const element of document.querySelectorAll(`[${name}]`)) {
          const text = element.getAttribute(name) ?? '';
          if (element.checkVisibility() && !isOurs(text)) found.add(`${name}: ${text}`);
        }
      }
      return [...found].map((text) => `untranslated: ${text}`);
    },
    [NAMES.source, GUESTS.source],
  );

/** Texts of ours that are wider or higher than the place that cuts them off. */
export const findCut = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const isCut = (element: Element) => {
      const { overflowX, overflowY } = getComputedStyle(element);
      const { scrollWidth, clientWidth, scrollHeight, clientHeight } = element;
      // Only heard.
      if (clientWidth <= 1) return false;
      // The brackets' own width.
      const spare = 20;
      return (
        (scrollWidth > clientWidth + spare && ['hidden', 'clip'].includes(overflowX)) ||
        (scrollHeight > clientHeight + 2 && ['hidden', 'clip'].includes(overflowY))
      );
    };
    return [...document.querySelectorAll<HTMLElement>('body *')]
      .filter((element) => {
        const isText = [...element.childNodes].some(
          ({ nodeType, textContent }) => nodeType === 3 && textContent?.includes('⟦'),
        );
        return isText && element.checkVisibility({ visibilityProperty: true }) && isCut(element);
      })
      .map((element) => `cut: ${element.textContent?.slice(0, 80)}`);
  });
