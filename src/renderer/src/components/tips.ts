import { writtenKeys } from './keys';
import styles from './tips.module.css';

/** Long enough that a pointer passing by opens no tip. */
const DELAY_MS = 300;
const TEXT = { attributeFilter: ['data-tip'] };
/** Buttons whose tip says why they do nothing. A press shows it at once. */
const DISABLED = '[aria-disabled="true"][data-tip]:not([aria-busy])';

/**
 * Shows the text of an element's `data-tip` while it is hovered or has the keyboard's focus. A tip
 * that repeats the element's text only shows if that text is cut off. `data-tip-at` sets the place:
 * below the middle by default, below the "start" or "end", or "beside" it. Screen readers get the
 * same text from a name or an `aria-description`.
 */
export function showTips(): void {
  const tip = document.createElement('div');
  tip.id = 'tip';
  tip.className = styles.tip ?? '';
  tip.ariaHidden = 'true';
  tip.popover = 'manual';
  tip.dataset.aboveDialogs = '';
  document.body.append(tip);

  let owner: HTMLElement | undefined;
  let timer: ReturnType<typeof setTimeout>;
  let isOpen = false;

  const close = () => {
    clearTimeout(timer);
    tip.hidePopover();
    isOpen = false;
  };
  const open = () => {
    close();
    if (!owner?.dataset.tip || !owner.isConnected) return;
    const isCut = owner.scrollWidth > owner.clientWidth;
    if (owner.dataset.tip === owner.textContent && !isCut) return;
    const { tip: text, tipAt } = owner.dataset;
    tip.textContent = text;
    if (owner.ariaKeyShortcuts) {
      const keys = document.createElement('kbd');
      keys.textContent = writtenKeys(owner.ariaKeyShortcuts);
      tip.append(keys);
    }
    tip.dataset.at = tipAt ?? 'middle';
    tip.showPopover({ source: owner });
    isOpen = true;
    owner.dispatchEvent(new Event('tipopen'));
  };

  // A click may change the tip's text, as from "Copy" to "Copied".
  const textObserver = new MutationObserver(open);

  const moveTo = (target: EventTarget | null, delay: number) => {
    const next = target instanceof Element ? target.closest<HTMLElement>('[data-tip]') : null;
    if (next === (owner ?? null)) return;
    const wasOpen = isOpen;
    close();
    textObserver.disconnect();
    owner = next ?? undefined;
    if (!owner) return;
    textObserver.observe(owner, TEXT);
    const atOnce = wasOpen || owner.dataset.tipAt === 'beside';
    timer = setTimeout(open, atOnce ? 0 : delay);
  };

  document.addEventListener('pointerover', ({ target }) => moveTo(target, DELAY_MS));
  document.documentElement.addEventListener('pointerleave', () => moveTo(null, 0));
  document.addEventListener('focusin', ({ target }) => {
    if ((target as Element).matches(':focus-visible')) moveTo(target, 0);
  });
  document.addEventListener('focusout', () => moveTo(null, 0));
  document.addEventListener('click', ({ target }) => {
    close();
    const button = (target as Element).closest<HTMLElement>(DISABLED);
    if (!button) return;
    owner = button;
    textObserver.observe(button, TEXT);
    open();
  });
  document.addEventListener('scroll', close, { capture: true, passive: true });
  window.addEventListener(
    'keydown',
    (event) => {
      if (event.key !== 'Escape' || !isOpen) return;
      event.stopImmediatePropagation();
      close();
    },
    true,
  );
}
