import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';

const robin = { email: 'robin@example.com', password: 'correct horse' };

/** Somebody who has never seen the program, counted by what they press. */
class Newcomer {
  steps = 0;
  constructor(readonly kez: Program) {}

  async press(name: string): Promise<void> {
    await this.kez.page.getByRole('button', { name, exact: true }).click();
    this.steps++;
  }

  /** Hears a line out, and goes on. */
  async hear(line: string): Promise<void> {
    const { page } = this.kez;
    await page.getByRole('heading', { name: line }).waitFor();
    await page.keyboard.press('Enter');
    await page.keyboard.press('Enter');
    this.steps++;
  }

  async meetGuide(): Promise<void> {
    await this.hear("Hey. I'm Juk!");
    await this.hear('I run this place.');
    await this.press("Yes, I'm new");
    await this.kez.page.getByRole('textbox', { name: 'Your name' }).fill('Robin');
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
    await page.getByLabel('Email').fill(robin.email);
    await page.getByLabel('Password').fill(robin.password);
    for (const [part, value] of Object.entries({ month: '2', day: '3', year: '1990' })) {
      await page.getByRole('combobox', { name: `Birth ${part}` }).selectOption(value);
    }
    await page.getByRole('checkbox').check();
    await this.press('Create account');
    const cell = page.getByRole('textbox', { name: 'Verification code 1' });
    await cell.waitFor();
    await cell.fill(cloud.accounts.mails.at(-1)?.code ?? '');
    this.steps += 7;
  }
}

const TWO_MINUTES = 120_000;

test('somebody new meets the guide, signs up, and gets a first answer within two minutes', async () => {
  const kez = await startKez({ newcomer: true });
  const { page } = kez;
  const newcomer = new Newcomer(kez);
  const began = performance.now();
  await newcomer.meetGuide();
  await newcomer.answerQuestions();
  await newcomer.signUp();
  await newcomer.press("Let's go");
  await expect
    .poll(async () => {
      await page.keyboard.press('Enter');
      return page.getByText("Let's say hi to them!").count();
    })
    .toBeGreaterThan(0);
  await newcomer.press('Say hello');
  await newcomer.press('> Skip tutorial');
  await page.getByRole('article').first().waitFor();
  await page.getByRole('textbox', { name: /^Message / }).fill('hi, who are you?');
  kez.cloud.reply('somebody who was hoping you would ask');
  await page.keyboard.press('Enter');
  await page.getByRole('article').getByText('hoping you would ask').waitFor();
  expect(newcomer.steps).toBeLessThan(35);
  expect(performance.now() - began).toBeLessThan(TWO_MINUTES);

  await kez.restart();
  await kez.page.getByRole('button', { name: 'Open Juk' }).waitFor();
}, 150_000);
