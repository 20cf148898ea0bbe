import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { Newcomer } from './newcomer';
import { arrival, sam, signIn, withAccounts } from './people';

test('a killed first run restarts or continues, and creates no companion twice', async () => {
  const kez = await startKez({ newcomer: true, prepare: withAccounts });
  const newcomer = new Newcomer(kez);
  await newcomer.skipAnimations();
  await newcomer.hear("Hey. I'm Juk!");
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  await kez.page.evaluate(() => window.kez.tosAccept());
  await kez.kill();

  await kez.start();
  await newcomer.skipAnimations();
  await newcomer.meetGuide();
  await newcomer.answerQuestions();
  const name = () => kez.page.evaluate(async () => (await window.kez.getConfig()).preferred_name);
  await expect.poll(name, { interval: 20 }).toBe('Robin');
  await kez.kill();

  await kez.start();
  await kez.page.getByRole('region', { name: 'Tutorial' }).waitFor();
  const found = await kez.page.evaluate(() => window.kez.listCharacters());
  expect(found.filter(({ kind }) => kind === 'unique').length).toBeLessThan(2);
}, 120_000);
