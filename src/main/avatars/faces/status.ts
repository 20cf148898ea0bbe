import type { AnimaStatus } from '#shared/faces/anima';
import { IpcChannel } from '#shared/ipc/contract';
import { Listeners } from '../../service/listeners';
import { pushToAll } from '../../windows/push';

const statuses = new Map<string, AnimaStatus>();
const changed = new Listeners<string>('the making of a face');

/** Notifies listeners of companions whose face has changed, or is a step further. */
export const onAnimaChange = changed.add.bind(changed);
export const noteAnimaChange = changed.notify.bind(changed);

export const animaStatus = (characterId: string): AnimaStatus =>
  statuses.get(characterId) ?? { characterId, state: 'idle' };

/** Updates how far a companion's face is. A failure is forgotten at the next stage. */
export function setAnimaStatus({ failure, ...status }: AnimaStatus): void {
  const before = animaStatus(status.characterId);
  const next = { ...status, ...(failure && { failure }) };
  if (JSON.stringify(next) === JSON.stringify(before)) return;
  statuses.set(status.characterId, next);
  pushToAll(IpcChannel.kezlink.animaChanged, next);
  noteAnimaChange(status.characterId);
}

export const forgetAnimaStatuses = () => statuses.clear();
