import { createHash } from 'node:crypto';
import { expect, onTestFinished, test } from 'vitest';
import { moveModel } from '../dev/cloud/moveModel';
import { startCloud } from '../dev/cloud/server';
import { findBarriers } from '../dev/driver/barriers';
import { giveGraphicsCard, openChess } from '../dev/driver/chess';
import { startKez } from '../dev/driver/kez';
import type { ProgramOptions } from '../dev/driver/program';

/** Starts Kez, and opens a new game. */
async function startChess(options?: ProgramOptions) {
  const kez = await startKez({
    ...options,
    prepare: (_userData, cloud) => cloud.reply('oh hi'),
  });
  return { ...(await openChess(kez)), kez, page: kez.page, cloud: kez.cloud };
}

test('a chess game survives a reload, and can be replayed and followed by another', async () => {
  const { page, cloud, press, says, board, isDrawn, launch } = await startChess();
  await launch();
  cloud.reply('oh you will regret that', {
    tools: [{ name: 'play', input: { move: 'e5' } }],
    // Juk may also remind the user to begin, so answer only requests about the board.
    when: ({ body }) => JSON.stringify(body).includes('On the board now'),
  });
  for (const key of ['Enter', 'ArrowUp', 'ArrowUp', 'Enter']) await board.press(key);
  await says('oh you will regret that').waitFor();
  await page.getByRole('button', { name: 'e5', exact: true }).waitFor();

  await page.reload();
  await press('Open Juk');
  await isDrawn();
  await press('Resign');
  await press('Yes');
  await page.getByRole('heading', { name: 'Juk won' }).waitFor();
  await press('Watch replay');
  const replay = page.getByRole('region', { name: 'Chess replay with Juk' });
  await replay.getByText('You resigned.').waitFor();
  await page.keyboard.press('ArrowLeft');
  await expect.poll(() => replay.locator('[aria-current]').textContent()).toBe('e4');

  await press('Close');
  await press('Rematch');
  await page.getByRole('radio', { name: 'White' }).press('Space');
  await press('Start');
  await page.getByText('Your move').waitFor();
});

test('a companion uses the model of how people play', async () => {
  const cloud = await startCloud();
  onTestFinished(() => cloud.close());
  const file = moveModel();
  cloud.answer(new Response(file as Uint8Array<ArrayBuffer>), { when: '/moves.onnx' });
  const { launch, kez } = await startChess({
    cloud,
    env: {
      KEZ_CHESS_MODEL_URL: `${cloud.apiUrl}/moves.onnx`,
      KEZ_CHESS_MODEL_BYTES: `${file.length}`,
      KEZ_CHESS_MODEL_SHA256: createHash('sha256').update(file).digest('hex'),
    },
  });
  await launch();
  await expect.poll(() => kez.log).toContain('plays with the move model');
});

// The processor draws instead of a graphics card, which takes many seconds on a busy machine.
test('with a graphics card the board is in 3D, also after a lost context', {
  timeout: 240_000,
}, async () => {
  const { page, board, isDrawn, launch } = await startChess();
  await giveGraphicsCard(page);
  await launch();
  await board.evaluate((place) => {
    const context = place.querySelector('canvas')?.getContext('webgl2');
    context?.getExtension('WEBGL_lose_context')?.loseContext();
  });
  await isDrawn();
  // The pawn in front of the white king is right of the middle, low on the board.
  const { x, y, width, height } = (await board.boundingBox()) ?? expect.fail('no board');
  const square = (column: number, row: number) =>
    [x + width / 2 + column * 0.09 * height, y + row * height] as const;
  await page.mouse.move(...square(0.55, 0.62));
  await page.mouse.down();
  await page.mouse.move(...square(0.53, 0.54));
  await page.mouse.move(...square(0.52, 0.46));
  await page.mouse.up();
  await page.getByRole('button', { name: 'e4', exact: true }).waitFor();
  expect(await board.locator('canvas').count()).toBe(1);
});

test('everybody can use the board', async () => {
  const { page, board, launch } = await startChess();
  expect(await findBarriers(page, 'chess launch')).toEqual([]);
  await launch();
  // The keyboard shows the controls of the board.
  await board.press('ArrowUp');
  expect(await findBarriers(page, 'chess')).toEqual([]);
});
