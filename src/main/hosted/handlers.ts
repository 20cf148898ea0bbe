import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { getRegionStatus } from './region';

export function registerHostedIpc(): void {
  handle(IpcChannel.region.status, [], getRegionStatus);
}
