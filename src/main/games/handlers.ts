import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { botStatuses } from './playSessions';

handle(IpcChannel.bot.getStatuses, [], botStatuses);
