import { powerMonitor } from 'electron';
import type { RoomSession } from './roomSession';

/** Passes changes of sleep and power supply on to the room. */
export function followPower(live: () => RoomSession | null): void {
  const followSupply = () => live()?.capFps();
  powerMonitor.on('on-battery', followSupply);
  powerMonitor.on('on-ac', followSupply);
  powerMonitor.on('suspend', () => live()?.sleep(true));
  powerMonitor.on('resume', () => live()?.sleep(false));
  powerMonitor.on('lock-screen', () => live()?.report.count('locks'));
  powerMonitor.on('unlock-screen', () => live()?.unlock());
}
