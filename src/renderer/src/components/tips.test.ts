// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { showTips } from './tips';

test('a tip shows once the pointer rests, follows changes of its text, and closes on Escape', async () => {
  vi.useFakeTimers();
  Object.assign(HTMLElement.prototype, { showPopover() {}, hidePopover() {} });
  const [show, hide] = [
    vi.spyOn(HTMLElement.prototype, 'showPopover'),
    vi.spyOn(HTMLElement.prototype, 'hidePopover'),
  ];
  document.body.innerHTML = '<button data-tip="Copy"><i></i></button><p></p>';
  showTips();
  const [button, icon, text] = ['button', 'i', 'p'].map((name) =>
    document.querySelector<HTMLElement>(name),
  );
  const point = (at?: Element | null) =>
    at?.dispatchEvent(new Event('pointerover', { bubbles: true }));

  point(icon);
  vi.advanceTimersByTime(200);
  point(text);
  vi.advanceTimersByTime(1000);
  expect(show).not.toHaveBeenCalled();

  point(icon);
  vi.advanceTimersByTime(300);
  const tip = document.getElementById('tip');
  expect(show).toHaveBeenCalledOnce();
  expect(tip?.textContent).toBe('Copy');

  button?.setAttribute('data-tip', 'Copied');
  await vi.waitFor(() => expect(tip?.textContent).toBe('Copied'));

  // A quick press on a disabled button doesn't wait for its reason.
  point(text);
  button?.setAttribute('aria-disabled', 'true');
  show.mockClear();
  button?.click();
  expect(show).toHaveBeenCalledOnce();
  button?.setAttribute('data-tip', 'Copy again');
  await vi.waitFor(() => expect(tip?.textContent).toBe('Copy again'));

  const behind = vi.fn();
  window.addEventListener('keydown', behind);
  const pressEscape = () => window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
  hide.mockClear();
  pressEscape();
  expect(hide).toHaveBeenCalled();
  expect(behind).not.toHaveBeenCalled();
  pressEscape();
  expect(behind).toHaveBeenCalledOnce();
});
