import { parentPort } from 'node:worker_threads';
import {
  createWindow,
  dispatchMessage,
  getCurrentThreadId,
  getCursorPos,
  getMessage,
  getRawInput,
  isDesktopWindow,
  type Message,
  RAW_DEVICE_BYTES,
  registerRawInput,
  rootOf,
  windowFromPoint,
} from './system';

// Receives every press of the left button and reports those on the desktop. It only listens, so the
// user's clicks aren't delayed as they would be by a hook.

const INPUT = 0x00ff;
const [GENERIC_DESKTOP, MOUSE] = [1, 2];
const EVEN_IN_BACKGROUND = 0x100;
const ONLY_MESSAGES = -3;
const READ_INPUT = 0x1000_0003;
const HEADER_BYTES = 24;
const BUTTONS_AT = HEADER_BYTES + 4;
const [LEFT_DOWN, LEFT_UP] = [0x1, 0x2];

type MousePress = { kind: 'down' | 'up'; x: number; y: number; t: number };
export type FromMouseThread = { thread: number } | MousePress;

const post = (message: FromMouseThread) => parentPort?.postMessage(message);

const window = createWindow(0, 'STATIC', null, 0, 0, 0, 0, 0, ONLY_MESSAGES, 0, 0, 0);
const mouse = {
  usUsagePage: GENERIC_DESKTOP,
  usUsage: MOUSE,
  dwFlags: EVEN_IN_BACKGROUND,
  hwndTarget: window,
};
if (!registerRawInput([mouse], 1, RAW_DEVICE_BYTES)) throw new Error('the mouse is not told of');
post({ thread: getCurrentThreadId() });

let isDown = false;
const input = Buffer.alloc(64);
const message: Partial<Message> = {};
while (getMessage(message, 0, 0, 0) > 0) {
  if (message.message === INPUT) {
    const length = getRawInput(
      message.lParam ?? 0,
      READ_INPUT,
      input,
      [input.length],
      HEADER_BYTES,
    );
    if (length > BUTTONS_AT && length <= input.length)
      handleButtons(input.readUInt16LE(BUTTONS_AT));
  }
  dispatchMessage(message);
}

function handleButtons(buttons: number): void {
  if (!(buttons & (LEFT_DOWN | LEFT_UP))) return;
  const point = { x: 0, y: 0 };
  getCursorPos(point);
  const t = message.time ?? 0;
  if (buttons & LEFT_DOWN) {
    isDown = isDesktopWindow(rootOf(windowFromPoint(point)));
    if (isDown) post({ kind: 'down', ...point, t });
  }
  if (buttons & LEFT_UP && isDown) {
    isDown = false;
    post({ kind: 'up', ...point, t });
  }
}
