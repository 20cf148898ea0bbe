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
import { onDesktopEdit } from '../session/desktopRequests';
import { kezlinkLiveCharacter, noteKezlinkRevealed } from '../session/live';
import { followOffers } from './decorateOffer';
import {
  enterDesktopStage,
  exitDesktopStage,
  isStaged,
  revealDesktop,
  showWindow,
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
/** Runs while the page opens the editor over the desktop. */
let editorTimeout: NodeJS.Timeout | undefined;

const eventOf = ({ purpose, characterId, openedFrom }: OnStage) => ({
  purpose,
  character_id: characterId,
  ...(purpose === 'editor' && { opened_from: openedFrom }),
});

/** Opens a room's editor: over the desktop if the room is there, otherwise in the window. */
function openDesktopEditor(characterId: string, openedFrom: EditorOpenedFrom): void {
  const window = windowNamed('main');
  const isOnDesktop = kezlinkEnabled() && kezlinkLiveCharacter() === characterId;
  const request = { characterId, openedFrom, desktop: isOnDesktop };
  const channel = IpcChannel.kezlink.openRoomEditor;
  if (!window) {
    askMainWindow(channel, request);
  } else if (!isOnDesktop || window.isFullScreen()) {
    askMainWindow(channel, { ...request, desktop: false });
  } else {
    clearTimeout(editorTimeout);
    // Don't show the window yet: it comes up together with the editor.
    pushTo('main', channel, request);
    editorTimeout = setTimeout(() => {
      fail({ purpose: 'editor', characterId, openedFrom }, 'timeout');
      showWindow(windowNamed('main'));
    }, EDITOR_ENTERS_WITHIN_MS).unref();
  }
}

const fail = (stage: OnStage, error_class: string) =>
  capture(EVENT, { action: 'failed', ...eventOf(stage), error_class });

/** Handles the main window's requests about the desktop. */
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

function enter(window: BrowserWindow, stage: OnStage): StageAnswer {
  if (stage.purpose === 'editor') clearTimeout(editorTimeout);
  const refuse = (error: StageError): StageAnswer => {
    fail(stage, error);
    showWindow(window);
    return { ok: false, error };
  };
  if (!kezlinkEnabled()) return refuse('disabled');
  const wasStaged = isStaged(window);
  const entered = enterDesktopStage(window);
  if (!entered.ok) return refuse(entered.error);
  const answer: StageAnswer = { ok: true, frame: inPage(entered.frame, window.webContents) };
  if (wasStaged) return answer;
  onStage = stage;
  // A page that reloads no longer shows the editor, so put the window back.
  window.webContents.off('did-finish-load', leaveStage).once('did-finish-load', leaveStage);
  capture(EVENT, { action: 'entered', ...eventOf(stage) });
  return answer;
}

/** Converts an area of the window to its page's pixels, which depend on the zoom. */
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
  const stage = onStage;
  onStage = null;
  if (!isStaged(window)) return { ok: false, error: 'failed' };
  const { ok, stagedMs } = exitDesktopStage(window, reveal);
  if (ok && reveal) noteKezlinkRevealed();
  capture(EVENT, {
    action: 'exited',
    reveal,
    ok,
    staged_ms: stagedMs,
    ...(stage ? eventOf(stage) : { purpose: 'editor' }),
  });
  return ok ? { ok } : { ok, error: 'failed' };
}

function reveal(window: BrowserWindow, stage: OnStage): StageAnswer {
  if (!kezlinkEnabled()) return { ok: false, error: 'disabled' };
  if (!revealDesktop(window)) {
    fail(stage, 'failed');
    return { ok: false, error: 'failed' };
  }
  noteKezlinkRevealed();
  capture(EVENT, { action: 'revealed', ...eventOf(stage) });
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

/** Opens the editor when the user asks for it on the desktop. */
export function startStageFlow(): void {
  onDesktopEdit((characterId) => openDesktopEditor(characterId, 'dock'));
  followOffers((characterId) => openDesktopEditor(characterId, 'offer'));
}
