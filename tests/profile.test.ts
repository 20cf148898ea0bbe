import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { app, safeStorage } from 'electron';
import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { Cloud } from '../dev/cloud/server';
import { startKez } from '../dev/driver/kez';
import { sam, signIn } from './people';

const { juk } = DEFAULT_CHARACTER_UUIDS;

/** Creates the data of a user who signed in with one of the first versions. */
async function oldInstallation(userData: string, { accounts }: Cloud): Promise<void> {
  const mira = { id: 'mira', name: 'Mira', persona: { source: 'A baker.' }, created: '2024-01-01' };
  await mkdir(join(userData, 'characters'));
  await writeFile(join(userData, 'characters', 'mira.json'), JSON.stringify(mira));
  await writeFile(join(userData, 'config.json'), JSON.stringify({ preferred_name: 'Sam' }));

  app.setPath('userData', userData);
  const session = accounts.openSession(accounts.add('sam@example.com', 'correct horse'));
  const stored = JSON.stringify({ session: JSON.stringify(session) });
  await writeFile(join(userData, 'session.bin'), await safeStorage.encryptStringAsync(stored));
}

test('an update moves the companions of the first versions to the profile of their account', async () => {
  const { page, cloud } = await startKez({ prepare: oldInstallation });

  expect(await page.evaluate(() => window.kez.configProfileState())).toEqual({
    returning: true,
    preferredName: 'Sam',
  });
  expect((await page.evaluate(() => window.kez.getConfig())).read_in).toBe(
    cloud.accounts.find('sam@example.com')?.id,
  );
  const companions = await page.evaluate(() => window.kez.listCharacters());
  expect(companions.map(({ name }) => name)).toEqual(['Mira']);
});

test('an answer that a sign-in interrupts never reaches the new profile', async () => {
  const kez = await startKez();
  const { page, cloud } = kez;
  const account = cloud.accounts.add(sam.email, sam.password);
  const history = () => page.evaluate((id) => window.kez.chatHistory(id), juk);
  cloud.reply(`one moment\n${'and then '.repeat(2000)}`, { chunkMs: 50 });
  const talk = page.evaluate((id) => {
    const line = { characterId: id, id: crypto.randomUUID(), text: 'hi' };
    const answer = window.kez.chatSend(line).catch((error: Error) => error.message);
    return Promise.all([answer, new Promise(window.kez.onScopeChanged)]);
  }, juk);
  // If the test fails before it awaits this, the closing page must not end the other tests too.
  talk.catch(() => {});
  await expect.poll(history).toHaveLength(2);
  await signIn(kez, sam);

  const change = { scope: account.id, reason: 'sign-in' };
  expect(await talk).toEqual([expect.stringContaining('CHAT_ABORTED'), change]);
  expect(await history()).toEqual([]);
  expect((await page.evaluate(() => window.kez.getConfig())).added_world_ids).toEqual([juk]);
});
