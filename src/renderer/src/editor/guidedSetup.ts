import { useEffect } from 'react';
import type { OpenAtLoginState } from '#shared/ipc/presence';
import type { RoomSetupStep } from '#shared/rooms/names';
import { bareRoomState, isPlainRoom, sameState } from '#shared/rooms/state';
import { kez } from '../link/kez';
import { sessionAbout, trackRoomEvent } from './analytics/session';
import {
  edit,
  guideSteps,
  openPanel,
  requestClose,
  roomOf,
  saveRoom,
  selectItem,
  useEditorStore,
} from './editorStore';
import { loginStepAfter, markDone, offersLoginStep } from './setup';

// The course of the guided setup. Each step is saved, so that the user can leave and resume it.

const { getState: get, setState: set } = useEditorStore;

/** Whether the setup ends with the question about opening the program at login. */
let asksLogin = false;

function trackRun(action: 'started' | 'resumed' | 'finished' | 'abandoned'): void {
  const { guide } = get();
  const progress = guideSteps(get());
  if (!guide || !progress) return;
  trackRoomEvent('kezlink_setup', {
    action,
    step: progress.step,
    surface: sessionAbout()?.surface ?? 'app',
    plain: guide.plain,
    steps_completed: guide.completed,
    steps_skipped: guide.skipped,
    steps_total: progress.steps.length,
    ms_open: Date.now() - guide.startedAt,
    opened_from: sessionAbout()?.openedFrom ?? null,
  });
}

function trackStep(action: string, also: { changed?: boolean } = {}): void {
  const progress = guideSteps(get());
  if (!progress) return;
  const { step, at } = progress;
  const resumed = get().guide?.resumed === true;
  trackRoomEvent('kezlink_setup_step', { step, action, resumed, index: at + 1, ...also });
}

const goTo = (step: RoomSetupStep) =>
  set(({ guide, history }) => ({
    guide: guide && history ? { ...guide, step, roomAtStart: history.present } : null,
  }));

/** Ends the current step: saves the room and shows the next step. */
export async function endStep(how: 'completed' | 'skipped'): Promise<void> {
  const { guide } = get();
  const progress = guideSteps(get());
  const room = roomOf(get());
  if (!guide || !progress || !room) return;
  const { steps, step, at } = progress;
  const isCompleted = how === 'completed';
  // Until this step the room was plain. Replace it with the chosen one, still empty.
  const isFirstRoom = isCompleted && step === 'room' && isPlainRoom(room.state);
  const changed = isFirstRoom || !sameState(guide.roomAtStart, room.state);
  trackStep(how, isCompleted ? { changed } : {});
  if (isFirstRoom) edit((state) => bareRoomState(room.manifest, state));

  const done = markDone(guide.done, step);
  set({ guide: { ...guide, done, [how]: guide[how] + 1 } });
  const next = steps[at + 1];
  if (next) {
    goTo(next);
    await saveRoom();
    return;
  }
  trackRun('finished');
  set({ guide: null });
  openPanel(null);
  if (asksLogin) {
    selectItem(null);
    set({ login: { busy: false, note: null, resumed: guide.resumed } });
    await saveRoom();
  } else if (await saveRoom()) {
    get().close();
  }
}

export function stepBack(): void {
  const progress = guideSteps(get());
  const before = progress?.steps[progress.at - 1];
  if (!before) return;
  trackStep('back');
  selectItem(null);
  goTo(before);
}

function trackLogin(action: string, also: Record<string, boolean> = {}): void {
  const resumed = get().login?.resumed === true;
  trackRoomEvent('kezlink_setup_step', { step: 'login', action, resumed, ...also });
}

/** Closes the editor, but asks first if the last save has failed. */
export function endLogin(): void {
  set({ login: null });
  requestClose();
}

/** Saves whether to open the program at login. */
export async function answerLogin(enabled: boolean): Promise<void> {
  const { login } = get();
  if (!login || login.busy) return;
  set({ login: { ...login, busy: true } });
  const state: OpenAtLoginState | null = await kez
    .kezlinkLoginItemSet(enabled, 'setup')
    .catch(() => null);
  trackLogin(enabled ? 'completed' : 'skipped', {
    enabled,
    // The question suggests to turn it on.
    kept_default: enabled,
    ok: state?.enabled === enabled,
  });
  const outcome = loginStepAfter(enabled, state);
  if (outcome === 'close') endLogin();
  else set({ login: { ...login, busy: false, note: outcome } });
}

/** Tracks the steps of the setup, and checks whether to ask about the login at its end. */
export function useGuide(): void {
  const isGuided = useEditorStore(({ guide }) => guide !== null);
  const step = useEditorStore((editor) => guideSteps(editor)?.step);
  const asks = useEditorStore(({ login }) => login !== null);
  useEffect(() => {
    if (!isGuided) return;
    trackRun(get().guide?.resumed ? 'resumed' : 'started');
    asksLogin = false;
    kez.kezlinkLoginItemGet().then(
      (state) => {
        asksLogin = offersLoginStep(state);
      },
      // If the setting can't be read, skip the question.
      () => {},
    );
  }, [isGuided]);
  useEffect(() => {
    if (step) trackStep('shown');
  }, [step]);
  useEffect(() => {
    if (asks) trackLogin('shown');
  }, [asks]);
}

/** Tracks that the editor was closed during the setup. */
export function leaveGuide(): void {
  const { login } = get();
  trackRun('abandoned');
  if (login && login.note !== 'approval') trackLogin('closed');
}
