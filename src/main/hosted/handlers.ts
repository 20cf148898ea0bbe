import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { getRegionStatus } from './region';

handle(IpcChannel.region.status, [], getRegionStatus);
