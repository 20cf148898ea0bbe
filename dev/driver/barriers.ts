import { join } from 'node:path';
import axe, { type RunOptions } from 'axe-core';
import type { Page } from 'playwright-core';
import { findCut, findUntranslated, speakMadeUp } from './madeUp';

const MAX_TAB_STOPS = 200;

const CONTROLS =
  ':is(a[href], button, input, select, textarea, [tabindex]:not([tabindex="-1"])):not(:disabled, [inert] *)';
/** Widgets with a single Tab stop, inside which other keys move the focus. */
const COMPOSITES = ['feed', 'grid', 'listbox', 'menu', 'radiogroup', 'tablist', 'toolbar', 'tree']
  .map((role) => `[role="${role}"]`)
  .join();
/** Times of day may be fainter than other text. */
const READ = ':not(time)';

/**
 * Finds what makes a screen hard to use: in each theme, with a screen reader, in system colours, at
 * 200 % zoom, with only the Tab key, and in a language with longer words. `KEZ_PICTURES` names a
 * folder for pictures of the screen.
 */
export async function findBarriers(page: Page, screen: string): Promise<string[]> {
  const found: string[] = [];
  const look = async (how: string, check: (page: Page) => Promise<string[]>) => {
    await settled(page);
    const folder = process.env.KEZ_PICTURES;
    if (folder) await page.screenshot({ path: join(folder, `${screen} ${how}.png`) });
    found.push(...(await check(page)).map((barrier) => `${how}: ${barrier}`));
  };

  await page.evaluate(axe.source);
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const theme = await page.evaluate(() => document.documentElement.dataset.theme);
  const wear = (theme?: string) =>
    page.evaluate((theme) => {
      document.documentElement.dataset.theme = theme;
    }, theme);
  for (const name of await themesOf(page)) {
    await wear(name);
    await look(name, faintTexts);
  }
  await wear(theme);
  await look('rules', brokenRules);
  found.push(...(await sameNames(page)));

  await page.emulateMedia({ forcedColors: 'active' });
  await look('forced colours', faintTexts);
  await page.emulateMedia({ forcedColors: null });

  const size = await page.evaluate(() => ({ width: innerWidth, height: innerHeight }));
  await page.setViewportSize({ width: size.width >> 1, height: size.height >> 1 });
  await look('200 % zoom', unreachable);
  await page.setViewportSize(size);

  const speakEnglish = await speakMadeUp(page);
  if (speakEnglish) {
    await look('another language', findUntranslated);
    await look('another language', findCut);
    await page.setViewportSize({ width: size.width >> 1, height: size.height >> 1 });
    await look('another language at 200 %', unreachable);
    await page.setViewportSize(size);
    await speakEnglish();
  }

  await look('keyboard', withoutTabStop);
  await page.emulateMedia({ reducedMotion: null });
  return found;
}

/** Waits for the next frame, which shows the changes of scripts, and for the end of animations. */
async function settled(page: Page): Promise<void> {
  await page.evaluate(
    () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))),
  );
  await movesEnded(page);
}

/** `getAnimations` also starts the transitions that a change of style causes. */
const movesEnded = (page: Page) =>
  page.evaluate(async () => {
    const moves = document
      .getAnimations()
      .filter(({ effect }) => Number.isFinite(effect?.getComputedTiming().endTime));
    await Promise.allSettled(moves.map(({ finished }) => finished));
  });

const themesOf = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const rules = [...document.styleSheets].flatMap((sheet) => [...sheet.cssRules]);
    const names = rules.flatMap(({ cssText }) => cssText.match(/(?<=data-theme=")[^"]+/g) ?? []);
    return [...new Set(names)];
  });

const faintTexts = (page: Page) => runAxe(page, { runOnly: ['color-contrast'] });

const brokenRules = (page: Page) =>
  runAxe(page, { rules: { 'label-content-name-mismatch': { enabled: true } } });

async function runAxe(page: Page, options: RunOptions): Promise<string[]> {
  const violations = await page.evaluate(
    async ([options, selector]) => {
      const { axe } = window as unknown as { axe: typeof import('axe-core') };
      axe.configure({ rules: [{ id: 'color-contrast', selector }] });
      // Without this, axe would wait for frames of other sites, which it can't check.
      const all = { ...options, resultTypes: ['violations'], iframes: false } satisfies RunOptions;
      return (await axe.run(document, all)).violations;
    },
    [options, READ] as const,
  );
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, failureSummary }) => `${id}: ${html}\n${failureSummary}`),
  );
}

