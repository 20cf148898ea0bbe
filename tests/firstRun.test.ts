import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { Newcomer } from './newcomer';

test.each(['mouse', 'keyboard'])(
  'a new user with a %s meets the guide, signs up, and gets a first answer',
  async (device) => {
    const kez = await startKez({ newcomer: true });
    const { page } = kez;
    const newcomer = new Newcomer(kez, device === 'keyboard');
    if (device === 'keyboard') await newcomer.skipAnimations();
    await newcomer.meetGuide();
    // Without a graphics card, animations take most of the time.
    await newcomer.skipAnimations();
    await newcomer.answerQuestions();
    await newcomer.signUp();
    await newcomer.press("Let's go");
    await newcomer.press('Say hello');
    // The guide is still shown, but doesn't block the screen.
    const guide = page.getByRole('region', { name: 'Tutorial' });
    await guide.getByText("Here's where you can text and call them.").first().waitFor();
    const offer = page.getByRole('button', { name: 'Call me' });
    await offer.waitFor();
    await page.keyboard.type('hi, who are you?');
    kez.cloud.reply('somebody who was hoping you would ask');
    await page.keyboard.press('Enter');
    await page.getByRole('feed').getByText('hoping you would ask').waitFor();
    await offer.waitFor({ state: 'detached' });
    await guide.waitFor({ state: 'detached' });
    expect(newcomer.steps).toBeLessThan(35);

    // On the home screen, she offers to show the rest, until the user stops her.
    await newcomer.press('Home');
    await newcomer.press('Sure');
    await page.getByRole('dialog', { name: 'Tutorial' }).waitFor();
    await newcomer.press('> Skip tutorial');
    await page.getByRole('dialog', { name: 'Tutorial' }).waitFor({ state: 'detached' });
    await newcomer.press('Say hello to Juk');
    await kez.restart();
    await kez.page.getByRole('button', { name: 'Open Juk' }).waitFor();
  },
);
