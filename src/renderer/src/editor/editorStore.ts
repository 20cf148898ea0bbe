import { addItem } from '#shared/rooms/edits';
import type { Box, RoomManifest } from '#shared/rooms/manifest';
import type { SlotId } from '#shared/rooms/names';
import type { RoomPack, RoomPayload } from '#shared/rooms/pack';
import { defaultRoomState, keepDesktop, type RoomState, sameState } from '#shared/rooms/state';
import { resolveRoomTime } from '#shared/rooms/time';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { kezlinkResolver, type Resolve } from '../room/draw/files';
import { keepRoom, keptRoom } from './drafts';
import { followItem } from './followItem';
import {
  commitEdit,
  createHistory,
  endGesture,
  type History,
  isDirty,
  markSaved,
  undo,
} from './history';
import type { PanelId } from './panelNames';
import {
  type Guide,
  guideFor,
  guideStepsFor,
  type LoginStep,
  SETUP,
  stepIn,
  withoutSetup,
} from './setup';
import { slotGroup } from './slots';

export interface EditorPack extends RoomPack {
  resolve: Resolve;
}

/** An item being dragged, and the place where it would land. */
export interface CarriedItem {
  index: number;
  x: number;
  y: number;
  /** The index of the surface below it, or -1. */
  surface: number;
  /** "pressed" until the drag begins, "dropped" until the room is drawn with the item again. */
  phase: 'pressed' | 'lifted' | 'dropped';
}

interface EditorState {
  characterId: string | null;
  status: 'loading' | 'open' | 'failed';
  packs: EditorPack[];
  history: History | null;
  /** The panel that the user opened on the rail or by clicking a piece. */
  panel: PanelId | null;
  /** The slot to scroll to in the panel. Raise `count` to scroll there again. */
  section: { slot: SlotId; count: number; smooth: boolean } | null;
  /** The selected item's index in the room's list. */
  item: number | null;
  /** The id of the selected widget. */
  widget: string | null;
  carried: CarriedItem | null;
  saving: 'idle' | 'saving' | 'failed';
  /** Shows the question whether to leave without saving. */
  asksToLeave: boolean;
  /** The user chose to discard the unsaved changes. */
  isDiscarded: boolean;
  /** The guided setup, while it runs. */
  guide: Guide | null;
  login: LoginStep | null;
  /** The pattern chosen last, for analytics. */
  lastPattern: string | null;
  close: () => void;
}

const CLOSED: EditorState = {
  characterId: null,
  status: 'loading',
  packs: [],
  history: null,
  panel: null,
  section: null,
  item: null,
  widget: null,
  carried: null,
  saving: 'idle',
  asksToLeave: false,
  isDiscarded: false,
  guide: null,
  login: null,
  lastPattern: null,
  close: () => {},
};

/** The state of the open editor. */
export const useEditorStore = profileStore<EditorState>(CLOSED);
const { getState: get, setState: set } = useEditorStore;

/** Changes the history. The same item stays selected or carried, even at a new index. */
function setHistory(history: History, changes: Partial<EditorState> = {}): void {
  set((now) => {
    const { history: before, item, carried } = now;
    if (!before || before.present === history.present) return { ...changes, history };
    const follow = (index: number) =>
      followItem(before.present.items, history.present.items, index);
    const carriedTo = carried && follow(carried.index);
    return {
      ...changes,
      history,
      item: item === null ? null : follow(item),
      carried: carriedTo === null ? null : { ...(carried as CarriedItem), index: carriedTo },
    };
  });
}

/** Changes the room. Changes with the same `gesture`, such as one drag, are undone together. */
export function edit(change: (room: RoomState) => RoomState, gesture?: string | null): void {
  const { history, saving } = get();
  if (!history) return;
  setHistory(commitEdit(history, change(history.present), gesture));
  if (saving === 'failed') set({ saving: 'idle' });
}

export function endEditGesture(): void {
  const { history } = get();
  if (history) setHistory(endGesture(history));
}

