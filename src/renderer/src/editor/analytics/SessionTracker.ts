import type { SlotId } from '#shared/rooms/names';
import { CODE_PATTERN_IDS, PLAIN_PATTERN } from '#shared/rooms/patterns/definitions';
import type { RoomState } from '#shared/rooms/state';
import { TOGETHER_COUNTS } from '#shared/rooms/together';
import { type History, isDirty } from '../history';
import type { PanelId } from '../panelNames';
import { classifyEdit, type EditType, type RoomShape } from './editTypes';

export type UploadFailure = 'not_zip' | 'too_big' | 'import_failed';

/**
 * Counts that are only reported if the companion took part. The main process counts some of them.
 */
const ALL_TOGETHER_COUNTS = [
  ...TOGETHER_COUNTS,
  'talk_messages',
  'her_edits_undone',
  'her_edits_tried',
  'talk_blocked',
] as const;

const ALWAYS_REPORTED = [
  'edits',
  'undos',
  'saves',
  'save_failures',
  'avatar_upload_start',
  'avatar_upload_ok',
  'avatar_upload_fail',
  'preset_color_picks',
  'custom_color_picks',
  'recent_color_picks',
  'picker_opens',
] as const;

type Count =
  | (typeof ALWAYS_REPORTED)[number]
  | (typeof ALL_TOGETHER_COUNTS)[number]
  | `panel_${PanelId}`
  | `edit_${EditType}`
  | `avatar_fail_${UploadFailure}`;

const KNOWN_PATTERNS = [PLAIN_PATTERN, ...CODE_PATTERN_IDS, 'ditsy', 'leaves', 'clouds', 'sakura'];

/** Counts the user's actions while the editor is open. */
export class SessionTracker {
  private readonly counts = new Map<Count, number>();
  private readonly errors = new Set<string>();
  private readonly companionEdits = new WeakSet<RoomState>();
  private startPreset: string | null = null;
  private firstPanel: PanelId | null = null;
  private panel: PanelId | null = null;
  private before: History | null = null;
  private together: { onCall: boolean } | null = null;
  lights: ReadonlySet<SlotId> = new Set();

  /** Whether the user has done anything. */
  get touched() {
    return this.counts.size > 0;
  }

  count(key: Count) {
    this.counts.set(key, (this.counts.get(key) ?? 0) + 1);
  }

  /** Notes an error. Returns whether it is the first of its kind. */
  error(kind: string) {
    if (this.errors.has(kind)) return false;
    this.errors.add(kind);
    return true;
  }

  openedTogether(onCall: boolean) {
    this.together = { onCall: onCall || this.together?.onCall === true };
  }

  /** Notes that the companion has made this version of the room, not the user. */
  markCompanionEdit(room: RoomState) {
    this.companionEdits.add(room);
  }

  showPanel(panel: PanelId | null) {
    if (panel === this.panel) return;
    this.panel = panel;
    if (!panel) return;
    this.firstPanel ??= panel;
    this.count(`panel_${panel}`);
  }

  follow(history: History) {
    const { before } = this;
    this.before = history;
    this.startPreset ??= history.present.preset;
    if (!before || before.present === history.present) return;
    const { past, present } = history;
    if (past.length === before.past.length - 1 && present === before.past.at(-1)) {
      this.count('undos');
    } else if (
      past !== before.past &&
      past.at(-1) === before.present &&
      !this.companionEdits.has(present)
    ) {
      const types = classifyEdit(before.present, present, this.lights);
      if (types.length > 0) this.count('edits');
      for (const type of types) this.count(`edit_${type}`);
    }
  }

  summary(shape: RoomShape | null, lastPattern: string | null) {
    const dirty = this.before !== null && isDirty(this.before);
    const saved = this.counts.has('saves') ? 'saved' : 'no_changes';
    const reported = [...ALWAYS_REPORTED, ...(this.together ? ALL_TOGETHER_COUNTS : [])];
    return {
      preset: this.startPreset,
      preset_end: this.before?.present.preset ?? null,
      first_panel: this.firstPanel,
      panels_opened: [...this.counts]
        .filter(([key]) => key.startsWith('panel_'))
        .reduce((sum, [, count]) => sum + count, 0),
      dirty_at_close: dirty,
      outcome: dirty ? 'discarded' : saved,
      errors: this.errors.size,
      ...(this.together && { together: true, on_call_at_open: this.together.onCall }),
      ...Object.fromEntries(reported.map((key) => [key, 0])),
      ...Object.fromEntries(this.counts),
      ...(shape && {
        patterned_at_close: shape.patterned,
        accents_at_close: shape.accents,
        cycling_lights_at_close: shape.cycling,
        particle_parts_at_close: shape.particles,
        particles_on: shape.particles > 0,
        custom_colors_at_close: shape.customColors,
        widgets_at_close: shape.widgets,
        lighting_at_close: shape.lit,
      }),
      ...(lastPattern && {
        last_pattern: KNOWN_PATTERNS.includes(lastPattern) ? lastPattern : 'other',
      }),
    };
  }
}
