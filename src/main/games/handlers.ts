import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { botStatuses } from './playSessions';

export function registerGamesIpc(): void {
  handle(IpcChannel.bot.getStatuses, [], botStatuses);
}
