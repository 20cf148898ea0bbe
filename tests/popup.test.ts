import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';
import { REACH_THIS_COMPUTER } from '../dev/electron';

const PAGE = `<!doctype html><title>Spring</title>
  <h1>Spring is here</h1>
  <a id="same" href="https://site.example/more">Read more</a>
  <a id="new" href="https://site.example/new" target="_blank">In a new window</a>
  <a id="plain" href="http://site.example/" target="_blank">Unsafe</a>`;

test('an announcement appears once, and its links are checked before they open', async () => {
  const headers = { 'content-type': 'text/html', 'x-frame-options': 'DENY' };
  const kez = await startKez({
    args: [REACH_THIS_COMPUTER],
    prepare(_userData, cloud) {
      cloud.answer(new Response(PAGE, { headers }), { when: '/popup/spring' });
      cloud.notices.popup = { id: 'spring', url: `${cloud.apiUrl}/popup/spring` };
    },
  });

  const card = () => kez.page.getByRole('dialog', { name: 'Announcement' });
  await card().waitFor();
  expect(await findBarriers(kez.page, 'announcement')).toEqual([]);
  const popup = kez.page.frameLocator('iframe');
  const opened = () => kez.log.match(/(?<=shell.openExternal ).*/g) ?? [];
  await popup.getByText('Read more').click();
  await expect.poll(opened).toEqual(['"https://site.example/more"']);
  await popup.getByText('In a new window').click();
  await expect.poll(opened).toEqual(['"https://site.example/more"', '"https://site.example/new"']);
  await popup.getByText('Unsafe').click();
  await expect.poll(() => kez.log).toContain('popup: blocked non-https link http://site.example/');
  expect(opened()).toHaveLength(2);
  expect(await popup.getByRole('heading').textContent()).toBe('Spring is here');

  await kez.page.keyboard.press('Escape');
  await card().waitFor({ state: 'detached' });
  const state = JSON.parse(readFileSync(join(kez.userData, 'notices.json'), 'utf8'));
  expect(state.popupShownIds).toEqual(['spring']);

  await kez.restart();
  await expect
    .poll(() => kez.cloud.requests.filter((r) => r.path === '/notices.json'))
    .toHaveLength(2);
  // Give the program time to read the answer and to show a popup.
  await kez.page.waitForTimeout(500);
  expect(await kez.page.evaluate(() => window.kez.getStartupPopup())).toBeNull();
});
