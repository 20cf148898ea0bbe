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

// How the guided first setup moves on. Every step is saved, so that it can be left and found again.

const { getState: get, setState: set } = useEditorStore;

/** The setup ends with a question about opening the program when the computer starts. */
let asksLogin = false;

function trackRun(action: 'started' | 'resumed' | 'finished' | 'abandoned'): void {
  const { guide } = get();
  const shown = guideSteps(get());
  if (!guide || !shown) return;
  trackRoomEvent('kezlink_setup', {
    action,
    step: shown.step,
    surface: sessionAbout()?.surface ?? 'app',
    plain: guide.plain,
    steps_completed: guide.completed,
    steps_skipped: guide.skipped,
    steps_total: shown.steps.length,
    ms_open: Date.now() - guide.at,
    opened_from: sessionAbout()?.openedFrom ?? null,
  });
}

function trackStep(action: string, also: { changed?: boolean } = {}): void {
  const shown = guideSteps(get());
  if (!shown) return;
  const { step, at } = shown;
  const resumed = get().guide?.resumed === true;
  trackRoomEvent('kezlink_setup_step', { step, action, resumed, index: at + 1, ...also });
}

const goTo = (step: RoomSetupStep) =>
  set(({ guide, history }) => ({
    guide: guide && history ? { ...guide, step, from: history.present } : null,
  }));

/** Ends the step that shows: its room is saved, and the next one follows. */
export async function endStep(how: 'completed' | 'skipped'): Promise<void> {
  const { guide } = get();
  const shown = guideSteps(get());
  const room = roomOf(get());
  if (!guide || !shown || !room) return;
  const { steps, step, at } = shown;
  const isCompleted = how === 'completed';
  // Only now there is a room: the chosen one, with nothing in it yet.
  const isFirstRoom = isCompleted && step === 'room' && isPlainRoom(room.state);
  const changed = isFirstRoom || !sameState(guide.from, room.state);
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
  const shown = guideSteps(get());
  const before = shown?.steps[shown.at - 1];
  if (!before) return;
  trackStep('back');
  selectItem(null);
  goTo(before);
}

function trackLogin(action: string, also: Record<string, boolean> = {}): void {
  const resumed = get().login?.resumed === true;
  trackRoomEvent('kezlink_setup_step', { step: 'login', action, resumed, ...also });
}

/** The last save may have failed, so this asks before it loses anything. */
export function endLogin(): void {
  set({ login: null });
  requestClose();
}

/** Opens the program when the computer starts, or doesn't. */
export async function answerLogin(enabled: boolean): Promise<void> {
  const { login } = get();
  if (!login || login.busy) return;
  set({ login: { ...login, busy: true } });
  const state: OpenAtLoginState | null = await kez
    .kezlinkLoginItemSet(enabled, 'setup')
    .catch(() => null);
  trackLogin(enabled ? 'completed' : 'skipped', {
    enabled,
    // Turning it on is what the question proposes.
    kept_default: enabled,
    ok: state?.enabled === enabled,
  });
  const outcome = loginStepAfter(enabled, state);
  if (outcome === 'close') endLogin();
  else set({ login: { ...login, busy: false, note: outcome } });
}

/** Tells of the steps that show, and finds out how the setup is to end. */
export function useGuide(): void {
  const isGuided = useEditorStore(({ guide }) => guide !== null);
  const step = useEditorStore((now) => guideSteps(now)?.step);
  const asks = useEditorStore(({ login }) => login !== null);
  useEffect(() => {
    if (!isGuided) return;
    trackRun(get().guide?.resumed ? 'resumed' : 'started');
    asksLogin = false;
    kez.kezlinkLoginItemGet().then(
      (state) => {
        asksLogin = offersLoginStep(state);
      },
      // Then it isn't asked.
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

/** The editor closes in the middle of it. */
export function leaveGuide(): void {
  const { login } = get();
  trackRun('abandoned');
  if (login && login.note !== 'approval') trackLogin('closed');
}
