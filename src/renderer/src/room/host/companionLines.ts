import { create } from 'zustand';
import type { Emotion } from '#shared/faces/emotions';
import type { HostLine } from '#shared/ipc/roomHost';
import { clamp } from '#shared/numbers';
import { chatFailureLine } from '../../errors/failureLine';
import { Lifetime } from '../../link/lifetime';
import { useHost } from './hostStore';
import { roomHost } from './roomHost';

interface CompanionLine {
  /** The line in the speech bubble. */
  line: HostLine | null;
  speaking: boolean;
  emotion: Emotion | null;
  face: string | null;
  /** Increases with each new expression, even if it is the same again. */
  lookSeq: number;
}

/** The companion's line and expression on the desktop. */
export const useCompanionLine = create<CompanionLine>()(() => ({
  line: null,
  speaking: false,
  emotion: null,
  face: null,
  lookSeq: 0,
}));
const { getState: get, setState: set } = useCompanionLine;

/** Returns how long the companion speaks, shows the bubble, and keeps her expression. */
export function lineTimes(length: number) {
  const speak = clamp(55 * length, 1200, 5000);
  const bubble = clamp(2500 + 60 * length, 3500, 9000);
  return { speak, bubble, face: Math.max(bubble, Math.round(1.5 * speak)) };
}

/** Ends when the current line is over. */
let lineLifetime = new Lifetime();

function setExpression(change: Pick<CompanionLine, 'emotion' | 'face'>): void {
  const { emotion, face, lookSeq } = get();
  if (change.emotion === emotion && change.face === face) return;
  set({ ...change, lookSeq: lookSeq + 1 });
}

const relax = () => setExpression({ emotion: null, face: get().face && 'neutral' });

function showLine(received: HostLine): void {
  const { kind, text } = received;
  const line =
    kind === 'failure' ? { ...received, text: chatFailureLine(new Error(text)) } : received;
  lineLifetime.end();
  lineLifetime = new Lifetime();
  set({ line, speaking: true });
  const { emotion, face } = line;
  if (emotion || face) {
    set({ emotion, face: face ?? get().face, lookSeq: get().lookSeq + 1 });
  }
  const times = lineTimes(line.text.length);
  lineLifetime.after(times.speak, () => {
    set({ speaking: false });
    setExpression({ emotion: null, face: get().face });
  });
  lineLifetime.after(times.bubble, () => set({ line: null }));
  lineLifetime.after(times.face, relax);
}

function fallSilent(): void {
  lineLifetime.end();
  set({ line: null, speaking: false });
  relax();
}

export function followCompanionLines(): void {
  roomHost.onLine(showLine);
  // Stop speaking when the desktop is covered.
  useHost.subscribe(({ fps }, before) => {
    if (fps === 0 && before.fps > 0) fallSilent();
  });
}
