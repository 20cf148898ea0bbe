import type { BrowserWindow, WebContents } from 'electron';
import type { Rect } from '#shared/entrance/rect';
import { IpcChannel } from '#shared/ipc/contract';
import type {
  EditorOpenedFrom,
  StageAnswer,
  StageError,
  StagePurpose,
  StageRequest,
} from '#shared/rooms/stage';
import { capture } from '../../telemetry/analytics';
import { askMainWindow } from '../../windows/mainWindow';
import { windowNamed } from '../../windows/named';
import { pushTo } from '../../windows/push';
import { kezlinkEnabled } from '../availability';
import { kezlinkLiveCharacter, noteKezlinkRevealed } from '../session/live';
import { onDesktopEdit } from '../session/wishes';
import { followOffers } from './decorateOffer';
import {
  bringUp,
  enterDesktopStage,
  exitDesktopStage,
  isStaged,
  revealDesktop,
} from './desktopStage';
import { minimizeOtherWindows } from './minimizeOthers';

const EDITOR_ENTERS_WITHIN_MS = 4000;
const EVENT = 'kezlink_desktop_stage';
const SYSTEMS: Partial<Record<NodeJS.Platform, string>> = { darwin: 'mac', win32: 'windows' };

interface OnStage {
  purpose: StagePurpose;
  characterId: string;
  openedFrom?: EditorOpenedFrom;
}

let onStage: OnStage | null = null;
/** The editor was asked for over the desktop, and isn't there yet. */
let waiting: NodeJS.Timeout | undefined;

const eventOf = ({ purpose, characterId, openedFrom }: OnStage) => ({
  purpose,
  character_id: characterId,
  ...(purpose === 'editor' && { opened_from: openedFrom }),
});

/** Opens the editor of a room where the room is: over the desktop, if it is there. */
function openDesktopEditor(characterId: string, openedFrom: EditorOpenedFrom): void {
  const window = windowNamed('main');
  const isThere = kezlinkEnabled() && kezlinkLiveCharacter() === characterId;
  const request = { characterId, openedFrom, desktop: isThere };
  const channel = IpcChannel.kezlink.openRoomEditor;
  if (!window) {
    askMainWindow(channel, request);
  } else if (!isThere || window.isFullScreen()) {
    askMainWindow(channel, { ...request, desktop: false });
  } else {
    clearTimeout(waiting);
    // The window comes up with the editor, and not before.
    pushTo('main', channel, request);
    waiting = setTimeout(() => {
      fail({ purpose: 'editor', characterId, openedFrom }, 'timeout');
      bringUp(windowNamed('main'));
    }, EDITOR_ENTERS_WITHIN_MS).unref();
  }
}

const fail = (what: OnStage, error_class: string) =>
  capture(EVENT, { action: 'failed', ...eventOf(what), error_class });

/** Does what the main window's page asks for about the desktop. */
export async function handleStage(page: WebContents, request: StageRequest): Promise<StageAnswer> {
  const window = windowNamed('main');
  if (!window || window.webContents !== page) return { ok: false, error: 'no_window' };
  switch (request.action) {
    case 'enter':
      return enter(window, request);
    case 'exit':
      return exit(window, request.reveal);
    case 'reveal':
      return reveal(window, request);
    case 'minimize_others':
      return minimizeOthers(window, request);
  }
}

function enter(window: BrowserWindow, what: OnStage): StageAnswer {
  if (what.purpose === 'editor') clearTimeout(waiting);
  const refuse = (error: StageError): StageAnswer => {
    fail(what, error);
    bringUp(window);
    return { ok: false, error };
  };
  if (!kezlinkEnabled()) return refuse('disabled');
  const isThere = isStaged(window);
  const entered = enterDesktopStage(window);
  if (!entered.ok) return refuse(entered.error);
  const answer: StageAnswer = { ok: true, frame: inPage(entered.frame, window.webContents) };
  if (isThere) return answer;
  onStage = what;
  // A page that loads anew knows nothing of the desktop below it.
  window.webContents.off('did-finish-load', leaveStage).once('did-finish-load', leaveStage);
  capture(EVENT, { action: 'entered', ...eventOf(what) });
  return answer;
}

/** A place of the window in the pixels of its page, which the user may have magnified. */
const inPage = ({ x, y, w, h }: Rect, { zoomFactor }: WebContents): Rect => ({
  x: x / zoomFactor,
  y: y / zoomFactor,
  w: w / zoomFactor,
  h: h / zoomFactor,
});

function leaveStage(): void {
  const window = windowNamed('main');
  if (window && isStaged(window)) exit(window, false);
}

function exit(window: BrowserWindow, reveal: boolean): StageAnswer {
  const what = onStage;
  onStage = null;
  if (!isStaged(window)) return { ok: false, error: 'failed' };
  const { ok, stagedMs } = exitDesktopStage(window, reveal);
  if (ok && reveal) noteKezlinkRevealed();
  capture(EVENT, {
    action: 'exited',
    reveal,
    ok,
    staged_ms: stagedMs,
    ...(what ? eventOf(what) : { purpose: 'editor' }),
  });
  return ok ? { ok } : { ok, error: 'failed' };
}

function reveal(window: BrowserWindow, what: OnStage): StageAnswer {
  if (!kezlinkEnabled()) return { ok: false, error: 'disabled' };
  if (!revealDesktop(window)) {
    fail(what, 'failed');
    return { ok: false, error: 'failed' };
  }
  noteKezlinkRevealed();
  capture(EVENT, { action: 'revealed', ...eventOf(what) });
  return { ok: true };
}

async function minimizeOthers(
  window: BrowserWindow,
  { surface, reveal = false }: Extract<StageRequest, { action: 'minimize_others' }>,
): Promise<StageAnswer> {
  if (!kezlinkEnabled()) return { ok: false, error: 'disabled' };
  const result = await minimizeOtherWindows();
  capture('kezlink_minimize_windows', {
    outcome: result.ok ? 'ok' : result.error,
    surface,
    os: SYSTEMS[process.platform] ?? 'linux',
    ...(result.ok && result.minimized !== undefined && { windows: Math.min(50, result.minimized) }),
  });
  if (result.ok && reveal && revealDesktop(window)) noteKezlinkRevealed();
  return result;
}

/** Opens the editor for whoever asks on the desktop. */
export function startStageFlow(): void {
  onDesktopEdit((characterId) => openDesktopEditor(characterId, 'dock'));
  followOffers((characterId) => openDesktopEditor(characterId, 'offer'));
}
