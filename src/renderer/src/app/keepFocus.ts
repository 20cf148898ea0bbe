import { typeIntoDraft } from '../chat/drafts';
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
  /** The companion whose chat is opening, until something in it takes the focus. */
  let opening: string | null = null;
  document.addEventListener('focusin', (event) => {
    opening = null;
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
    if (key.length !== 1 || ctrlKey || metaKey || altKey) return;
    if (!document.activeElement?.matches('body, button:not([role])')) return;
    if (opening) {
      // On a slow computer, users type before the field appears.
      event.preventDefault();
      return typeIntoDraft(opening, key);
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
    opening = view.kind === 'chat' && !document.querySelector(TALK) ? view.characterId : null;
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
