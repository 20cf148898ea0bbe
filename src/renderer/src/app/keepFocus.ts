import { useUiStore, wayTo } from '../stores/uiStore';

/** Marks the one control of a screen that all others lead back to, such as the field of a chat. */
const HOME = '[data-focus-home]';
/** Marks where one talks to a companion. */
const TALK = '[data-talk] :is(input, textarea)';
const CONTROLS = 'a[href], button, input, select, textarea, [tabindex]';
const PRESSED = 'a[href], button, label, [role="button"]';
const FIELDS = 'input, select, textarea, [contenteditable]';

/**
 * Moves the focus on when what has it goes, as a banner that is dismissed or a screen that is left.
 * Else the keyboard would begin at the window's top again, and a screen reader fall silent. What is
 * typed while no field has it goes to the companion whom this screen shows.
 */
export function keepFocus(): void {
  /** What had the focus last, and all that it stands in. */
  let path: Element[] = [];
  document.addEventListener('focusin', (event) => {
    path = event.composedPath().filter((node) => node instanceof Element);
  });

  let pressed: Element | null = null;
  document.addEventListener('mousedown', (event) => {
    const target = event.target as Element;
    // The rest of a double click on what has given way meanwhile: it is meant for nothing here.
    if (event.detail > 1 && pressed && !target.closest(FIELDS)) return event.preventDefault();
    pressed = target.closest(PRESSED);
    // Who presses beside it wants no control to have the focus.
    if (!path[0]?.contains(target)) path = [];
  });

  document.addEventListener('keydown', ({ key, ctrlKey, metaKey, altKey }) => {
    const isLetter = key.length === 1 && key !== ' ' && !ctrlKey && !metaKey && !altKey;
    if (!isLetter || !document.activeElement?.matches('body, button:not([role])')) return;
    // Whoever just begins to write means her.
    const field = [...document.querySelectorAll<HTMLElement>(TALK)].find(canFocus);
    field?.focus();
  });

  let left = useUiStore.getState().view;
  useUiStore.subscribe((now, before) => {
    if (now.view !== before.view) left = before.view;
  });

  function restoreFocus() {
    if (document.activeElement !== document.body) return;
    const places = path.filter((element) => element.isConnected);
    const home = places.flatMap((place) => [...place.querySelectorAll<HTMLElement>(HOME)]);
    const field = home.find(canFocus);
    if (field) return field.focus({ preventScroll: true });
    // A screen that is still empty gets it as soon as it has something, not what stands around it.
    const controls =
      places
        .map((place) => controlsIn(place.querySelector('main') ?? place))
        .find(({ length }) => length > 0) ?? [];
    const wayBack = controls.find(({ dataset }) => dataset.way === wayTo(left)['data-way']);
    (wayBack ?? controls[0])?.focus({ preventScroll: true });
  }

  new MutationObserver(() => {
    // Whatever takes the focus itself comes first.
    if (path[0]?.isConnected === false) setTimeout(restoreFocus);
  }).observe(document.body, { childList: true, subtree: true });
}

const canFocus = (control: HTMLElement) =>
  control.tabIndex >= 0 && !control.matches(':disabled, [inert] *') && control.checkVisibility();

const controlsIn = (place: Element) =>
  [...place.querySelectorAll<HTMLElement>(CONTROLS)].filter(canFocus);
