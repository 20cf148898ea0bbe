import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { Newcomer, robin } from './newcomer';
import { arrival, sam, signIn, withAccounts } from './people';

test('a user who quits at the mailed code signs in later, and isn’t asked again', async () => {
  const kez = await startKez({ newcomer: true });
  const newcomer = new Newcomer(kez);
  await newcomer.skipAnimations();
  await newcomer.meetGuide();
  await newcomer.answerQuestions();
  await newcomer.askForCode();
  await kez.restart();

  await newcomer.skipAnimations();
  await newcomer.hear('You still need to sign in!');
  await newcomer.press('I already have an account');
  await kez.page.getByLabel('Email').fill(robin.email);
  await kez.page.getByLabel('Password').fill(robin.password);
  const { mails } = kez.cloud.accounts;
  const before = mails.length;
  await newcomer.press('Sign in');
  // Only the latest code is valid.
  await expect.poll(() => mails.length).toBeGreaterThan(before);
  await newcomer.enterCode();
  const config = () => kez.page.evaluate(() => window.kez.getConfig());
  await expect
    .poll(config, { interval: 20 })
    .toMatchObject({ preferred_name: 'Robin', user_profile: { art_style: 'anime' } });
});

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
});
