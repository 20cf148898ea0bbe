const isMac = navigator.userAgent.includes('Mac');
const CTRL = isMac ? 'Meta' : 'Control';

/**
 * Keys that work wherever the focus is: each presses the button that has it as `aria-keyshortcuts`,
 * and whose tip tells it. No field to write in and no screen reader has another use for them.
 */
export const KEYS = {
  /** By their places on the rail, from 1. */
  companion: (place: number) => `${CTRL}+${place}`,
  settings: `${CTRL}+,`,
  back: isMac ? 'Meta+[' : 'Alt+ArrowLeft',
  mute: `${CTRL}+Shift+M`,
};

const SHOWN: Readonly<Record<string, string>> = {
  Control: 'Ctrl',
  ArrowLeft: '←',
  ...(isMac && { Meta: '⌘', Shift: '⇧' }),
};

/** Keys as keyboards have them written on. */
export const writtenKeys = (keys: string): string =>
  keys
    .split('+')
    .map((key) => SHOWN[key] ?? key)
    .join(isMac ? '' : '+');

export function pressByKeys(): void {
  window.addEventListener('keydown', (event) => {
    if (event.repeat || event.isComposing) return;
    const keys = keysOf(event);
    // A browser would leave the page.
    if (keys === KEYS.back) event.preventDefault();
    const button = [...document.querySelectorAll<HTMLElement>('[aria-keyshortcuts]')].find(
      (each) =>
        each.getAttribute('aria-keyshortcuts') === keys && !each.closest('[inert], :disabled'),
    );
    if (!button) return;
    event.preventDefault();
    button.click();
  });
}

function keysOf(event: KeyboardEvent): string {
  const { ctrlKey, metaKey, altKey, shiftKey } = event;
  const held = { Control: ctrlKey, Meta: metaKey, Alt: altKey, Shift: shiftKey };
  return [...Object.entries(held).flatMap(([name, is]) => (is ? name : [])), keyOf(event)].join(
    '+',
  );
}

const MARKS: Readonly<Record<string, string>> = { Comma: ',', BracketLeft: '[' };

/**
 * The key that belongs to a shortcut, a letter as a capital. Some keyboards have digits only with
 * Shift, and others no Latin letters: there its place counts.
 */
export function keyOf({ key, code }: KeyboardEvent): string {
  const isElsewhere = key > '~' || code.startsWith('Digit');
  const there = isElsewhere && (/^(?:Digit|Key)(.)$/.exec(code)?.[1] ?? MARKS[code]);
  return there || (key.length === 1 ? key.toUpperCase() : key);
}
