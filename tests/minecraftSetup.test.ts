import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

const OTHER_PORT = 'http://127.0.0.1:9';

test('the setup prepares Minecraft, and the next start updates the address of the skins', async ({
  skip,
}) => {
  skip(process.platform === 'darwin', 'it would open the developer’s own launcher');
  const kez = await startKez({
    async prepare(userData) {
      const minecraft = join(userData, '../../.minecraft');
      await mkdir(join(minecraft, 'saves'), { recursive: true });
      await writeFile(join(minecraft, 'launcher_profiles.json'), '{"profiles":{}}');
    },
  });
  // Wait for the skin server: when it starts, it changes the mods' settings, which would disturb
  // the setup.
  await expect.poll(() => kez.log).toContain('skin server listening');
  const results = await kez.page.evaluate(async (skinServerBaseUrl) => {
    const stages: string[] = [];
    window.kez.onWizardProgress(({ stage }) => stages.push(stage));
    const { installs } = await window.kez.detectMcInstalls();
    const installIds = installs.map(({ id }) => id);
    const run = { sessionId: 'one', installIds, skinServerBaseUrl };
    const { results } = await window.kez.runWizardInstall(run);
    return { results, last: stages.at(-1), start: await window.kez.startMinecraft() };
  }, OTHER_PORT);
  expect(results).toMatchObject({
    results: [{ ok: true }],
    last: 'done',
    start: { reason: 'no_launcher', profileName: expect.stringMatching(/^Kez /) },
  });

  const read = (name: string) => readFile(join(kez.userData, '../../.minecraft', name), 'utf8');
  expect(await read('launcher_profiles.json')).toContain('"icon": "data:image/png;base64,');
  const version = results.results[0]?.installedMcVersion;
  const settings = () => read(`kez/${version}/CustomSkinLoader/CustomSkinLoader.json`);
  expect(await settings()).toContain(OTHER_PORT);
  await kez.restart();
  await expect.poll(settings).not.toContain(OTHER_PORT);
});
