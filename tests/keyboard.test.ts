import { expect, test } from 'vitest';
import { NAME, storedProfile } from '../dev/bench/storedProfile';
import { startKez } from '../dev/driver/kez';

test('keys alone lead into a chat, through it, and back to where it was opened', async () => {
  const { page } = await startKez({ prepare: storedProfile(2, 60) });
  const focus = () =>
    page.evaluate(() => {
      const { ariaLabel, textContent } = document.activeElement as Element;
      return ariaLabel ?? textContent;
    });
  const go = async (key: string, to: string) => {
    for (let stop = 0; stop < 20 && (await focus()) !== to; stop++) await page.keyboard.press(key);
    expect(await focus()).toBe(to);
  };

  const cards = page.getByRole('button', { name: 'Message' });
  await cards.last().waitFor();
  await go('Tab', `Message ${NAME}`);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');

  await page.getByRole('feed').waitFor();
  await expect.poll(focus).toBe(`Message ${NAME} 1`);
  await page.keyboard.press('PageUp');
  await page.getByRole('button', { name: 'Go to the latest messages' }).waitFor();
  await go('Shift+Tab', `${NAME} 1, 00:59`);
  await go('Tab', 'Reply');
  await page.keyboard.press('Enter');
  const quote = page.getByRole('button', { name: 'Cancel reply' });
  await quote.waitFor();
  await page.keyboard.press('Escape');
  await quote.waitFor({ state: 'detached' });

  await go('Shift+Tab', 'Back');
  await page.keyboard.press('Enter');
  await expect.poll(focus).toBe(`Message ${NAME} 1`);
  const isHers = (card: Element) => card === document.activeElement;
  expect(await cards.last().evaluate(isHers)).toBe(true);
});

test('Ctrl with plus, minus and 0 magnifies the window', async () => {
  const { page } = await startKez();
  const width = () => page.evaluate(() => innerWidth);
  const full = await width();
  await page.keyboard.press('Control+=');
  await expect.poll(width).toBeLessThan(full);
  await page.keyboard.press('Control+-');
  await expect.poll(width).toBe(full);
  await page.keyboard.press('Control++');
  await expect.poll(width).toBeLessThan(full);
  await page.keyboard.press('Control+0');
  await expect.poll(width).toBe(full);
});
