import { install } from './driver/install';
import { Program } from './driver/program';
import { setTimeout as sleep } from 'node:timers/promises';
import { rm, mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
async function main() {
  const folder = await install();
  const ids = ['0f8fad5b-d9cb-469f-a165-70867728950e', '7c9e6679-7425-40de-944b-e07fc1f90ae7', '11111111-2222-4333-8444-555555555555'];
  const names = ['Mira', 'Александра-Виктория', 'Oru'];
  const kez = await Program.start(folder, { prepare: async (u) => {
    const d = join(u, 'profiles/local/characters'); await mkdir(d, { recursive: true });
    for (const [i, id] of ids.entries()) await writeFile(join(d, id + '.json'), JSON.stringify({ id, name: names[i], persona: { source: 'x', expanded: 'x' }, created: '2026-12-0' + (i+1) + 'T00:00:00.000Z' }));
    await writeFile(join(d, 'index.json'), JSON.stringify({ version: 1, order: ids }));
  }});
  const { page } = kez;
  await sleep(1200);
  for (const theme of ['midnight', 'ice', 'acorn', 'mint']) {
    await page.evaluate((theme) => { document.documentElement.dataset.theme = theme; }, theme);
    await sleep(300);
    await page.screenshot({ path: `/tmp/shots/h-${theme}.png` });
  }
  console.log(await page.evaluate(() => document.documentElement.outerHTML.slice(0, 300)));
  await page.getByRole('button', { name: /hello|message/i }).first().click();
  await sleep(2500);
  kez.cloud.reply('burned it how. soup is water\nok now I need the whole story');
  await page.getByRole('textbox').first().fill('I burned the soup.');
  await page.keyboard.press('Enter');
  await sleep(5500);
  await page.getByRole('textbox').first().fill('I went to look something up for a minute. It was forty minutes.');
  await page.keyboard.press('Enter');
  await sleep(300);
  for (const theme of ['midnight', 'ice', 'acorn', 'mint']) {
    await page.evaluate((theme) => { document.documentElement.dataset.theme = theme; }, theme);
    await sleep(250);
    await page.screenshot({ path: `/tmp/shots/c-${theme}.png` });
  }
  await kez.end();
  await rm(folder, { recursive: true });
}
main().catch((e) => { console.error(e); process.exit(1); });
