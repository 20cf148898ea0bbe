import { powerMonitor } from 'electron';
import { KEZLINK_HOST_FPS } from '#shared/entrance/hostStatus';
import type { RoomSession } from './roomSession';

const BATTERY_FPS = 15;

/** How many frames a second a room may draw on the power that there is. */
export const fpsCap = (): number =>
  powerMonitor.isOnBatteryPower() ? BATTERY_FPS : KEZLINK_HOST_FPS;

/** Tells the room of each moment of sleep and of scarce power. */
export function followPower(live: () => RoomSession | null): void {
  const followSupply = () => live()?.setFps(fpsCap());
  powerMonitor.on('on-battery', followSupply);
  powerMonitor.on('on-ac', followSupply);
  powerMonitor.on('suspend', () => live()?.sleep(true));
  powerMonitor.on('resume', () => live()?.sleep(false));
  powerMonitor.on('lock-screen', () => live()?.report.count('locks'));
  powerMonitor.on('unlock-screen', () => live()?.unlock());
}
