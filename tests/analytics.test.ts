import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { CloudRequest } from '../dev/cloud/script';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';

const env = { KEZ_ANALYTICS_DEV: '1' };
const NAME = 'Zerbinetta';
const WORD = 'marzipanquux';
const KEY = 'sk-ant-api03-quuxquuxquuxquux';
const FOLDER = '/home/zerbinetta/diary';

const profile = (userData: string) => join(userData, 'profiles/local');

async function writeSettings(userData: string, settings: object): Promise<void> {
  await mkdir(profile(userData), { recursive: true });
  await writeFile(join(profile(userData), 'config.json'), JSON.stringify(settings));
}

/** Waits until analytics are running in the latest run of the program. */
const listening = (kez: Program) =>
  expect.poll(() => kez.log.split('boot: mode=').at(-1)).toContain('analytics: ready');

test('each event is sent once, without texts, names or paths of the user', async () => {
  const kez = await startKez({
    env,
    variant: 'throwing',
    prepare: async (userData, cloud) => {
      await writeSettings(userData, { preferred_name: NAME, ai_backend_kind: 'cloud-proxy' });
      cloud.fail(400, `${WORD} by ${NAME} with Bearer ${KEY}`);
    },
  });
  const eventsNamed = (event: string) => kez.cloud.events.filter((sent) => sent.event === event);
  // From here on, the program knows the user's name, and must keep it out of every record.
  await listening(kez);
  await kez.page.evaluate((key) => window.kez.saveApiKey(key), KEY);
  await kez.page.evaluate(
    ([characterId, text]) =>
      window.kez.chatSend({ characterId, id: crypto.randomUUID(), text }).catch(() => {}),
    [DEFAULT_CHARACTER_UUIDS.juk, `my ${WORD}`] as const,
  );
  const words = `${NAME} keeps ${KEY} in ${FOLDER}, token=${WORD}`;
  await kez.startAgain(words);
  await kez.startAgain(words);
  await kez.quit();

  expect(eventsNamed('app_opened')).toHaveLength(1);
  expect(eventsNamed('chat_session_ended')[0]?.properties).toMatchObject({
    messages: 1,
    reason: 'quit',
  });
  expect(eventsNamed('surface_error')[0]?.properties).toMatchObject({ surface: 'chat' });
  expect(eventsNamed('app_crash').map(({ properties }) => properties.kind)).toEqual([
    'main_uncaught',
  ]);
  expect(eventsNamed('app_error')).toHaveLength(1);
  expect(eventsNamed('app_quit')).toHaveLength(1);

  const logs = join(kez.userData, 'logs/crash');
  const crashLog = await readFile(join(logs, 'crash.log'), 'utf8');
  expect(crashLog).toContain('main_uncaught process=main');
  for (const secret of [NAME, WORD, KEY, 'zerbinetta']) {
    expect(JSON.stringify(kez.cloud.events)).not.toContain(secret);
    expect(crashLog).not.toContain(secret);
  }

  await kez.start();
  await kez.kill();
  kez.cloud.events.length = 0;
  await kez.start();
  await listening(kez);
  await kez.quit();
  // The errors so far were intended.
  kez.log = '';
  expect(eventsNamed('app_unclean_exit')).toHaveLength(1);
  expect(eventsNamed('app_opened')[0]?.properties).toMatchObject({ prev_exit: 'unclean' });
  expect(await readdir(logs)).toEqual(['crash.log']);
});

test('no event is sent if the user has opted out, or before the choice is read', async () => {
  const kez = await startKez({
    env,
    prepare: (userData) => writeSettings(userData, { analytics_opt_out: true }),
  });
  const config = join(profile(kez.userData), 'config.json');
  await listening(kez);
  await kez.quit();
  expect(kez.cloud.events).toEqual([]);

  await rm(config);
  await rm(`${config}.bak`, { force: true });
  await mkdir(config);
  await kez.start();
  await listening(kez);
  await kez.quit();
  expect(kez.cloud.events).toEqual([]);
});

test('a service that doesn’t answer delays a quit only for the time limit', async () => {
  const kez = await startKez({ env });
  await listening(kez);
  // Count from the last request: on a busy machine, the quit needs a while before it.
  let askedAt = Number.NEGATIVE_INFINITY;
  const isLast = ({ body }: CloudRequest) => {
    const hasQuit = JSON.stringify(body).includes('app_quit');
    if (hasQuit) askedAt = performance.now();
    return hasQuit;
  };
  kez.cloud.answer('', { when: isLast, until: new Promise(() => {}) });
  await kez.quit();
  // The service's library would wait ten seconds for an answer.
  expect(performance.now() - askedAt).toBeLessThan(9000);
});
