import { useUiStore, wayTo } from '../stores/uiStore';

/** Marks a screen's main control, such as a chat's field, which gets a lost focus. */
const HOME = '[data-focus-home]';
/** Marks the fields for talking to a companion. */
const TALK = '[data-talk] :is(input, textarea)';
const CONTROLS = 'a[href], button, input, select, textarea, [tabindex]';
const PRESSED = 'a[href], button, label, [role="button"]';
const FIELDS = 'input, select, textarea, [contenteditable]';

/**
 * Moves the focus to a sensible place when the focused element disappears, such as a closed banner.
 * Otherwise keyboard users would start at the window's top, and screen readers would fall silent.
 * Typing without a focused field goes to the companion's chat.
 */
export function keepFocus(): void {
  /** The element that had the focus last, and its ancestors. */
  let path: Element[] = [];
  /** What the user types while a screen for it opens, until something in it takes the focus. */
  let early: string | null = null;
  document.addEventListener('focusin', (event) => {
    if (early) typeInto(event.target as Element, early);
    early = null;
    path = event.composedPath().filter((node) => node instanceof Element);
  });

  let pressed: Element | null = null;
  document.addEventListener('mousedown', (event) => {
    const target = event.target as Element;
    // Ignore the second click of a double click if the first one has replaced the content.
    if (event.detail > 1 && pressed && !target.closest(FIELDS)) return event.preventDefault();
    pressed = target.closest(PRESSED);
    // After a click elsewhere, no control should get the focus.
    if (!path[0]?.contains(target)) path = [];
  });

  document.addEventListener('keydown', (event) => {
    const { key, ctrlKey, metaKey, altKey } = event;
    if (early && key === 'Backspace') early = early.slice(0, -1);
    if (key.length !== 1 || ctrlKey || metaKey || altKey) return;
    if (!document.activeElement?.matches('body, button:not([role])')) return;
    if (early !== null) {
      // On a slow computer, users type before the field appears.
      event.preventDefault();
      early += key;
      return;
    }
    if (key === ' ') return;
    // Typing without a focused field goes to the companion's chat.
    const field = [...document.querySelectorAll<HTMLElement>(TALK)].find(canFocus);
    field?.focus();
  });

  let lastView = useUiStore.getState().view;
  useUiStore.subscribe(({ view }, before) => {
    if (view === before.view) return;
    lastView = before.view;
    const opensChat = view.kind === 'chat' && !document.querySelector(TALK);
    early = opensChat || view.kind === 'add-character' ? '' : null;
  });

  function restoreFocus() {
    if (document.activeElement !== document.body) return;
    const places = path.filter((element) => element.isConnected);
    const home = places.flatMap((place) => [...place.querySelectorAll<HTMLElement>(HOME)]);
    const field = home.find(canFocus);
    if (field) return field.focus({ preventScroll: true });
    // Focus something within the screen rather than the controls around it, even if it loads later.
    const controls =
      places
        .map((place) => controlsIn(place.querySelector('main') ?? place))
        .find(({ length }) => length > 0) ?? [];
    const wayBack = controls.find(({ dataset }) => dataset.way === wayTo(lastView)['data-way']);
    (wayBack ?? controls[0])?.focus({ preventScroll: true });
  }

  new MutationObserver(() => {
    // New content may take the focus itself, so check after it.
    if (path[0]?.isConnected === false) setTimeout(restoreFocus);
  }).observe(document.body, { childList: true, subtree: true });
}

/** Appends to a text field as if the user had typed there. */
function typeInto(field: Element, text: string): void {
  if (!(field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement)) return;
  field.setRangeText(text, field.value.length, field.value.length, 'end');
  field.dispatchEvent(new Event('input', { bubbles: true }));
}

const canFocus = (control: HTMLElement) =>
  control.tabIndex >= 0 && !control.matches(':disabled, [inert] *') && control.checkVisibility();

const controlsIn = (place: Element) =>
  [...place.querySelectorAll<HTMLElement>(CONTROLS)].filter(canFocus);
