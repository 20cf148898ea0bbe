import { setTimeout as sleep } from 'node:timers/promises';
import { DesktopRoom } from '../driver/desktopRoom';
import { Program } from '../driver/program';
import type { Contender } from './compare';

const SECONDS = 5;

/** The processor time that a program takes in a second. */
async function timeInSecond({ processorTime }: Pick<Program, 'processorTime'>): Promise<number> {
  const before = processorTime();
  await sleep(SECONDS * 1000);
  return (processorTime() - before) / SECONDS;
}

async function furnishedRoom(folder: string): Promise<DesktopRoom> {
  const portrait = 'src/renderer/public/img/companions/juk.png';
  const room = await DesktopRoom.start(folder, { name: 'Juk', room: { time: 'day' }, portrait });
  room.send({ type: 'arrival', arrival: { mode: 'show', trigger: 'restore' } });
  while (!room.find('arrived')) await sleep(100);
  // Its pictures get ready.
  await sleep(3000);
  return room;
}

const bareWindow = (folder: string) =>
  Program.start(folder, { variant: 'bareWindow', window: 'Bare' });

/** Gives what a room that nobody can see takes beyond an empty window at the same time. */
export async function coveredRoom(folder: string): Promise<Contender> {
  const [room, bare] = await Promise.all([furnishedRoom(folder), bareWindow(folder)]);
  room.send({ type: 'set-paused', paused: true });
  return {
    async measure() {
      const [covered, empty] = await Promise.all([timeInSecond(room), timeInSecond(bare)]);
      return covered - empty;
    },
    async end() {
      await Promise.all([room.end(), bare.end()]);
    },
  };
}

/** Gives what a room takes where nothing moves but her. */
export async function visibleRoom(folder: string): Promise<Contender> {
  const room = await furnishedRoom(folder);
  return { measure: () => timeInSecond(room), end: () => room.end() };
}

/** Gives the same for a page on which one element moves, 30 times a second. */
export async function movingElement(folder: string): Promise<Contender> {
  const bare = await bareWindow(folder);
  await bare.page.evaluate(() => {
    const [element] = document.getElementsByTagName('p');
    let frame = 0;
    setInterval(() => {
      if (element) element.style.transform = `translateY(${Math.sin(frame++ / 30) * 10}px)`;
    }, 1000 / 30);
  });
  return { measure: () => timeInSecond(bare), end: () => bare.end() };
}
