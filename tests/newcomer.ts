import type { Locator } from 'playwright-core';
import { expect } from 'vitest';
import type { Program } from '../dev/driver/program';

export const robin = { email: 'robin@example.com', password: 'correct horse' };

/** A new user. Counts every step that they need. */
export class Newcomer {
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
    await this.askForCode();
    await this.enterCode();
    this.steps += 7;
  }

  /** Fills in the form for a new account, up to the mailed code. */
  async askForCode(): Promise<void> {
    const { page } = this.kez;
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
  }

  async enterCode(): Promise<void> {
    const { page, cloud } = this.kez;
    await page.getByRole('textbox', { name: 'Verification code 1' }).waitFor();
    await page.keyboard.type(cloud.accounts.mails.at(-1)?.code ?? '');
  }
}
