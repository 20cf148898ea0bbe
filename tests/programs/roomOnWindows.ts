import { writeFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';
import { type BrowserWindow, screen } from 'electron';
import koffi from 'koffi';
import { RoomPlace } from '../../src/main/kezlink/host/place';
import { openWindowsDesktop } from '../../src/main/kezlink/host/windows/desktop';
import {
  createWindow,
  findWindowEx,
  isWindowVisible,
  send,
  setCursorPos,
} from '../../src/main/kezlink/host/windows/system';

// Puts a room on the desktop of `explorer.ts`, clicks, and changes the wallpaper. The file "report"
// says what became of it.

const CHANGE_WALLPAPER = 0x8001;
const VISIBLE_POPUP = 0x9000_0000;
/** What the system needs to deliver a click. */
const CLICK_MS = 200;
const BUTTONS = { left: [0x2, 0x4], right: [0x8, 0x10] };

const user32 = koffi.load('user32.dll');
const mouseEvent = user32.func('void mouse_event(uint32, uint32, uint32, uint32, uintptr_t)');
const swapButtons = user32.func('int SwapMouseButton(int)');

screen.screenToDipPoint = (point) => point;
const room = createWindow(0, 'STATIC', null, VISIBLE_POPUP, 50, 50, 400, 300, 0, 0, 0, 0);
const handle = Buffer.alloc(8);
handle.writeBigUInt64LE(BigInt(room));
const window = {
  getNativeWindowHandle: () => handle,
  isVisible: () => isWindowVisible(room) !== 0,
  showInactive() {},
  once() {},
} as unknown as BrowserWindow;

const attached: string[] = [];
const desktop = openWindowsDesktop();
const place = new RoomPlace({
  desktop,
  log: { info() {}, warn: console.error } as never,
  report: (message) => attached.push('reason' in message ? message.reason : message.type),
  openWindow: async () => window,
  onAttached() {},
});
let presses = 0;
const checked = new Promise<void>((resolve) => {
  desktop.watch({
    onPress: () => presses++,
    onChange: (change) => void place.checkAfter(change).then(resolve),
  });
});

/** Clicks with each button. Returns those that the room noticed. */
async function noticedButtons(): Promise<string[]> {
  const noticed: string[] = [];
  for (const [name, flags] of Object.entries(BUTTONS)) {
    presses = 0;
    for (const flag of flags) mouseEvent(flag, 0, 0, 0, 0);
    await sleep(CLICK_MS);
    if (presses === flags.length) noticed.push(name);
  }
  return noticed;
}

setCursorPos(200, 200);
await place.settle('start');
// The thread that listens needs a moment to start.
while ((await noticedButtons()).length === 0) {}
const buttons = await noticedButtons();
swapButtons(1);
const swapped = await noticedButtons();
swapButtons(0);
desktop.listen(false);
await sleep(CLICK_MS);
const resting = await noticedButtons();

await place.check('timer');
send(findWindowEx(0, 0, 'Progman', null), CHANGE_WALLPAPER, 0, 0);
await checked;
const faults = desktop.faultsOf(window);
writeFileSync('report', JSON.stringify({ attached, faults, buttons, swapped, resting }));
process.exit();
