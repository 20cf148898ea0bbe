import type { AnimaStage, AnimaStatus } from '#shared/faces/anima';

/** How her look for the room turned out. */
export type SettledLook = 'imported' | 'ready' | 'offline' | 'failed' | 'unavailable';

export interface LookStatus {
  /** It is still being made. */
  isPending: boolean;
  settled: SettledLook;
}

const ON_THE_WAY: readonly (AnimaStage | undefined)[] = [
  'checking',
  'requesting',
  'queued',
  'running',
  'downloading',
];

/** `isImported`: the user has brought an avatar that plays for her. */
export function lookStatusOf(
  { state, stage }: Pick<AnimaStatus, 'state' | 'stage'>,
  isRunning: boolean,
  isImported: boolean,
): LookStatus {
  if (isImported) return { isPending: false, settled: 'imported' };
  if (state === 'ready') return { isPending: false, settled: 'ready' };
  // Where no face can be made, her portrait may still be cut out.
  const isPending = ON_THE_WAY.includes(stage) || (stage === 'unavailable' && isRunning);
  const isSettled = stage === 'ready' || stage === 'offline' || stage === 'failed';
  return { isPending, settled: isSettled ? stage : 'unavailable' };
}
