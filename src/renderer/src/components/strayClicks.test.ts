// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { ignoreStrayClicks } from './strayClicks';

test('the second click of a double click presses no button that has just appeared', () => {
  const onClick = vi.fn();
  document.body.innerHTML = '<button><b>Play</b></button><button>Delete</button>';
  document.body.addEventListener('click', (event) =>
    onClick((event.target as Element).textContent),
  );
  ignoreStrayClicks();
  const [play, other] = [...document.querySelectorAll('button')];
  const click = (element: Element | null | undefined, detail: number) =>
    element?.dispatchEvent(new MouseEvent('click', { detail, bubbles: true }));
  click(play, 1);
  click(play?.firstElementChild, 2);
  click(other, 2);
  expect(onClick.mock.calls.flat()).toEqual(['Play', 'Play']);
  click(other, 1);
  expect(onClick).toHaveBeenLastCalledWith('Delete');
});
