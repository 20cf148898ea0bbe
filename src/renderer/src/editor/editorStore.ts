import { addItem } from '#shared/rooms/edits';
import type { Box, RoomManifest } from '#shared/rooms/manifest';
import type { SlotId } from '#shared/rooms/names';
import type { RoomPack, RoomPayload } from '#shared/rooms/pack';
import { defaultRoomState, keepDesktop, type RoomState, sameState } from '#shared/rooms/state';
import { resolveRoomTime } from '#shared/rooms/time';
import { kez } from '../link/kez';
import { inProfile, onProfileEnd, profileStore } from '../link/profileStore';
import { kezlinkResolver, type Resolve } from '../room/draw/files';
import { keepDraft, keptDraft } from './drafts';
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

/** An item under the pointer: where it would stand if it were let go now. */
export interface CarriedItem {
  index: number;
  x: number;
  y: number;
  /** The surface under it, or -1. */
  surface: number;
  /** A pressed item still stands in the room, and a dropped one will again with the next picture. */
  phase: 'pressed' | 'lifted' | 'dropped';
}

interface EditorState {
  characterId: string | null;
  status: 'loading' | 'open' | 'failed';
  packs: EditorPack[];
  history: History | null;
  /** The one that was chosen on the rail or by a press on the room. */
  panel: PanelId | null;
  /** The slot whose section the panel shows first; another `count` asks for it anew. */
  section: { slot: SlotId; count: number; smooth: boolean } | null;
  /** The selected item's place in the room's list. */
  item: number | null;
  /** The id of the selected widget. */
  widget: string | null;
  carried: CarriedItem | null;
  saving: 'idle' | 'saving' | 'failed';
  /** Asks whether to leave without saving. */
  asksToLeave: boolean;
  /** The user chose to lose what is unsaved. */
  isDiscarded: boolean;
  /** The guided first setup, while it runs. */
  guide: Guide | null;
  login: LoginStep | null;
  /** The pattern that was picked last, for analytics. */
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

/** The room that is being edited. */
export const useEditorStore = profileStore<EditorState>(CLOSED);
onProfileEnd(() => keepUnsaved());
const { getState: get, setState: set } = useEditorStore;

/** Changes the history; what is selected or carried stays the same thing, wherever it is now. */
function setHistory(history: History, also: Partial<EditorState> = {}): void {
  set((now) => {
    const { history: before, item, carried } = now;
    if (!before || before.present === history.present) return { ...also, history };
    const follow = (index: number) =>
      followItem(before.present.items, history.present.items, index);
    const carriedTo = carried && follow(carried.index);
    return {
      ...also,
      history,
      item: item === null ? null : follow(item),
      carried: carriedTo === null ? null : { ...(carried as CarriedItem), index: carriedTo },
    };
  });
}

/** Changes the room. What one gesture of the hand does, such as dragging a colour, is one step. */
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

/** Takes a room that she has changed, as a step of its own. */
export function commitHers(room: RoomState): void {
  endEditGesture();
  edit(() => room);
}

/** Undoes the step that led to this very room, if nothing happened since. */
export function undoIf(room: RoomState): boolean {
  if (get().history?.present !== room) return false;
  undoEdit();
  return true;
}

/** The room as the editor first shows it; a companion without one begins with the first pack's. */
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

/** Opens a companion's room. What was left unsaved there is found again. */
export async function openRoom(characterId: string, close: () => void): Promise<void> {
  if (get().characterId === characterId && hasUnsaved()) {
    set({ close, asksToLeave: false });
    return;
  }
  set({ ...CLOSED, characterId, close });
  const isOver = () => get().close !== close;
  try {
    const [known, payload] = await readRoom(characterId);
    if (isOver()) return;
    const packs = known.map((pack) => ({ ...pack, resolve: kezlinkResolver(pack) }));
    if (packs.length === 0) return set({ status: 'open' });
    const { stored, room, guide } = roomToEdit(payload, packs);
    const history = createHistory(room, stored);
    const draft = keptDraft(characterId, packs);
    set({ status: 'open', packs, guide, history: draft ? commitEdit(history, draft) : history });
  } catch (error) {
    // Taken for a new room, hers would be saved over.
    console.warn('[kezlink editor] the room did not load:', error);
    if (!isOver()) set({ status: 'failed' });
  }
}

/** So long after a step it is kept, in case that the program doesn't live to see the next one. */
const KEEP_AFTER_MS = 400;
let keeping: ReturnType<typeof setTimeout>;
useEditorStore.subscribe(({ history }, before) => {
  if (history === before.history) return;
  clearTimeout(keeping);
  keeping = setTimeout(keepUnsaved, KEEP_AFTER_MS);
});

/** Keeps what is unsaved for the next time that the room is opened. */
export function keepUnsaved(): void {
  clearTimeout(keeping);
  const { characterId, history } = get();
  if (characterId && history) keepDraft(characterId, hasUnsaved() ? history.present : null);
}

/** Shows what another window or she has made of the room, unless the user is changing it. */
async function reloadRoom(): Promise<void> {
  const { characterId, history: before } = get();
  if (!characterId || !before || isDirty(before)) return;
  const { state, saved } = await inProfile(kez.kezlinkRoomGet(characterId));
  const { characterId: now, history } = get();
  if (!saved || now !== characterId || !history || isDirty(history)) return;
  const room = withoutSetup(state);
  // Our own saving is told as well, and must not cost what can be undone.
  if (!sameState(room, history.present)) setHistory(createHistory(room));
}

kez.onKezlinkRoomChanged((characterId) => {
  // After a failure the next change tells.
  if ([get().characterId, '*'].includes(characterId)) reloadRoom().catch(() => {});
});

/** Stores the room; `setup` is what is done of a guided setup that isn't finished. */
export async function saveRoom(setup = get().guide?.done): Promise<boolean> {
  const { characterId, history } = get();
  if (!characterId || !history) return false;
  const sent = history.present;
  set({ saving: 'saving' });
  const isOpen = () => get().characterId === characterId;
  try {
    const room = setup ? { ...sent, setup: { done: setup } } : sent;
    const { state } = await inProfile(kez.kezlinkRoomSet(characterId, room));
    const { history: now } = get();
    if (!isOpen() || !now) return true;
    setHistory(markSaved(now, withoutSetup(state), sent), { saving: 'idle' });
    return true;
  } catch (error) {
    console.warn('[kezlink editor] save failed', error);
    if (isOpen()) set({ saving: 'failed' });
    return false;
  }
}

/** Closes the editor, but asks first if something would be lost. */
export function requestClose(): void {
  const { history, close } = get();
  if (history && isDirty(history)) set({ asksToLeave: true });
  else close();
}

/** Closes the editor without what is unsaved. */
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

/** Opens a panel, or none; only the widgets' own keeps a widget selected. */
export function openPanel(panel: PanelId | null): void {
  set(({ widget }) => ({ panel, section: null, widget: panel === 'misc' ? widget : null }));
}

/** Opens the panel that a slot belongs to, at its section. */
export function openSlot(slot: SlotId): void {
  const { panel: before, section } = get();
  const panel = slotGroup(slot, roomOf(get())?.manifest);
  openPanel(panel);
  set({ section: { slot, count: (section?.count ?? 0) + 1, smooth: panel === before } });
}

/** Adds an item where it usually stands, or else where it is seen, and selects it. */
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
  /** As it is shown now. */
  state: RoomState;
}

