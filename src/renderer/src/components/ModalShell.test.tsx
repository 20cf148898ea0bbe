// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ModalShell } from './ModalShell';

let root: Root;
const show = (page: React.ReactNode) => act(async () => root.render(page));
const pressEscape = () =>
  act(async () => window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' })));

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  document.body.innerHTML = '<button id="caller"></button><div id="page"></div>';
  root = createRoot(document.getElementById('page') as HTMLElement);
});
afterEach(() => act(async () => root.unmount()));

test('a dialog takes the focus, makes the page inert, and gives both back', async () => {
  const caller = document.getElementById('caller') as HTMLElement;
  caller.focus();
  await show(<ModalShell title="Restart?">Now</ModalShell>);
  expect(document.activeElement?.getAttribute('role')).toBe('dialog');
  expect(caller.inert).toBe(true);
  await show(null);
  expect(caller.inert).toBe(false);
  expect(document.activeElement).toBe(caller);
});

test('Escape closes only the foremost dialog', async () => {
  const [closeBase, closeStacked] = [vi.fn(), vi.fn()];
  const base = (
    <ModalShell key="base" title="Below" onClose={closeBase}>
      Below
    </ModalShell>
  );
  await show([
    <ModalShell key="stacked" title="Above" tier="stacked" onClose={closeStacked}>
      Above
    </ModalShell>,
    base,
  ]);
  await pressEscape();
  expect([closeBase, closeStacked].map((close) => close.mock.calls.length)).toEqual([0, 1]);
  await show([base]);
  await pressEscape();
  expect(closeBase).toHaveBeenCalledOnce();
});

test('only a press on the scrim itself closes', async () => {
  const onClose = vi.fn();
  await show(
    <ModalShell title="Restart?" scrimClose onClose={onClose}>
      Now
    </ModalShell>,
  );
  const panel = document.querySelector('[role="dialog"]') as HTMLElement;
  const press = (element: Element | null) =>
    act(async () => element?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true })));
  await press(panel);
  expect(onClose).not.toHaveBeenCalled();
  await press(panel.parentElement);
  expect(onClose).toHaveBeenCalledOnce();
});

test('Escape in a menu over a dialog leaves the dialog open', async () => {
  const onClose = vi.fn();
  await show(
    <ModalShell title="Voice" onClose={onClose}>
      Pick one
    </ModalShell>,
  );
  document.body.insertAdjacentHTML('beforeend', '<div data-floating><button>Auto</button></div>');
  const item = document.querySelector('[data-floating] button');
  item?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  expect(onClose).not.toHaveBeenCalled();
});
