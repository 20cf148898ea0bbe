import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';

function settle(userData: string, profile: string, settings: object): void {
  const file = join(userData, 'profiles', profile, 'config.json');
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, JSON.stringify(settings));
}

async function say(kez: Program, line: string): Promise<void> {
  await kez.page.getByRole('button', { name: 'Open Juk' }).click();
  await kez.page.getByRole('textbox', { name: 'Message Juk' }).fill(line);
  await kez.page.keyboard.press('Enter');
}

test('a user switches to their own key, sees its costs, and switches back', async () => {
  const kez = await startKez({
    prepare(userData, cloud) {
      const provider_config = { openai: { base_url: `${cloud.apiUrl}/own` } };
      const alert = { spend_alert_enabled: true, spend_alert_usd: 0.5 };
      settle(userData, 'local', { provider_config, ...alert });
      cloud.fail(401, {}, { when: '/own/models' });
      const { id } = cloud.accounts.add('sam@example.com', 'correct horse');
      // Sam also had a key of his own in this profile.
      settle(userData, id, { ai_backend_kind: 'local', ai_backend_kind_source: 'user' });
    },
  });
  const { page, cloud } = kez;
  const click = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await click('Playtime');
  await page.getByRole('tab', { name: 'My keys' }).click();
  await click('Switch to my keys');
  await page.getByRole('dialog').getByRole('button', { name: 'Switch to my keys' }).click();
  await page.getByRole('combobox', { name: 'Choose a model provider' }).selectOption('OpenAI');

  const key = page.getByRole('textbox', { name: 'API key' });
  await key.fill('sk-wrong');
  await key.press('Enter');
  await page.getByText('The provider rejected your key.').waitFor();
  cloud.answer({ data: [{ id: 'gpt-5-mini' }, { id: 'gpt-5' }] }, { when: '/own/models' });
  await click('Change key');
  await key.fill('sk-right');
  await click('Save');
  await page.getByRole('combobox', { name: 'Model', exact: true }).selectOption('gpt-5');

  const usage = { prompt_tokens: 800_000, prompt_tokens_details: { cached_tokens: 400_000 } };
  cloud.answer(
    { choices: [{ message: { content: 'on your own key' }, finish_reason: 'stop' }], usage },
    { when: '/own/chat/completions', always: true },
  );
  await click('Home');
  await say(kez, 'who pays for this?');
  await page.getByText('on your own key', { exact: true }).first().waitFor();
  const requests = cloud.requests.filter(({ path }) => path === '/own/chat/completions');
  expect(requests.at(-1)).toMatchObject({
    headers: { authorization: 'Bearer sk-right' },
    body: { model: 'gpt-5' },
  });
  await click('Your own key spend passed $0.50 this month.');
  // Her greeting also costs money. If the user wrote before it was finished, only its prompt does.
  const cost = /^\$(0\.5[56]|1\.10)$/;
  await page.getByRole('img', { name: `Spend per day: ` }).waitFor();
  await expect.poll(() => page.getByText(cost).count()).toBeGreaterThan(1);

  await page.getByRole('tab', { name: 'Kez' }).click();
  await click('Switch to Kez');
  const dialog = page.getByRole('dialog', { name: 'Sign in to Kez' });
  await dialog.getByRole('textbox', { name: 'Email' }).fill('sam@example.com');
  await dialog.getByLabel('Password').fill('correct horse');
  await page.keyboard.press('Enter');
  await dialog.waitFor({ state: 'detached' });
  await page.getByRole('checkbox', { name: 'I have read and agree to both' }).check();
  await click('Accept and continue');
  await click('Start fresh');
  // Answer only the question, because her greeting may be requested too.
  cloud.reply('back home', { when: ({ body }) => JSON.stringify(body).includes('and now?') });
  await click('Home');
  await say(kez, 'and now?');
  await page.getByText('back home', { exact: true }).waitFor();
});
