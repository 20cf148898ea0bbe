import type { Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';
import { arrival, sam, signIn, withAccounts } from './people';

const robin = { email: 'robin@example.com', password: 'correct horse' };

/** A new user. Counts every step that they need. */
class Newcomer {
  steps = 0;
  constructor(
    readonly kez: Program,
    /** Uses only the keyboard, and finds everything with Tab. */
    private readonly hasNoMouse = false,
  ) {}

  /** Turns off animations. */
  skipAnimations = () => this.kez.page.emulateMedia({ reducedMotion: 'reduce' });

  async press(name: string): Promise<void> {
    await this.use(this.kez.page.getByRole('button', { name, exact: true }), 'Enter');
    this.steps++;
  }

  /** Clicks a control, or goes to it with Tab and presses `key`. */
  private async use(control: Locator, key?: string): Promise<void> {
    if (!this.hasNoMouse) return control.click();
    const { keyboard } = this.kez.page;
    await control.waitFor();
    const isFocused = () => control.evaluate((element) => element === document.activeElement);
    for (let stop = 0; stop < 40 && !(await isFocused()); stop++) await keyboard.press('Tab');
    expect(await isFocused(), `${control} can be reached with Tab`).toBe(true);
    if (key) await keyboard.press(key);
  }

  /** Waits for a line of the guide, and continues. */
  async hear(line: string): Promise<void> {
    const { page } = this.kez;
    const heading = page.getByRole('heading', { name: line });
    await heading.waitFor();
    // Many people press Tab first, to see what there is.
    if (this.hasNoMouse) return this.press('Click or ↵ to continue');
    await page.keyboard.press('Enter');
    // The first key press only completes a line that is still being typed.
    if (await heading.isVisible()) await page.keyboard.press('Enter');
    this.steps++;
  }

  async meetGuide(): Promise<void> {
    await this.hear("Hey. I'm Juk!");
    await this.hear('I run this place.');
    await this.press("Yes, I'm new");
    await this.use(this.kez.page.getByRole('textbox', { name: 'Your name' }));
    await this.kez.page.keyboard.type('Robin');
    await this.kez.page.keyboard.press('Enter');
    this.steps++;
    await this.hear('I see I see... Robin!');
    await this.press('A friend');
  }

  async answerQuestions(): Promise<void> {
    await this.press('Sounds fun');
    await this.hear('five quick answers');
    await this.press('Surprise me');
    await this.press('Done');
    await this.press('Adult');
    await this.press('Anime');
    await this.press('Feminine');
    await this.hear("we're done!");
    await this.hear('..');
    await this.hear('I SKIPPED THE THIRD QUESTION!');
  }

  async signUp(): Promise<void> {
    const { page, cloud } = this.kez;
    await this.use(page.getByLabel('Email'));
    await page.keyboard.type(robin.email);
    await this.use(page.getByLabel('Password'));
    await page.keyboard.type(robin.password);
    for (const [part, value] of Object.entries({ month: 'Feb', day: '3', year: '1990' })) {
      await page.getByRole('combobox', { name: `Birth ${part}` }).focus();
      await page.keyboard.type(value);
    }
    await this.use(page.getByRole('checkbox'), 'Space');
    await this.press('Create account');
    await page.getByRole('textbox', { name: 'Verification code 1' }).waitFor();
    await page.keyboard.type(cloud.accounts.mails.at(-1)?.code ?? '');
    this.steps += 7;
  }
}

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
  150_000,
);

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

test('"Meet my companion" leads to a first hello with seven clicks', async () => {
  const kez = await startKez({ prepare: withAccounts });
  const { page } = kez;
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  await page.evaluate(() => window.kez.tosAccept());
  await page.reload();
  const newcomer = new Newcomer(kez);
  await page.getByRole('button', { name: 'Awaken a companion' }).first().click();

  await page.getByRole('button', { name: 'Meet my companion' }).click();
  await newcomer.press("I'm ready");
  await newcomer.press('Adult');
  await newcomer.press('Surprise me');
  await newcomer.press('Done');
  await newcomer.press('Anime');
  await newcomer.press('Nonbinary');
  await newcomer.press('Say hello');
  await page.getByRole('feed').getByRole('article').first().waitFor();
}, 120_000);
