import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { getCharacter, saveCharacter } from '../../companions/characters';
import { testCompanion } from '../../companions/testCompanion';
import { freshUserData } from '../../profile/freshUserData';
import { notesIn, pathsOf, transcriptIn } from '../../profile/paths';
import { runnableScript } from '../../profile/runnableScript';
import { SCOPE_LOCAL, setActiveScope, userDataRoot } from '../../profile/scope';
import { importLocalProfileInto } from './importLocalProfile';

freshUserData();

const KILLS = Number(process.env.KEZ_TEST_KILLS ?? 12);
const LINES = 100;

/** Creates a companion's chat, notes and document in a profile. All of them name the profile. */
async function befriend(scope: string, who: string, id: string, isAtHome: boolean) {
  const { memoryDir, knowledgeDir } = pathsOf(scope);
  const all = Array.from({ length: LINES }, (_, n) => `${who} ${n}`);
  const documentId = randomUUID();
  const files = {
    [transcriptIn(memoryDir(id))]: all
      .map((text, ts) => `${JSON.stringify({ role: 'user', text, ts })}\n`)
      .join(''),
    [notesIn(memoryDir(id))]: `# Memory\n\n${all.map((text) => `- ${text}\n`).join('')}`,
    [join(knowledgeDir(id), `${documentId}.md`)]: who,
    [join(knowledgeDir(id), 'index.json')]: JSON.stringify({ entries: [{ id: documentId }] }),
  };
  for (const [path, text] of Object.entries(files)) {
    await mkdir(dirname(path), { recursive: true });
    await writeFile(path, text);
  }
  if (isAtHome) await saveCharacter(testCompanion({ id, name: who }), { scope, onlyHere: true });
  return { all, documentId };
}

test(
  'an import that is killed loses no line, no note and no document',
  async () => {
    const script = await runnableScript(join(import.meta.dirname, 'import.once.ts'));

    let broken = 0;
    for (let kill = 0; kill < KILLS; kill++) {
      const account = randomUUID();
      // Two are on the home screen, and two exist in the account too.
      const ids = [randomUUID(), randomUUID(), randomUUID(), randomUUID()];
      const expected = await Promise.all(
        ids.map(async (id, n) => {
          const theirs = await befriend(SCOPE_LOCAL, 'local', id, n < 2);
          const ours = n % 2 ? await befriend(account, 'account', id, n < 2) : undefined;
          return {
            id,
            lines: [...theirs.all, ...(ours?.all ?? [])].sort(),
            documents: [theirs.documentId, ...(ours ? [ours.documentId] : [])].sort(),
          };
        }),
      );
      const program = spawn(process.execPath, [script, userDataRoot(), account]);
      const closed = once(program, 'close');
      await Promise.race([once(program.stdout, 'data'), closed]);
      await sleep(Math.random() * 150);
      program.kill('SIGKILL');
      if ((await closed)[1]) broken++;

      setActiveScope(account);
      expect(await importLocalProfileInto(account)).toMatchObject({ failed: [] });
      const { memoryDir, knowledgeDir } = pathsOf(account);
      for (const { id, lines, documents } of expected) {
        const chat = (await readFile(transcriptIn(memoryDir(id)), 'utf8')).trim().split('\n');
        expect(chat.map((line) => JSON.parse(line).text).sort()).toEqual(lines);
        const notes = (await readFile(notesIn(memoryDir(id)), 'utf8')).matchAll(/^- (.*)$/gm);
        expect([...notes].map(([, note]) => note).sort()).toEqual(lines);
        const manifest = await readFile(join(knowledgeDir(id), 'index.json'), 'utf8');
        const known: { id: string }[] = JSON.parse(manifest).entries;
        expect(known.map((entry) => entry.id).sort()).toEqual(documents);
      }
      expect(await getCharacter(ids[0] ?? '')).toMatchObject({ name: 'local', owner: account });
      setActiveScope(SCOPE_LOCAL);
    }
    expect(broken).toBeGreaterThan(0);
  },
  30_000 + KILLS * 5000,
);
