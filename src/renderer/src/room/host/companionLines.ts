import { create } from 'zustand';
import type { Emotion } from '#shared/faces/emotions';
import type { HostLine } from '#shared/ipc/roomHost';
import { clamp } from '#shared/numbers';
import { Lifetime } from '../../link/lifetime';
import { useHost } from './hostStore';
import { roomHost } from './roomHost';

interface CompanionLine {
  /** What her bubble says. */
  line: HostLine | null;
  speaking: boolean;
  emotion: Emotion | null;
  face: string | null;
  /** Goes up with each new look, also if it is the same again. */
  lookSeq: number;
}

/** What she says on the desktop, and how she looks at it. */
export const useCompanionLine = create<CompanionLine>()(() => ({
  line: null,
  speaking: false,
  emotion: null,
  face: null,
  lookSeq: 0,
}));
const { getState: get, setState: set } = useCompanionLine;

/** How long she speaks, her bubble stands, and she keeps the face that she made. */
export function lineTimes(length: number) {
  const speak = clamp(55 * length, 1200, 5000);
  const bubble = clamp(2500 + 60 * length, 3500, 9000);
  return { speak, bubble, face: Math.max(bubble, Math.round(1.5 * speak)) };
}

/** How long what she said last goes on. */
let said = new Lifetime();

function look(change: Pick<CompanionLine, 'emotion' | 'face'>): void {
  const { emotion, face, lookSeq } = get();
  if (change.emotion === emotion && change.face === face) return;
  set({ ...change, lookSeq: lookSeq + 1 });
}

const relax = () => look({ emotion: null, face: get().face && 'neutral' });

function say(line: HostLine): void {
  said.end();
  said = new Lifetime();
  set({ line, speaking: true });
  const { emotion, face } = line;
  if (emotion || face) {
    set({ emotion, face: face ?? get().face, lookSeq: get().lookSeq + 1 });
  }
  const times = lineTimes(line.text.length);
  said.after(times.speak, () => {
    set({ speaking: false });
    look({ emotion: null, face: get().face });
  });
  said.after(times.bubble, () => set({ line: null }));
  said.after(times.face, relax);
}

function fallSilent(): void {
  said.end();
  set({ line: null, speaking: false });
  relax();
}

export function followCompanionLines(): void {
  roomHost.onLine(say);
  // Nobody reads a bubble behind a window.
  useHost.subscribe(({ fps }, before) => {
    if (fps === 0 && before.fps > 0) fallSilent();
  });
}
