/*
 * Runs the real overlay window through one life: text, a new step, a click on the button and
 * closing.
 */
import { BrowserWindow } from 'electron';
import { expect, test, vi } from 'vitest';
import '../../../platform/browser-shell/fixture';
import { createDriveOverlay } from './driveOverlay';

test('the overlay shows who controls the computer and the current step, and can stop her', async () => {
  const onStop = vi.fn();
  const overlay = createDriveOverlay({
    characterName: 'Mia & <b>Jo</b>',
    hotkeyLabel: 'Ctrl+Shift+Esc',
    near: { x: 10, y: 10, w: 400, h: 300 },
    onStop,
  });
  const [window] = BrowserWindow.getAllWindows();
  const read = (script: string) => window?.webContents.executeJavaScript(script);
  // The page loads after the call returns, so its text is polled. The tags in the name must appear
  // as plain text, not as markup.
  await expect.poll(() => read('document.body.innerText')).toContain('Mia & <b>Jo</b> is driving');
  overlay.setDetail('Step 2: <i>click</i>');
  await expect.poll(() => read('document.body.innerText')).toContain('Step 2: <i>click</i>');
  await read('document.querySelector("button").click()');
  await expect.poll(() => onStop.mock.calls.length).toBe(1);
  expect(await read('document.title')).toBe('Kez driving');

  expect(overlay.rect()).toMatchObject({ w: 440, h: 48 });
  overlay.close();
  expect(overlay.rect()).toBeUndefined();
  // A step that arrives after closing must not throw.
  overlay.setDetail('too late');
});
