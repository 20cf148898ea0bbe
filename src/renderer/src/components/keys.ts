const isMac = navigator.userAgent.includes('Mac');
const CTRL = isMac ? 'Meta' : 'Control';

/**
 * Shortcuts that work wherever the focus is. Each presses the button that has it as
 * `aria-keyshortcuts`, and shows in its tip. Text fields and screen readers don't use them.
 */
export const KEYS = {
  /** By position on the rail, from 1. */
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

/** Returns a shortcut with the names that keyboards show. */
export const writtenKeys = (keys: string): string =>
  keys
    .split('+')
    .map((key) => SHOWN[key] ?? key)
    .join(isMac ? '' : '+');

export function pressByKeys(): void {
  window.addEventListener('keydown', (event) => {
    if (event.repeat || event.isComposing) return;
    const keys = keysOf(event);
    // Prevent a browser from leaving the page.
    if (keys === KEYS.back) event.preventDefault();
    const button = [...document.querySelectorAll<HTMLElement>('[aria-keyshortcuts]')].find(
      (each) =>
        each.getAttribute('aria-keyshortcuts') === keys && !each.closest('[inert], :disabled'),
    );
    if (!button) return;
    event.preventDefault();
    // Some fields save their text when they lose the focus. A click would take it from them too.
    if (keys !== KEYS.mute && document.activeElement instanceof HTMLElement) {
      document.activeElement.blur();
    }
    button.click();
  });
}

function keysOf(event: KeyboardEvent): string {
  const { ctrlKey, metaKey, altKey, shiftKey } = event;
  const modifiers = { Control: ctrlKey, Meta: metaKey, Alt: altKey, Shift: shiftKey };
  return [
    ...Object.entries(modifiers).flatMap(([name, isPressed]) => (isPressed ? name : [])),
    keyOf(event),
  ].join('+');
}

const MARKS: Readonly<Record<string, string>> = { Comma: ',', BracketLeft: '[' };

/**
 * Returns the key of a shortcut, a letter as a capital. Where the keyboard has digits only with
 * Shift, or no Latin letters, the key's position decides.
 */
export function keyOf({ key, code }: KeyboardEvent): string {
  const usesPosition = key > '~' || code.startsWith('Digit');
  const byPosition = usesPosition && (/^(?:Digit|Key)(.)$/.exec(code)?.[1] ?? MARKS[code]);
  return byPosition || (key.length === 1 ? key.toUpperCase() : key);
}
