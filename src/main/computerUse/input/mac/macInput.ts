/*
 * Assembles the `Machine` for macOS from the parts for events, user input, accessibility, windows
 * and pictures, and hands it to `serve`. The functions written out here mostly combine several of
 * these parts: the owner of the keyboard comes from accessibility, and the frontmost normal window
 * fills in when that gives no process. The window list is read anew for each question, so two
 * answers in a row can differ.
 */
import { framework, graphics } from '../../../kezlink/host/mac/frameworks';
import type { Machine } from '../machine';
import { serve } from '../serve';
import { macElements, macFocused, macKeyOwner } from './accessibility';
import { constant, dictionaryOf, TRUE } from './coreFoundation';
import { macEvents } from './events';
import { Pictures } from './pictures';
import { macApp, macDisplays, macWindows } from './screen';
import { macUserInput } from './userInput';

// The process that uses mouse and keyboard on a Mac. Its argument is the path of `kez-mac-input`.

const services = framework('ApplicationServices');
const isTrusted = services.func('bool AXIsProcessTrustedWithOptions(intptr_t)');
const mayPost = graphics.func('bool CGPreflightPostEventAccess()');
const askToPost = graphics.func('bool CGRequestPostEventAccess()');
const mayCapture = graphics.func('bool CGPreflightScreenCaptureAccess()');
const keysAreProtected = framework('Carbon').func('bool IsSecureEventInputEnabled()');
const levelNamed = graphics.func('int32 CGWindowLevelForKey(int32)');

/**
 * Made once and never released, because each check that may prompt uses it again.
 */
const PROMPT = dictionaryOf(constant(services, 'kAXTrustedCheckOptionPrompt'), TRUE);
/** The layer of tooltips, which never have the keyboard focus. */
const TIPS = levelNamed(16);

const pictures = new Pictures(process.argv.at(-1) ?? '');

/** Returns the frontmost window of a process, or the frontmost normal window. */
const topWindow = (pid?: number) =>
  macWindows().find((window) =>
    pid === undefined ? window.layer === 0 : window.pid === pid && window.layer < TIPS,
  );

const machine: Machine = {
  ...macEvents,
  ...macUserInput,
  // The request to post events runs only if access is missing and `prompt` is true. Screen capture
  // is only checked here, not requested.
  permissions: (prompt) => ({
    axTrusted: isTrusted(prompt ? PROMPT : 0),
    postEventAccess: mayPost() || (prompt && askToPost()),
    screenCaptureAccess: mayCapture(),
  }),
  displays: macDisplays,
  windows: macWindows,
  app: macApp,
  frontmost() {
    const top = topWindow();
    // The keyboard's owner and the topmost window can belong to different programs, so both are
    // reported. Fields without a value are left out.
    const pid = macKeyOwner().pid ?? top?.pid;
    return {
      ...(pid !== undefined && (macApp(pid) ?? { pid })),
      ...(top && { topWindowPid: top.pid, topWindowId: top.id }),
    };
  },
  keyFocus() {
    const { pid = topWindow()?.pid, isPassword } = macKeyOwner();
    // Given a process, `topWindow` also accepts its panels above layer 0, as long as they are
    // below tooltips. Secure input applies to the whole system, so it makes the focus secret even
    // where no password field was found.
    return { pid, windowId: topWindow(pid)?.id, isSecret: isPassword || keysAreProtected() };
  },
  focused: macFocused,
  elements(pid, { windowIds, ...limits }) {
    // Stays `undefined` without `windowIds`, while an empty list of ids gives an empty list of
    // windows. Ids of windows that aren't visible are dropped.
    const windows = windowIds && macWindows().filter(({ id }) => windowIds.includes(id));
    return macElements(pid, { ...limits, windows });
  },
  screenshot: (request) => pictures.take(request),
};

serve(machine);
