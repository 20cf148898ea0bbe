import { IpcChannel } from '#shared/ipc/contract';
import { botStatuses } from '../games/playSessions';
import { handle } from './handle';

export function registerGamesIpc(): void {
  handle(IpcChannel.bot.getStatuses, [], botStatuses);
}
