import { isBuiltIn } from '#shared/builtIns';
import type { Character } from '#shared/character';
import type { ProfileTab } from '../stores/places';

/** Whose a companion is: the program's, another player's, one that Kez cast, or written by the user. */
export type ProfileKind = 'builtin' | 'world' | 'awakened' | 'custom';

export function profileKind(
  companion: Pick<Character, 'is_default' | 'owner' | 'kind'>,
  userId: string | null,
): ProfileKind {
  if (isBuiltIn(companion)) return 'builtin';
  if (companion.owner && companion.owner !== userId) return 'world';
  return companion.kind === 'custom' ? 'custom' : 'awakened';
}

/** What belongs together on a companion's page, each with its rows in order. */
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

/** A locked row shows how things stand, and why they stay so. */
type RowAccess = 'edit' | 'locked' | 'hidden';
export type ProfileAccess = Readonly<Record<RowKey, RowAccess>>;

interface AccessInput {
  kind: ProfileKind;
  /** The user's own companions always are. */
  inLibrary: boolean;
  /** Speaks with a voice of the user's own. */
  ownVoice: boolean;
  /** Absent while there are no rooms on the desktop. */
  room?: { movedInHere: boolean };
}

/** What the user may see and change of a companion. */
export function profileAccess({ kind, inLibrary, ownVoice, room }: AccessInput): ProfileAccess {
  const own = isOwn(kind) ? 'edit' : 'hidden';
  const written = kind === 'awakened' ? 'locked' : own;
  const kept = inLibrary ? 'edit' : 'hidden';
  const housed = room ? kept : 'hidden';
  return {
    card_image: own,
    avatar: kept,
    floating_avatar: kept,
    voice: written,
    about: written,
    persona: written,
    knowledge: kept,
    skin: own,
    chess: written,
    dst: kept,
    public: own,
    others_hear: ownVoice ? written : 'hidden',
    desktop_room: housed,
    room: housed,
    idle_lines: room?.movedInHere ? housed : 'hidden',
    intro: housed,
    reset_memory: kept,
    unbind: kept,
  };
}

export const isOwn = (kind: ProfileKind): boolean => kind === 'custom' || kind === 'awakened';

/** Rows under one title, or under none where the tab says it. */
interface RowGroup {
  section: 'sharing' | 'danger' | null;
  rows: RowKey[];
}

export interface TabLayout {
  tab: ProfileTab;
  groups: RowGroup[];
}

/** The tabs of a companion's page, without rows that `isShown` refuses and tabs that have none. */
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
