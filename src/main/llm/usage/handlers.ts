import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { readUsageSummary } from './ledger';
import { ackSpendAlert, pendingSpendAlert } from './spendNotice';

handle(IpcChannel.usage.summary, [], () => readUsageSummary());
handle(IpcChannel.usage.spendAlertPending, [], pendingSpendAlert);
handle(IpcChannel.usage.spendAlertAck, [], ackSpendAlert);
