import { mkdir, writeFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { servePortrait } from './portraitScheme';

freshUserData();

test('serves the pictures of the portraits folder and nothing else', async () => {
  await mkdir(paths.portraitPath('folder'), { recursive: true });
  await writeFile(paths.portraitPath('_bg'), 'picture');
  await writeFile(paths.configPath(), '{}');
  const answers = [
    ['_bg.png?v=3', 200, 'picture'],
    ['a/_bg.PNG', 200, 'picture'],
    ['..%2F..%2Fconfig.json', 400, 'bad request'],
    ['%E0%A4%A.png', 400, 'bad request'],
    ['folder.png', 404, 'not found'],
    ['missing.png', 404, 'not found'],
  ] as const;
  for (const [file, status, body] of answers) {
    const response = await servePortrait(`kez-portrait://local/${file}`);
    expect([file, response.status, await response.text()]).toEqual([file, status, body]);
    expect(response.headers.get('Access-Control-Allow-Origin')).toBe('*');
  }
});

test('waits for a picture that is still being written', async () => {
  await mkdir(paths.portraitsDir(), { recursive: true });
  const answer = servePortrait('kez-portrait://local/new.png');
  await writeFile(paths.portraitPath('new'), 'picture');
  expect((await answer).status).toBe(200);
});
