import type { Page } from 'playwright-core';

/**
 * Makes a page speak a made-up language, in which each text is in brackets and a third longer. Text
 * without brackets isn't translated, and text that doesn't fit will be cut off in some language.
 * Returns a function that restores the language, or `null` if the page has no dictionaries.
 */
export async function speakMadeUp(page: Page): Promise<(() => Promise<unknown>) | null> {
  const dictionary = `new Proxy({}, {
    get: (_, english) => '⟦' + String(english) + 'ñ'.repeat(Math.ceil(String(english).length / 3)) + '⟧',
  })`;
  const isSpoken = await speak(page, `{ lang: 'es', dictionary: ${dictionary} }`);
  return isSpoken ? () => speak(page, `{ lang: 'en', dictionary: {} }`) : null;
}

/**
 * Imports the page's own modules, which are already loaded and so don't run again. This is a string
 * because the test runner would rewrite an `import`.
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

/**
 * Words that are the same in every language: names, licences, units, and the names of languages.
 */
const NAMES =
  /^\W*(?:Kez|Español|GPL v3|CC BY 4\.0|Apache License 2\.0|FunASR Model License|Kokoro-82M|ElevenLabs Scribe|claude-[\w-]+|sam@example\.com)\W*$/;
/** Texts from the tests themselves, and days of the week. */
const TEST_TEXTS =
  /Sam|Tamsin|notes|film\.txt|Playing together|\bfeb\b|Willow|I like it warm|oh good, a witness|Entire screen|Ember Island|Obby of Clouds|Lantern Town|Snail Grand Prix|\b(?:lun|mar|mié|jue|vie|sáb|dom)\b/;

/** Finds texts without brackets, except names. */
export const findUntranslated = (page: Page): Promise<string[]> =>
  page.evaluate(
    async (names: string[]) => {
      const [isName, isTestText] = names.map((source) => new RegExp(source, 'u')) as [
        RegExp,
        RegExp,
      ];
      const companions = await window.kez.listCharacters();
      const known = JSON.stringify(companions);
      const isAboutCompanion = (part: string) =>
        known.includes(part.trim()) || companions.some(({ name }) => part.includes(name));
      /** Returns the text outside all brackets, which can be nested. */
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
              !/\p{L}{2}/u.test(part) ||
              isName.test(part) ||
              isTestText.test(part) ||
              isAboutCompanion(part),
          );
      const found = new Set<string>();
      const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
      while (walker.nextNode()) {
        const { textContent, parentElement } = walker.currentNode;
        if (!parentElement?.checkVisibility({ visibilityProperty: true })) continue;
        if (parentElement.closest('script, style, textarea')) continue;
        // Messages that were already shown keep their old language.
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
    [NAMES.source, TEST_TEXTS.source],
  );

/** Finds translated texts that are cut off because they are wider or higher than their place. */
export const findCut = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const isCut = (element: Element) => {
      const { overflowX, overflowY } = getComputedStyle(element);
      const { scrollWidth, clientWidth, scrollHeight, clientHeight } = element;
      // Only for screen readers.
      if (clientWidth <= 1) return false;
      // The width of the brackets.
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
