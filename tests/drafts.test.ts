import { randomUUID } from 'node:crypto';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeAll, expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';

const PERSONA = 'Bakes at night. '.repeat(150);

function addMira(userData: string): void {
  const folder = join(userData, 'profiles/local/characters');
  mkdirSync(folder, { recursive: true });
  const id = randomUUID();
  const persona = { source: 'Bakes.', expanded: 'You bake.' };
  const mira = { id, name: 'Mira', persona, created: '2026-12-03', shared: false };
  writeFileSync(join(folder, `${id}.json`), JSON.stringify(mira));
}

let kez: Program;
beforeAll(async () => {
  kez = await startKez({ prepare: addMira });
});

const press = (name: string) => kez.page.getByRole('button', { name, exact: true }).first().click();
const field = (name: string) => kez.page.getByRole('textbox', { name, exact: true });

async function openPersonality(name: string): Promise<void> {
  await press(name);
  await press('Profile');
  await kez.page.getByRole('tab', { name: 'Personality' }).click();
}

/** Waits until a text is on the disk. */
const isKept = (text: string) =>
  expect
    .poll(() => readFileSync(join(kez.userData, 'profiles/local/drafts.json'), 'utf8'))
    .toContain(text);

test('the description of a new companion outlives a quit while her persona is written', async () => {
  const openCreation = async () => {
    await press('Awaken a companion');
    await kez.page.getByText('Create new companion').click();
    await field('Companion name').waitFor();
  };
  await openCreation();
  await field('Companion name').fill('Tamsin');
  await kez.page.keyboard.press('Enter');
  await field('Persona source').fill(PERSONA);
  kez.cloud.hold('/free/expand', new Promise(() => {}));
  await press('Create');
  await kez.page.getByText('Summoning persona').waitFor();
  await kez.restart();
  await openCreation();
  expect(await field('Companion name').inputValue()).toBe('Tamsin');
  await kez.page.keyboard.press('Enter');
  expect(await field('Persona source').inputValue()).toBe(PERSONA);
});

test('texts about a companion outlive a quit and a crash', async () => {
  await openPersonality('Mira');
  await field('Companion name').fill('Mira Grey');
  await field('Persona source').fill(PERSONA);
  await kez.restart();
  // Quitting saves the name, like leaving her page.
  await openPersonality('Mira Grey');
  expect(await field('Persona source').inputValue()).toBe(PERSONA);

  await press('Manage');
  await press('Add text context');
  await field('Content').fill('My sister has a cat.');
  await isKept('has a cat');
  await kez.kill();
  await kez.start();
  await openPersonality('Mira Grey');
  await press('Manage');
  await press('Add text context');
  expect(await field('Content').inputValue()).toBe('My sister has a cat.');
});

test('closing the window saves a new name, though a Mac keeps the program running', async () => {
  kez = await startKez({ variant: 'mac', prepare: addMira });
  await openPersonality('Mira');
  await field('Companion name').fill('Mira Grey');
  const { page } = kez;
  // The page may close before it can answer.
  await page.evaluate(() => void window.kez.windowClose()).catch(() => {});
  await expect.poll(() => page.isClosed()).toBe(true);
  await kez.startAgain();
  const next = await kez.window();
  await next.getByRole('button', { name: 'Mira Grey' }).first().waitFor();
});
