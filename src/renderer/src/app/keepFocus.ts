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
  document.addEventListener('focusin', (event) => {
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

  document.addEventListener('keydown', ({ key, ctrlKey, metaKey, altKey }) => {
    const isLetter = key.length === 1 && key !== ' ' && !ctrlKey && !metaKey && !altKey;
    if (!isLetter || !document.activeElement?.matches('body, button:not([role])')) return;
    // Typing without a focused field goes to the companion's chat.
    const field = [...document.querySelectorAll<HTMLElement>(TALK)].find(canFocus);
    field?.focus();
  });

  let lastView = useUiStore.getState().view;
  useUiStore.subscribe((now, before) => {
    if (now.view !== before.view) lastView = before.view;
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

const canFocus = (control: HTMLElement) =>
  control.tabIndex >= 0 && !control.matches(':disabled, [inert] *') && control.checkVisibility();

const controlsIn = (place: Element) =>
  [...place.querySelectorAll<HTMLElement>(CONTROLS)].filter(canFocus);
