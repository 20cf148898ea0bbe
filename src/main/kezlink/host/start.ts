import { connect } from 'node:net';
import { app, protocol } from 'electron';
import { INTERFACE_SCHEME } from '../../windows/interface';
import { type FromHost, sendMessage } from '../pipe';
import { KEZLINK_SCHEME_PRIVILEGES } from '../rooms/scheme';
import { parseKezlinkHostArgs } from './flags';
import { RoomHost } from './host';
import { openHostLog } from './log';
import { openDesktop } from './openDesktop';
import { failureOf } from './place';

const BAD_ARGUMENTS = 2;
const NO_DESKTOP = 3;
const FAILED = 4;
/** Time for the last messages to get through before the process ends. */
const FLUSH_MS = 200;

const launch = parseKezlinkHostArgs(process.argv);
if (!launch) {
  console.error('[kezlink-host] bad launch arguments');
  process.exit(BAD_ARGUMENTS);
}
const token = process.env.KEZ_KEZLINK_TOKEN ?? '';
// Don't pass the token on to child processes.
delete process.env.KEZ_KEZLINK_TOKEN;

app.setName('Kez');
app.setPath('userData', launch.userData);
// The host itself stops drawing: Chromium can't tell whether a window behind the icons is visible.
for (const name of [
  'disable-renderer-backgrounding',
  'disable-background-timer-throttling',
  'disable-backgrounding-occluded-windows',
]) {
  app.commandLine.appendSwitch(name);
}
if (process.platform === 'win32') {
  app.commandLine.appendSwitch('disable-features', 'CalculateNativeWinOcclusion');
}
if (process.platform === 'darwin') app.setActivationPolicy('accessory');
protocol.registerSchemesAsPrivileged([INTERFACE_SCHEME, KEZLINK_SCHEME_PRIVILEGES]);
// Keep running: a lost window is replaced.
app.on('window-all-closed', () => {});

const pipe = connect(launch.ipc);
const send = (message: FromHost) => sendMessage(pipe, message);
send({ type: 'hello', pid: process.pid, token });
const log = openHostLog(launch.userData, (msg) => send({ type: 'log', level: 'warn', msg }));
pipe.on('error', (error) => log.info(`pipe error ${error.message}`));
let host: RoomHost | undefined;
// Without the main process, the host has nothing to show.
pipe.on('close', () => (host ? host.end('pipe closed') : app.exit(0)));

function end(code: number, why: string): void {
  log.warn(why);
  setTimeout(() => app.exit(code), FLUSH_MS);
}
process.on('uncaughtException', (error) => end(FAILED, `uncaught: ${error.stack}`));
process.on('unhandledRejection', (error) => end(FAILED, `uncaught: ${(error as Error)?.stack}`));

// Not awaited, because Electron gets ready only after this module has loaded.
app.whenReady().then(async () => {
  try {
    const desktop = await openDesktop();
    host = new RoomHost({ desktop, pipe, send, log, end, isTest: launch.test });
    await host.show().catch((error) => {
      send(failureOf(error, 'startup'));
      end(FAILED, `fatal: ${error.stack}`);
    });
  } catch (error) {
    send(failureOf(error));
    end(NO_DESKTOP, `addon: ${(error as Error).message}`);
  }
});
