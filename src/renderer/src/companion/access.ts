import { isBuiltIn } from '#shared/builtIns';
import type { Character } from '#shared/character';
import type { ProfileTab } from '../stores/places';

/** The origin of a companion: the program, another user, Kez's casting, or the user. */
export type ProfileKind = 'builtin' | 'world' | 'awakened' | 'custom';

export function profileKind(
  companion: Pick<Character, 'is_default' | 'owner' | 'kind'>,
  userId: string | null,
): ProfileKind {
  if (isBuiltIn(companion)) return 'builtin';
  if (companion.owner && companion.owner !== userId) return 'world';
  return companion.kind === 'custom' ? 'custom' : 'awakened';
}

/** The sections of a companion's page, each with its rows in order. */
const SECTIONS = {
  look: ['card_image', 'avatar', 'floating_avatar'],
  voice: ['voice'],
  personality: ['about', 'persona', 'knowledge'],
  games: ['skin', 'chess', 'dst'],
  sharing: ['public', 'others_hear'],
  razodadad: ['desktop_room', 'room', 'idle_lines', 'intro'],
  danger: ['reset_memory', 'unbind'],
} as const;
type Section = keyof typeof SECTIONS;
export type RowKey = (typeof SECTIONS)[Section][number];

type Tabs = Partial<Record<ProfileTab, readonly Section[]>>;
const OWN_TABS = {
  look: ['look'],
  voice: ['voice'],
  personality: ['personality'],
  games: ['games'],
  razodadad: ['razodadad'],
  more: ['sharing', 'danger'],
} as const satisfies Tabs;
const FOREIGN_TABS = {
  overview: [],
  settings: ['look', 'personality', 'games'],
  razodadad: ['razodadad'],
  more: ['sharing', 'danger'],
} as const satisfies Tabs;

/** A locked row shows its value and why it can't be changed. */
type RowAccess = 'edit' | 'locked' | 'hidden';
export type ProfileAccess = Readonly<Record<RowKey, RowAccess>>;

interface AccessInput {
  kind: ProfileKind;
  /** Always true for the user's own companions. */
  inLibrary: boolean;
  /** The companion has a voice from the user's own account. */
  ownVoice: boolean;
  /** Missing if this computer can't show rooms on the desktop. */
  room?: { movedInHere: boolean };
}

/** Returns which rows the user can see and change. */
export function profileAccess({ kind, inLibrary, ownVoice, room }: AccessInput): ProfileAccess {
  const ifOwn = isOwn(kind) ? 'edit' : 'hidden';
  const unlessAwakened = kind === 'awakened' ? 'locked' : ifOwn;
  const ifInLibrary = inLibrary ? 'edit' : 'hidden';
  const ifHasRoom = room ? ifInLibrary : 'hidden';
  return {
    card_image: ifOwn,
    avatar: ifInLibrary,
    floating_avatar: ifInLibrary,
    voice: unlessAwakened,
    about: unlessAwakened,
    persona: unlessAwakened,
    knowledge: ifInLibrary,
    skin: ifOwn,
    chess: unlessAwakened,
    dst: ifInLibrary,
    public: ifOwn,
    others_hear: ownVoice ? unlessAwakened : 'hidden',
    desktop_room: ifHasRoom,
    room: ifHasRoom,
    idle_lines: room?.movedInHere ? ifHasRoom : 'hidden',
    intro: ifHasRoom,
    reset_memory: ifInLibrary,
    unbind: ifInLibrary,
  };
}

export const isOwn = (kind: ProfileKind): boolean => kind === 'custom' || kind === 'awakened';

/** Rows under one title. Without a `section`, the tab's name is the title. */
interface RowGroup {
  section: 'sharing' | 'danger' | null;
  rows: RowKey[];
}

export interface TabLayout {
  tab: ProfileTab;
  groups: RowGroup[];
}

/**
 * Returns the tabs of a companion's page. Leaves out rows that `isShown` rejects, and empty tabs.
 */
export function profileTabs(kind: ProfileKind, isShown: (row: RowKey) => boolean): TabLayout[] {
  const tabs: Partial<Record<ProfileTab, readonly Section[]>> = isOwn(kind)
    ? OWN_TABS
    : FOREIGN_TABS;
  const rowsOf = (section: Section) => SECTIONS[section].filter(isShown);
  return Object.entries(tabs).flatMap(([name, sections]) => {
    const tab = name as ProfileTab;
    const all: RowGroup[] =
      tab === 'more'
        ? (['sharing', 'danger'] as const).map((section) => ({ section, rows: rowsOf(section) }))
        : [{ section: null, rows: sections.flatMap(rowsOf) }];
    const groups = all.filter(({ rows }) => rows.length > 0);
    return groups.length > 0 || tab === 'overview' ? [{ tab, groups }] : [];
  });
}