/** Finds buttons that sound like another one in the same place, but do something else. */
const sameNames = (page: Page): Promise<string[]> =>
  page.evaluate(
    ({ buttons, places }) => {
      const { axe } = window as unknown as { axe: typeof import('axe-core') };
      axe.setup(document.documentElement);
      /** Returns the name of an element, after the names of its groups. */
      const heardAs = (element: HTMLElement): string => {
        const place = element.parentElement?.closest<HTMLElement>(places);
        const isSentence = element.matches('p');
        const name = isSentence ? element.textContent : axe.commons.text.accessibleText(element);
        return `${place ? heardAs(place) : ''} ${name}`;
      };
      const destinations = new Map<string, string | null>();
      const found = [...document.querySelectorAll<HTMLElement>(buttons)].filter((button) => {
        if (!button.checkVisibility()) return false;
        const [name, way] = [heardAs(button), button.getAttribute('data-way')];
        const isSame = destinations.has(name) && (way === null || destinations.get(name) !== way);
        destinations.set(name, way);
        return isSame;
      });
      axe.teardown();
      return found.map((button) => `sounds like another: ${button.outerHTML}`);
    },
    { buttons: ':is(a[href], button):not([inert] *)', places: 'p, li, section, fieldset, [role]' },
  );

/** Finds areas that are too wide, and controls that are covered or can't be scrolled to. */
const unreachable = (page: Page): Promise<string[]> =>
  page.evaluate((controls) => {
    const places = [document.documentElement, ...document.querySelectorAll('main')];
    const wide = places.filter(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth);
    const isHidden = (control: Element) => {
      control.scrollIntoView({ block: 'center', inline: 'center' });
      const { x, y, width, height } = control.getBoundingClientRect();
      const top = document.elementFromPoint(x + width / 2, y + height / 2);
      return !top || !(control.contains(top) || top.contains(control)) || wasForced(control);
    };
    /** Scripts can scroll areas without a scrollbar, but users can't. */
    const wasForced = (element: Element): boolean => {
      const { parentElement: place, scrollTop, scrollLeft } = element;
      const { overflow } = getComputedStyle(place ? element : document.body);
      const forced = overflow === 'hidden' && scrollTop + scrollLeft !== 0;
      return forced || (place !== null && wasForced(place));
    };
    return [
      ...wide.map(({ tagName }) => `wider than its place: ${tagName}`),
      ...[...document.querySelectorAll(controls)]
        .filter((control) => control.checkVisibility() && isHidden(control))
        .map((control) => `out of reach: ${control.outerHTML}`),
    ];
  }, CONTROLS);

/** Finds controls that the Tab key skips, and those that don't show their focus. */
async function withoutTabStop(page: Page): Promise<string[]> {
  // A fast walk can misjudge controls that are still changing, so check its findings slowly.
  return (await walkByTab(page, movesEnded)).length === 0 ? [] : leftOut(page);
}

async function leftOut(page: Page): Promise<string[]> {
  const before = await page.evaluateHandle(
    (controls) => [...document.querySelectorAll(controls)],
    CONTROLS,
  );
  const found = await walkByTab(page, settled);
  const isSame = await before.evaluate((before, controls) => {
    const now = [...document.querySelectorAll(controls)];
    return now.length === before.length && now.every((control, i) => control === before[i]);
  }, CONTROLS);
  // If controls appeared or disappeared during the walk, it may have missed some.
  return found.length === 0 || isSame ? found : leftOut(page);
}

async function walkByTab(page: Page, arrival: typeof settled): Promise<string[]> {
  const walk = await page.evaluateHandle(() => {
    document.body.tabIndex = -1;
    document.body.focus();
    document.body.removeAttribute('tabindex');
    return { reached: new Set<Element>(), unseen: new Set<Element>(), shown: '' };
  });
  for (let stop = 0; stop < MAX_TAB_STOPS; stop++) {
    await page.keyboard.press('Tab');
    await arrival(page);
    const isNew = await walk.evaluate((walk) => {
      // The focus ring may be on a parent or a child of the element.
      const look = (element: Element) =>
        [element, ...element.children, element.parentElement, element.parentElement?.parentElement]
          .filter((part) => part instanceof Element)
          .map((part) => getComputedStyle(part))
          .map(({ outline, border, boxShadow, background, strokeWidth, opacity }) =>
            [outline, border, boxShadow, background, strokeWidth, opacity].join(),
          )
          .join();
      const last = [...walk.reached].at(-1);
      if (last && look(last) === walk.shown && last.tagName !== 'IFRAME') walk.unseen.add(last);
      const at = document.activeElement;
      if (!at || at === document.body || walk.reached.has(at)) return false;
      walk.reached.add(at);
      walk.shown = look(at);
      return true;
    });
    if (!isNew) break;
  }
  return walk.evaluate(
    ({ reached, unseen }, { controls, composites }) => {
      const destinations = new Set([...reached].map((control) => control.getAttribute('data-way')));
      const isLeft = (control: Element) =>
        control.checkVisibility() &&
        !control.matches(':disabled') &&
        !reached.has(control) &&
        !control.closest(composites) &&
        // Another button that leads to the same place is enough.
        !(control.hasAttribute('data-way') && destinations.has(control.getAttribute('data-way')));
      return [
        ...[...document.querySelectorAll(controls)]
          .filter(isLeft)
          .map((control) => `no Tab stop: ${control.outerHTML}`),
        ...[...unseen].map((control) => `shows no focus: ${control.outerHTML}`),
      ];
    },
    { controls: CONTROLS, composites: COMPOSITES },
  );
}
