import { randomUUID } from 'node:crypto';
import { mkdir, readdir, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';

const KILLS = Number(process.env.KEZ_TEST_KILLS ?? 4);
const SECRET = 'the key lies under the blue stone';
const JUK = DEFAULT_CHARACTER_UUIDS.juk;

vi.setConfig({ testTimeout: KILLS * 60_000 });

/** What the program has confirmed to the page. */
interface Progress {
  lines: string[];
  setting: number;
  deleted: string[];
}

/** Adds a companion with a chat and all other data that the device stores about her. */
async function putCompanion(profile: string): Promise<string> {
  const id = randomUUID();
  const persona = { source: SECRET, expanded: SECRET };
  const row = { id: 'row', role: 'user', text: SECRET, ts: 1 };
  const files = {
    [`characters/${id}.json`]: { id, name: 'Mira', persona, created: '', owner: randomUUID() },
    [`characters/${id}.json.7.0123abcd.tmp`]: persona,
    [`memory/${id}/chat.jsonl`]: row,
    [`knowledge/${id}/notes.md`]: row,
    [`portraits/${id}.png`]: row,
  };
  for (const [name, content] of Object.entries(files)) {
    await mkdir(dirname(join(profile, name)), { recursive: true });
    await writeFile(join(profile, name), `${JSON.stringify(content)}\n`);
  }
  return id;
}

const putCompanions = (profile: string) => Promise.all([1, 2, 3].map(() => putCompanion(profile)));

/** Returns the files that still contain a companion's data. */
async function traces(profile: string, id: string): Promise<string[]> {
  const entries = await readdir(profile, { recursive: true, withFileTypes: true });
  return entries
    .map(({ parentPath, name }) => join(parentPath, name))
    .filter((it) => it.includes(id));
}

/** Chats, changes settings and deletes companions at the same time, until the program is killed. */
async function work({ page }: Program, companions: string[], from: number): Promise<Progress> {
  const done: Progress = { lines: [], setting: from, deleted: [] };
  await page.exposeFunction('done', (what: keyof Progress, value: string & number) => {
    if (what === 'setting') done.setting = value;
    else done[what].push(value);
  });
  await page.evaluate(
    ([juk, companions, from]) => {
      const { kez, done } = window as unknown as Window & {
        done(what: string, value: unknown): void;
      };
      const forget = () => {};
      const say = (characterId: string) =>
        kez.chatSend({ characterId, id: crypto.randomUUID(), text: 'and then?' }).catch(forget);
      kez.onChatMessage(({ characterId, message }) => {
        if (characterId === juk) done('lines', message.id);
      });
      const talk = async () => {
        for (;;) await say(juk);
      };
      const tune = async () => {
        for (let n = from + 1; ; n++) {
          await kez.saveConfig({ ...(await kez.getConfig()), preferred_name: `${n}` });
          done('setting', n);
        }
      };
      const remove = async () => {
        for (const id of companions) {
          void say(id);
          await kez.deleteCharacter(id);
          done('deleted', id);
        }
      };
      for (const job of [talk, tune, remove]) job().catch(forget);
    },
    [JUK, companions, from] as const,
  );
  return done;
}

test('a kill at any moment loses nothing that was stored, and leaves nothing that was deleted', async () => {
  let companions: string[] = [];
  const kez = await startKez({
    async prepare(userData, cloud) {
      cloud.reply('and then\nthe bread was gone', { always: true });
      companions = await putCompanions(join(userData, 'profiles/local'));
    },
  });
  const profile = join(kez.userData, 'profiles/local');
  let setting = 0;
  for (let kill = 0; kill < KILLS; kill++) {
    const done = await work(kez, companions, setting);
    // Kill the program at a different point each time.
    const steps = () => done.lines.length + done.setting - setting + done.deleted.length;
    await expect.poll(steps, { interval: 1, timeout: 60_000 }).toBeGreaterThan((kill * 7) % 20);
    await kez.kill();
    // The program reads new companions only at its start.
    const nextCompanions = await putCompanions(profile);
    await kez.start();

    const { page } = kez;
    const history = await page.evaluate((id) => window.kez.chatHistory(id), JUK);
    const ids = history.map(({ id }) => id);
    expect(ids, 'lines').toEqual(expect.arrayContaining(done.lines));
    expect(new Set(ids).size, 'no line twice').toBe(ids.length);
    const config = await page.evaluate(() => window.kez.getConfig());
    setting = Number(config.preferred_name);
    expect(setting, 'settings').toBeGreaterThanOrEqual(done.setting);

    // If the kill interrupted a deletion, the user can repeat it.
    const listed = (await page.evaluate(() => window.kez.listCharacters())).map(({ id }) => id);
    for (const id of companions) {
      if (listed.includes(id)) await page.evaluate((id) => window.kez.deleteCharacter(id), id);
      expect(done.deleted.includes(id) && listed.includes(id), 'deleted, and back').toBe(false);
      await expect.poll(() => traces(profile, id), { message: 'deleted' }).toEqual([]);
    }
    companions = nextCompanions;
  }
});