export function roomOf({ packs, history }: EditorState): EditedRoom | null {
  const state = history?.present;
  const pack = packs.find(({ id }) => id === state?.preset);
  return state && pack ? { pack, manifest: pack.manifest, state } : null;
}

/** The room that is being edited, for everything that shows only while there is one. */
export function useRoom() {
  const packs = useEditorStore((now) => now.packs);
  const state = useEditorStore((now) => now.history?.present);
  const isGuided = useEditorStore((now) => now.guide !== null);
  const pack = packs.find(({ id }) => id === state?.preset);
  if (!state || !pack) throw new Error('no room is open');
  return { packs, pack, manifest: pack.manifest, state, time: resolveRoomTime(state), isGuided };
}

/** The steps of the guided setup that the room has, and the one that shows. */
export function guideSteps(now: EditorState) {
  const room = roomOf(now);
  if (!now.guide || !room) return null;
  const steps = guideStepsFor(room.manifest, room.state);
  const step = stepIn(steps, now.guide.step);
  return { steps, step, at: steps.indexOf(step) };
}

/** The panel in sight: a guided setup shows its own. */
export function shownPanel(now: EditorState): PanelId | null {
  const guide = guideSteps(now);
  return guide ? SETUP[guide.step].panel : now.panel;
}

/** Notes the pattern that was picked, for analytics. */
export const notePattern = (lastPattern: string) => set({ lastPattern });
