import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { checkWorld } from '../worlds';
import { lanState } from './module';

const { lan } = IpcChannel;

handle(lan.get, [], lanState);
handle(lan.checkNow, [], async () => {
  await checkWorld('minecraft');
  return lanState();
});
