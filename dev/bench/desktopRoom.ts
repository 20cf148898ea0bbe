import { setTimeout as sleep } from 'node:timers/promises';
import { DesktopRoom } from '../driver/desktopRoom';
import { Program } from '../driver/program';
import type { Contender } from './compare';
import { usageInSecond } from './usage';

async function furnishedRoom(folder: string): Promise<DesktopRoom> {
  const portrait = 'src/renderer/public/img/companions/juk.png';
  const room = await DesktopRoom.start(folder, { name: 'Juk', room: { time: 'day' }, portrait });
  room.send({ type: 'arrival', arrival: { mode: 'show', trigger: 'restore' } });
  while (!room.find('arrived')) await sleep(100);
  // Wait until its pictures are ready.
  await sleep(3000);
  return room;
}

export const bareWindow = (folder: string) =>
  Program.start(folder, { variant: 'bareWindow', window: 'Bare' });

/** Measures what a covered room uses, less what an empty window uses at the same time. */
export async function coveredRoom(folder: string): Promise<Contender> {
  const [room, bare] = await Promise.all([furnishedRoom(folder), bareWindow(folder)]);
  room.send({ type: 'set-paused', paused: true });
  return {
    async measure() {
      const [covered, empty] = await Promise.all([usageInSecond(room), usageInSecond(bare)]);
      return covered.ms - empty.ms;
    },
    async end() {
      await Promise.all([room.end(), bare.end()]);
    },
  };
}

/** Measures what a visible room uses while only the companion moves. */
export async function visibleRoom(folder: string): Promise<Contender> {
  const room = await furnishedRoom(folder);
  return { measure: async () => (await usageInSecond(room)).ms, end: () => room.end() };
}

/** Measures a page on which one element moves 30 times a second. */
export async function movingElement(folder: string): Promise<Contender> {
  const bare = await bareWindow(folder);
  await bare.page.evaluate(() => {
    const [element] = document.getElementsByTagName('p');
    let frame = 0;
    setInterval(() => {
      if (element) element.style.transform = `translateY(${Math.sin(frame++ / 30) * 10}px)`;
    }, 1000 / 30);
  });
  return { measure: async () => (await usageInSecond(bare)).ms, end: () => bare.end() };
}
