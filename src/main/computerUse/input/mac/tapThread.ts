import { parentPort, workerData } from 'node:worker_threads';
import koffi from 'koffi';
import { framework, graphics } from '../../../kezlink/host/mac/frameworks';
import { constant, type Ref } from './coreFoundation';
import { ARMED, CLOSING, FIRST, OWN_EVENT, type TapReport, USER_DATA, WATCHED } from './tapState';

// Receives all mouse and keyboard events while it is armed, and notes the user's first one. The
// system waits for its answer to each event, so this thread does nothing else.

const core = framework('CoreFoundation');
const OnEvent = koffi.proto('intptr_t OnTappedEvent(intptr_t, uint32, intptr_t, intptr_t)');
const makeTap = graphics.func(
  'intptr_t CGEventTapCreate(uint32, uint32, uint32, uint64, OnTappedEvent *, intptr_t)',
);
const enableTap = graphics.func('void CGEventTapEnable(intptr_t, bool)');
const fieldOf = graphics.func('int64 CGEventGetIntegerValueField(intptr_t, uint32)');
const makeLoopSource = core.func(
  'intptr_t CFMachPortCreateRunLoopSource(intptr_t, intptr_t, long)',
);
const currentLoop = core.func('intptr_t CFRunLoopGetCurrent()');
const addSource = core.func('void CFRunLoopAddSource(intptr_t, intptr_t, intptr_t)');
const runLoop = core.func('int32 CFRunLoopRunInMode(intptr_t, double, bool)');

const SESSION = 1;
const [AT_HEAD, ACTIVE] = [0, 0];
const KEY_DOWN = 10;
const IS_REPEAT = 8;
/** The system sends this after it has disabled a slow tap. */
const TURNED_OFF = 0xffff_fffe;
/** How long the loop runs before it checks whether to end. */
const LOOP_SECONDS = 0.1;

const state = new Int32Array(workerData as SharedArrayBuffer);

function handleEvent(_proxy: Ref, type: number, event: Ref): Ref {
  if (Atomics.load(state, ARMED) === 0) return event;
  if (type >= TURNED_OFF) enableTap(tap, true);
  else if (Number(fieldOf(event, USER_DATA)) === OWN_EVENT) return event;
  else if (type === KEY_DOWN && Number(fieldOf(event, IS_REPEAT)) !== 0) return event;
  else Atomics.compareExchange(state, FIRST, 0, type);
  return event;
}

const mask = WATCHED.reduce((all, type) => all + 2 ** type, 0);
const listener = koffi.register(handleEvent, koffi.pointer(OnEvent));
const tap: Ref = makeTap(SESSION, AT_HEAD, ACTIVE, mask, listener, 0);
if (tap) {
  enableTap(tap, false);
  const source = makeLoopSource(0, tap, 0);
  addSource(currentLoop(), source, constant(core, 'kCFRunLoopCommonModes'));
}
parentPort?.postMessage({ tap } satisfies TapReport);

const mode = constant(core, 'kCFRunLoopDefaultMode');
while (tap && Atomics.load(state, CLOSING) === 0) runLoop(mode, LOOP_SECONDS, false);
