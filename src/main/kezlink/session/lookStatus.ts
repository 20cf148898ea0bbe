import type { AnimaStage, AnimaStatus } from '#shared/faces/anima';

/** How the companion's look for the room turned out. */
export type SettledLook = 'imported' | 'ready' | 'offline' | 'failed' | 'unavailable';

export interface LookStatus {
  /** Whether the look is still being made. */
  isPending: boolean;
  settled: SettledLook;
}

const PENDING_STAGES: readonly (AnimaStage | undefined)[] = [
  'checking',
  'requesting',
  'queued',
  'running',
  'downloading',
];

/** `isImported` means that the user has imported an avatar for the companion. */
export function lookStatusOf(
  { state, stage }: Pick<AnimaStatus, 'state' | 'stage'>,
  isRunning: boolean,
  isImported: boolean,
): LookStatus {
  if (isImported) return { isPending: false, settled: 'imported' };
  if (state === 'ready') return { isPending: false, settled: 'ready' };
  // If no face can be made, the portrait may still be cut out.
  const isPending = PENDING_STAGES.includes(stage) || (stage === 'unavailable' && isRunning);
  const isSettled = stage === 'ready' || stage === 'offline' || stage === 'failed';
  return { isPending, settled: isSettled ? stage : 'unavailable' };
}
