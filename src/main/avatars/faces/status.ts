import type { AnimaStatus } from '#shared/faces/anima';
import { IpcChannel } from '#shared/ipc/contract';
import { Listeners } from '../../service/listeners';
import { pushToAll } from '../../windows/push';

const statuses = new Map<string, AnimaStatus>();
const changed = new Listeners<string>('the making of a face');

/** Tells whose face came a step further, or is another one now. */
export const onAnimaChange = changed.add.bind(changed);
export const noteAnimaChange = changed.notify.bind(changed);

export const animaStatus = (characterId: string): AnimaStatus =>
  statuses.get(characterId) ?? { characterId, state: 'idle' };

/** Says how far a companion's face is. A failure belongs to its stage alone. */
export function setAnimaStatus({ failure, ...status }: AnimaStatus): void {
  const before = animaStatus(status.characterId);
  const next = { ...status, ...(failure && { failure }) };
  if (JSON.stringify(next) === JSON.stringify(before)) return;
  statuses.set(status.characterId, next);
  pushToAll(IpcChannel.kezlink.animaChanged, next);
  noteAnimaChange(status.characterId);
}

export const forgetAnimaStatuses = () => statuses.clear();
