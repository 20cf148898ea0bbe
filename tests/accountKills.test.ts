import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';
import { testCompanion } from '../src/main/companions/testCompanion';

const KILLS = Number(process.env.KEZ_TEST_KILLS ?? 3);
const PASSWORD = 'correct horse';
const people = ['sam@example.com', 'ana@example.com'];

/**
 * Signs in to one account after the other, and renames a companion in each, until the program is
 * killed.
 */
async function work({ page }: Program, from: number): Promise<Map<string, number>> {
  const done = new Map<string, number>();
  await page.exposeFunction('renamed', (email: string, n: number) => void done.set(email, n));
  await page.evaluate(
    ([people, password, from, template]) => {
      const { kez, renamed } = window as unknown as Window & {
        renamed(email: string, n: number): void;
      };
      const arrive = async (email: string) => {
        await kez.signInPassword({ email, password });
        for (;;) {
          const { state, scopeReady } = await kez.authSnapshot();
          if (scopeReady && state.kind === 'signed_in' && state.user.email === email) return;
          await new Promise((resolve) => setTimeout(resolve, 20));
        }
      };
      const rename = async (email: string, n: number) => {
        await arrive(email);
        await kez.tosAccept();
        const known = (await kez.listCharacters()).find(({ name }) => name.includes('@'));
        const companion = known ?? { ...template, id: crypto.randomUUID() };
        await kez.saveCharacter({ ...companion, name: `${email} ${n}` }, { skipExpansion: true });
        renamed(email, n);
      };
      const all = async () => {
        for (let n = from; ; n++) for (const email of people) await rename(email, n);
      };
      all().catch((error) => console.error(`the work ended: ${error}`));
    },
    [people, PASSWORD, from, template] as const,
  );
  return done;
}

const template = testCompanion({ shared: false });

/** Returns the names of the companions in a profile, except Juk. */
async function namesIn(profile: string): Promise<string[]> {
  const folder = join(profile, 'characters');
  const files = (await readdir(folder)).filter((file) => /^[0-9a-f-]{36}\.json$/.test(file));
  const texts = await Promise.all(files.map((file) => readFile(join(folder, file), 'utf8')));
  return texts.map((text) => JSON.parse(text).name).filter((name) => name !== 'Juk');
}

test('a kill during a switch or an upload loses no change, and mixes no accounts', async () => {
  const kez = await startKez({
    prepare: (_userData, { accounts }) => {
      for (const email of people) accounts.add(email, PASSWORD);
    },
  });
  const { accounts } = kez.cloud;
  const rows = () => accounts.state.tables.characters ?? [];
  const numberOf = (name?: unknown) => Number(String(name).split(' ')[1] ?? 0);
  let from = 1;
  for (let kill = 0; kill < KILLS; kill++) {
    const done = await work(kez, from);
    // Kill the program at a different point each time.
    const rounds = () => [...done.values()].reduce((sum, n) => sum + n - from + 1, 0);
    await expect.poll(rounds, { interval: 1, timeout: 60_000 }).toBeGreaterThan(kill % 3);
    await new Promise((resolve) => setTimeout(resolve, Math.random() * 400));
    await kez.kill();

    for (const email of people) {
      const user = accounts.find(email);
      const names = await namesIn(join(kez.userData, 'profiles', user?.id ?? '')).catch(() => []);
      expect(names.every((name) => name.startsWith(email))).toBe(true);
      expect(numberOf(names[0])).toBeGreaterThanOrEqual(done.get(email) ?? 0);
      const theirs = rows().filter(({ owner }) => owner === user?.id);
      expect(theirs.every(({ name }) => String(name).startsWith(email))).toBe(true);
      from = Math.max(from, numberOf(names[0]) + 1);
    }
    await kez.start();
  }

  // Changes that no run could upload are uploaded once their account is open again.
  for (const email of people) {
    await kez.page.evaluate((who) => window.kez.signInPassword(who), { email, password: PASSWORD });
    const user = accounts.find(email);
    await expect
      .poll(() => kez.page.evaluate(() => window.kez.authSnapshot()))
      .toMatchObject({ scope: user?.id, scopeReady: true });
    const [name] = await namesIn(join(kez.userData, 'profiles', user?.id ?? ''));
    await expect.poll(() => rows().find(({ owner }) => owner === user?.id)?.name).toBe(name);
  }
}, 1_800_000);
