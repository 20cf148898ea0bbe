import { Listeners } from '../../service/listeners';
import type { Props } from '../../telemetry/eventProps';
import type { FromHost } from '../pipe';
import type { SupervisorEvent } from './supervisor';

export type Happening =
  | { from: 'host'; message: FromHost }
  | { from: 'supervisor'; event: SupervisorEvent }
  | { from: 'analytics'; event: string; props: Props };

/** Everything that happens around the room on the desktop, for the self-test. */
const happenings = new Listeners<Happening>("what the room's host does");
export const onHappening = happenings.add.bind(happenings);
export const reportHappening = happenings.notify.bind(happenings);
