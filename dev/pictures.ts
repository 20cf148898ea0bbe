import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { SAMPLES } from '../art/rooms/cozy/samples';
import { ensureChromium } from './chromium';
import { giveGraphicsCard, openChess } from './driver/chess';
import { DesktopRoom } from './driver/desktopRoom';
import { install } from './driver/install';
import { Program } from './driver/program';
import { makeScratchFolder } from './scratch';

// Takes the README's screenshots, and saves them in `art/readme`.

const FOLDER = join(import.meta.dirname, '../art/readme');
const SIZE = { width: 1280, height: 800 };

process.on('SIGINT', () => process.exit(130));
makeScratchFolder();
ensureChromium();
await mkdir(FOLDER, { recursive: true });
const folder = await install(['tests/programs/brush.ts']);

async function take(page: Page, name: string): Promise<void> {
  await page.mouse.move(0, 0);
  await page.waitForTimeout(1500);
  await sharp(await page.screenshot())
    .webp({ quality: 86 })
    .toFile(join(FOLDER, `${name}.webp`));
  console.log(`art/readme/${name}.webp`);
}

async function talk(): Promise<void> {
  const greeting = "you're back! I moved one flower while you were out";
  const kez = await Program.start(folder, {
    prepare: (_userData, cloud) => cloud.reply(greeting),
  });
  try {
    const { page, cloud } = kez;
    await page.setViewportSize(SIZE);
    await page.getByRole('button', { name: 'Open Juk' }).click();
    const feed = page.getByRole('feed', { name: 'Messages' });
    const say = async (line: string, answer: string) => {
      cloud.reply(answer);
      const field = page.getByRole('textbox', { name: 'Message Juk' });
      await field.fill(line);
      await field.press('Enter');
      await feed.getByText(answer.split('\n').at(-1) ?? '').waitFor();
    };
    await feed.getByText(greeting).waitFor();
    await say('which one?', "guess\nit's the one that looks pleased with itself");
    await say(
      'ha. the interview went well, I think',
      'the one on the fourth floor!\nso did they laugh at the lift joke',
    );
    await take(page, 'chat');
  } finally {
    await kez.end();
  }
}

async function chess(): Promise<void> {
  const kez = await Program.start(folder, { prepare: (_userData, cloud) => cloud.reply('oh hi') });
  try {
    const { page, cloud } = kez;
    await page.setViewportSize(SIZE);
    await giveGraphicsCard(page);
    const { launch, says, board } = await openChess(kez);
    await launch();
    cloud.reply('bold. I like it', { tools: [{ name: 'play', input: { move: 'e5' } }] });
    for (const key of ['Enter', 'ArrowUp', 'ArrowUp', 'Enter']) await board.press(key);
    await says('bold. I like it').waitFor();
    await page.getByRole('button', { name: 'e5', exact: true }).waitFor();
    await take(page, 'chess');
  } finally {
    await kez.end();
  }
}

async function room(): Promise<void> {
  const room = await DesktopRoom.start(folder, {
    name: 'Juk',
    room: { time: 'day', ...SAMPLES.full },
    portrait: 'src/renderer/public/img/companions/juk.png',
    face: 'juk',
  });
  try {
    room.send({ type: 'arrival', arrival: { mode: 'enter', trigger: 'move_in' } });
    const page = await room.page();
    await page.setViewportSize({ width: 1280, height: 720 });
    await page.getByRole('img', { name: 'Juk' }).waitFor();
    // Wait until she has faded in.
    while (!room.find('arrived')) await page.waitForTimeout(100);
    room.send({ type: 'line', text: 'You are back.', kind: 'idle' });
    await take(page, 'room');
  } finally {
    await room.end();
  }
}
await room();
await talk();
await chess();
process.exit();
