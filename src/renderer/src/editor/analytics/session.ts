import { DEFAULT_LIGHTING, lightingBucket } from '#shared/rooms/lighting';
import type { Component } from '#shared/rooms/manifest';
import type { Placement } from '#shared/rooms/names';
import { placementOf } from '#shared/rooms/placement/regions';
import type { EditorOpenedFrom } from '#shared/rooms/stage';
import type { RoomState } from '#shared/rooms/state';
import { widgetChanges } from '#shared/rooms/widgets/edits';
import { kez } from '../../link/kez';
import { roomOf, shownPanel, useEditorStore } from '../editorStore';
import { lightSlotsOf, roomShapeOf } from './editTypes';
import { SessionTracker, type UploadFailure } from './SessionTracker';

interface About {
  characterId: string;
  openedFrom: EditorOpenedFrom;
  /** Whether the window covers the desktop. */
  surface: 'app' | 'desktop';
}

/** Don't report an editor that was closed this soon without a change. */
const THROWAWAY_SESSION_MS = 250;

type Now = ReturnType<typeof useEditorStore.getState>;

class Session {
  readonly tracker = new SessionTracker();
  readonly startedAt = Date.now();
  readonly placed = new Set<Placement>();

  constructor(public about: About) {}

  track(event: string, props: Parameters<typeof kez.track>[1]) {
    kez.track(event, { character_id: this.about.characterId, ...props });
  }

  fail(kind: string) {
    const { openedFrom: opened_from } = this.about;
    if (this.tracker.error(kind)) this.track('kezlink_editor_error', { kind, opened_from });
  }

  readonly follow = (now: Now, before?: Now) => {
    const { tracker } = this;
    const room = roomOf(now);
    if (room) tracker.lights = lightSlotsOf(room.manifest);
    if (now.history && now.history !== before?.history) tracker.follow(now.history);
    if (room) tracker.showPanel(shownPanel(now));
    if (now.status === 'failed') this.fail('load_failed');
    if (now.status === 'open' && now.packs.length === 0) this.fail('no_packs');
    if (before?.saving !== 'saving' || now.saving === 'saving') return;
    tracker.count(now.saving === 'failed' ? 'save_failures' : 'saves');
    if (now.saving === 'failed') this.fail('save_failed');
    else this.trackSaved(before.history?.saved, now.history?.saved);
  };

  /** Tracks saved changes to the widgets and the lighting. */
  private trackSaved(before?: RoomState | null, after?: RoomState | null) {
    if (!after) return;
    const { surface } = this.about;
    for (const change of widgetChanges(before?.widgets, after.widgets)) {
      this.track('kezlink_widget', {
        action: change.action,
        kind: change.kind,
        surface,
        widgets: after.widgets?.length ?? 0,
        ...(change.action === 'edited' && { changed: change.changed.toSorted().join() }),
      });
    }
    if (JSON.stringify(before?.lighting) === JSON.stringify(after.lighting)) return;
    const { brightness, dim, warmth, character } = after.lighting ?? DEFAULT_LIGHTING;
    this.track('kezlink_lighting', {
      surface,
      brightness: lightingBucket(brightness),
      dim: lightingBucket(dim),
      warmth: lightingBucket(warmth),
      character,
      reset: !after.lighting,
    });
  }

  end() {
    const duration = Math.max(0, Date.now() - this.startedAt);
    if (!this.tracker.touched && duration < THROWAWAY_SESSION_MS) return;
    const now = useEditorStore.getState();
    const room = roomOf(now);
    const { openedFrom: opened_from, surface } = this.about;
    this.track('kezlink_editor_session', {
      opened_from,
      surface,
      duration_ms: duration,
      ...this.tracker.summary(room && roomShapeOf(room.manifest, room.state), now.lastPattern),
    });
  }
}

/** The session of the open editor. */
let session: Session | null = null;

/** Starts to count the user's actions. Returns a function that ends the session and reports it. */
export function startSession(about: About): () => void {
  const newSession = new Session(about);
  session = newSession;
  newSession.follow(useEditorStore.getState());
  const stop = useEditorStore.subscribe(newSession.follow);
  return () => {
    if (session !== newSession) return;
    session = null;
    stop();
    newSession.end();
  };
}

export function noteSurface(surface: About['surface']): void {
  if (session) session.about = { ...session.about, surface };
}

/** Returns the tracker, for actions that the session can't observe. */
export const sessionTracker = (): SessionTracker | undefined => session?.tracker;

export const notePickerOpened = () => session?.tracker.count('picker_opens');

export const noteColour = (kind: 'preset' | 'custom' | 'recent') =>
  session?.tracker.count(`${kind}_color_picks`);

export function noteUpload(...[stage, reason]: ['start' | 'ok'] | ['fail', UploadFailure]): void {
  session?.tracker.count(`avatar_upload_${stage}`);
  if (!reason) return;
  session?.tracker.count(`avatar_fail_${reason}`);
  if (reason === 'import_failed') session?.fail('avatar_import_failed');
}

/** Tracks the first time that the user places an item of each kind. */
export function notePlacement(component: Component): void {
  const cls = placementOf(component);
  if (!session || session.placed.has(cls)) return;
  session.placed.add(cls);
  session.track('kezlink_placement_guide', { mode: 'outline', cls, placed: true });
}

/** Tracks another event of the editor, such as a step of the guided setup. */
export const trackRoomEvent = (event: string, props: Parameters<typeof kez.track>[1]) =>
  session?.track(event, props);

export const sessionAbout = () => session?.about;
