// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { KEYS, pressByKeys } from './keys';

test('shortcuts work on every keyboard layout, but not behind a dialog', () => {
  const pressed = vi.fn();
  for (const keys of [KEYS.companion(1), KEYS.settings, KEYS.mute]) {
    const button = document.createElement('button');
    button.setAttribute('aria-keyshortcuts', keys);
    button.onclick = () => pressed(keys);
    document.body.append(button);
  }
  pressByKeys();
  const press = (key: string, code: string, shiftKey = false) => {
    pressed.mockClear();
    window.dispatchEvent(new KeyboardEvent('keydown', { key, code, ctrlKey: true, shiftKey }));
    return pressed.mock.lastCall?.[0];
  };
  // The same key on an American, a French and a Russian keyboard.
  expect([press('1', 'Digit1'), press('&', 'Digit1')]).toEqual(['Control+1', 'Control+1']);
  expect([
    press('M', 'KeyM', true),
    press('M', 'Semicolon', true),
    press('Ь', 'KeyM', true),
  ]).toEqual(Array(3).fill('Control+Shift+M'));
  expect([press(',', 'Comma'), press('б', 'Comma')]).toEqual(Array(2).fill('Control+,'));
  // A field that saves its text when it loses the focus must do so before its screen closes.
  const field = document.body.appendChild(document.createElement('input'));
  field.focus();
  press('M', 'KeyM', true);
  expect(document.activeElement).toBe(field);
  press('1', 'Digit1');
  expect(document.activeElement).not.toBe(field);
  document.body.inert = true;
  expect(press('1', 'Digit1')).toBeUndefined();
});