export function undoEdit(): void {
  const { history } = get();
  if (history) setHistory(undo(history));
}

/** Adds a change by the companion as a separate step, or to the step that led to `continued`. */
export function commitCompanionEdit(room: RoomState, continued?: RoomState): void {
  endEditGesture();
  const { history } = get();
  if (history && history.present === continued) setHistory({ ...history, present: room });
  else edit(() => room);
}

/** Undoes the step that led to this version, or returns false if the room has changed since. */
export function undoIf(room: RoomState): boolean {
  if (get().history?.present !== room) return false;
  undoEdit();
  return true;
}

/** Returns the first version to show. A companion without a room starts with the first pack's. */
function roomToEdit({ state, saved }: RoomPayload, packs: readonly EditorPack[]) {
  const stored = saved ? withoutSetup(state) : null;
  const pack = packs.find(({ id }) => id === state.preset);
  const { time, avatar } = state;
  const room =
    (pack && stored) ??
    keepDesktop(state, { ...defaultRoomState((pack ?? packs[0])?.id), time, avatar });
  return { stored, room, guide: pack && saved ? guideFor(pack.manifest, state) : null };
}

const readRoom = (characterId: string) =>
  inProfile(Promise.all([kez.kezlinkPacks(), kez.kezlinkRoomGet(characterId)]));

const hasUnsaved = () => {
  const { history, isDiscarded } = get();
  return history !== null && !isDiscarded && isDirty(history);
};

/** Opens a companion's room, with the unsaved changes of the last time. */
export async function openRoom(characterId: string, close: () => void): Promise<void> {
  if (get().characterId === characterId && hasUnsaved()) {
    set({ close, asksToLeave: false });
    return;
  }
  set({ ...CLOSED, characterId, close });
  const isOver = () => get().close !== close;
  try {
    const [installedPacks, payload] = await readRoom(characterId);
    if (isOver()) return;
    const packs = installedPacks.map((pack) => ({ ...pack, resolve: kezlinkResolver(pack) }));
    if (packs.length === 0) return set({ status: 'open' });
    const { stored, room, guide } = roomToEdit(payload, packs);
    const history = createHistory(room, stored);
    const draft = keptRoom(characterId, packs);
    set({ status: 'open', packs, guide, history: draft ? commitEdit(history, draft) : history });
  } catch (error) {
    // Don't open an empty room after an error: saving it would overwrite hers.
    console.warn('[kezlink editor] the room did not load:', error);
    if (!isOver()) set({ status: 'failed' });
  }
}

/** Store unsaved changes this long after a step, in case the program crashes. */
const KEEP_AFTER_MS = 400;
let keeping: ReturnType<typeof setTimeout>;
useEditorStore.subscribe(({ history }, before) => {
  if (history === before.history) return;
  clearTimeout(keeping);
  keeping = setTimeout(keepUnsaved, KEEP_AFTER_MS);
});

/** Stores the unsaved changes for the next time that the room is opened. */
export function keepUnsaved(): void {
  clearTimeout(keeping);
  const { characterId, history } = get();
  if (characterId && history) keepRoom(characterId, hasUnsaved() ? history.present : null);
}

/** Shows changes by the companion or another window, unless the user has unsaved changes. */
async function reloadRoom(): Promise<void> {
  const { characterId, history: before } = get();
  if (!characterId || !before || isDirty(before)) return;
  const { state, saved } = await inProfile(kez.kezlinkRoomGet(characterId));
  const { characterId: currentId, history } = get();
  if (!saved || currentId !== characterId || !history || isDirty(history)) return;
  const room = withoutSetup(state);
  // This editor's own saves are reported too. They must not clear the history.
  if (!sameState(room, history.present)) setHistory(createHistory(room));
}

kez.onKezlinkRoomChanged((characterId) => {
  // Ignore the error: the next change reloads the room.
  if ([get().characterId, '*'].includes(characterId)) reloadRoom().catch(() => {});
});

/** Saves the room. `setup` lists the finished steps of an unfinished guided setup. */
export async function saveRoom(setup = get().guide?.done): Promise<boolean> {
  const { characterId, history } = get();
  if (!characterId || !history) return false;
  const sent = history.present;
  set({ saving: 'saving' });
  const isOpen = () => get().characterId === characterId;
  try {
    const room = setup ? { ...sent, setup: { done: setup } } : sent;
    const { state } = await inProfile(kez.kezlinkRoomSet(characterId, room));
    const { history: latest } = get();
    if (!isOpen() || !latest) return true;
    setHistory(markSaved(latest, withoutSetup(state), sent), { saving: 'idle' });
    return true;
  } catch (error) {
    console.warn('[kezlink editor] save failed', error);
    if (isOpen()) set({ saving: 'failed' });
    return false;
  }
}

/** Closes the editor. If there are unsaved changes, asks first. */
export function requestClose(): void {
  const { history, close } = get();
  if (history && isDirty(history)) set({ asksToLeave: true });
  else close();
}

/** Closes the editor and drops the unsaved changes. */
export function discardAndClose(): void {
  set({ isDiscarded: true });
  get().close();
}

export async function saveAndClose(): Promise<void> {
  if (await saveRoom()) get().close();
}

export function selectItem(item: number | null): void {
  set(item === null ? { item } : { item, widget: null });
}

export function selectWidget(widget: string | null): void {
  set(widget === null ? { widget } : { widget, item: null });
}

/** Opens a panel, or none. Unless it is the widgets' panel, deselects the widget. */
export function openPanel(panel: PanelId | null): void {
  set(({ widget }) => ({ panel, section: null, widget: panel === 'misc' ? widget : null }));
}

/** Opens a slot's panel at its section. */
export function openSlot(slot: SlotId): void {
  const { panel: before, section } = get();
  const panel = slotGroup(slot, roomOf(get())?.manifest);
  openPanel(panel);
  set({ section: { slot, count: (section?.count ?? 0) + 1, smooth: panel === before } });
}

/** Adds an item at its usual place, or within `seen` if that place is hidden, and selects it. */
export function addItemById(id: string, seen?: Box): void {
  const room = roomOf(get());
  if (!room) return;
  const added = addItem(room.manifest, room.state, id, { within: seen });
  if (added.index < 0) return;
  edit(() => added.state);
  selectItem(added.index);
}

interface EditedRoom {
  pack: EditorPack;
  manifest: RoomManifest;
  /** The current version. */
  state: RoomState;
}

export function roomOf({ packs, history }: EditorState): EditedRoom | null {
  const state = history?.present;
  const pack = packs.find(({ id }) => id === state?.preset);
  return state && pack ? { pack, manifest: pack.manifest, state } : null;
}

/** Returns the open room. Only for components that are shown while there is one. */
export function useRoom() {
  const packs = useEditorStore((editor) => editor.packs);
  const state = useEditorStore((editor) => editor.history?.present);
  const isGuided = useEditorStore((editor) => editor.guide !== null);
  const pack = packs.find(({ id }) => id === state?.preset);
  if (!state || !pack) throw new Error('no room is open');
  return { packs, pack, manifest: pack.manifest, state, time: resolveRoomTime(state), isGuided };
}

/** Returns the steps of the guided setup for this room, and the current one. */
export function guideSteps(editor: EditorState) {
  const room = roomOf(editor);
  if (!editor.guide || !room) return null;
  const steps = guideStepsFor(room.manifest, room.state);
  const step = stepIn(steps, editor.guide.step);
  return { steps, step, at: steps.indexOf(step) };
}

/** Returns the visible panel. A guided setup chooses its own. */
export function shownPanel(editor: EditorState): PanelId | null {
  const guide = guideSteps(editor);
  return guide ? SETUP[guide.step].panel : editor.panel;
}

/** Notes the chosen pattern for analytics. */
export const notePattern = (lastPattern: string) => set({ lastPattern });
