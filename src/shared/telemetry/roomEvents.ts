import { clamp } from '../numbers';
import { ROOM_PRESET_IDS } from '../rooms/names';
import { CODE_PATTERN_IDS } from '../rooms/patterns/definitions';
import { EDITOR_OPENED_FROM } from '../rooms/stage';
import { TOGETHER_COUNTS } from '../rooms/together';
import { WIDGET_KINDS, WIDGET_SETTING_KEYS } from '../rooms/widgets/widget';

type Value = string | number | boolean | null;
type Props = Readonly<Record<string, unknown>>;
/** Returns the value in the form for analytics. `undefined` leaves the property out. */
type Read = (value: unknown, kept: Props) => Value | undefined;
type Rules = Readonly<Record<string, Read>>;

const HOUR = 3_600_000;
const COUNT_MAX = 1_000_000;

const id: Read = (value) =>
  typeof value === 'string' && /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i.test(value)
    ? value
    : null;

/** Accepts only these values. The first is the default. */
const word =
  (...values: string[]): Read =>
  (value) =>
    values.find((known) => known === value) ?? values[0];
const wordOr =
  (otherwise: string | null | undefined, values: readonly string[]): Read =>
  (value) =>
    values.find((known) => known === value) ?? otherwise;
const wordOrNull = (...values: string[]) => wordOr(null, values);
const wordIfKnown = (...values: string[]) => wordOr(undefined, values);

const flag: Read = (value) => value === true;
const boolean: Read = (value) => (typeof value === 'boolean' ? value : undefined);
const ifTrue: Read = (value) => (value === true ? true : undefined);

const upTo =
  (max: number): Read =>
  (value) => {
    const number = Number(value);
    return Number.isFinite(number) && number >= 0 ? Math.min(Math.round(number), max) : undefined;
  };
const count = upTo(COUNT_MAX);

const inTens =
  (min: number, max: number): Read =>
  (value) => {
    const number = Number(value);
    if (!Number.isFinite(number)) return 0;
    return clamp(Math.round(number / 10) * 10, min, max) || 0;
  };

const when =
  (key: string, is: (kept: unknown) => boolean, read: Read): Read =>
  (value, kept) =>
    is(kept[key]) ? read(value, kept) : undefined;

const all = (keys: readonly string[], read: Read): Rules =>
  Object.fromEntries(keys.map((key) => [key, read]));

const PANELS = ['avatar', 'room', 'fabrics', 'furniture', 'items', 'misc', 'lighting'];
const SETUP_STEPS = ['room', 'colours', 'furniture', 'extras', 'login'];
const ENTRIES = ['button', 'gear', 'tour', 'dock'];
const SYSTEMS = ['mac', 'windows', 'linux'];
const EDITS = [
  'swap_component',
  'view_change',
  'recolour',
  'remove_slot',
  'add_item',
  'move_item',
  'scale_item',
  'flip_item',
  'recolour_item',
  'layer_item',
  'delete_item',
  'preset_change',
  'time_of_day',
  'avatar_change',
  'pattern_change',
  'accent_change',
  'light_colour',
  'light_cycle',
  'widget_add',
  'widget_remove',
  'widget_edit',
  'widget_move',
  'lighting',
];
const SESSION_COUNTS = [
  'duration_ms',
  'panels_opened',
  'edits',
  'undos',
  'saves',
  'save_failures',
  'avatar_upload_start',
  'avatar_upload_ok',
  'avatar_upload_fail',
  'errors',
  'patterned_at_close',
  'accents_at_close',
  'cycling_lights_at_close',
  'particle_parts_at_close',
  'preset_color_picks',
  'custom_color_picks',
  'recent_color_picks',
  'picker_opens',
  'custom_colors_at_close',
  'widgets_at_close',
  ...PANELS.map((panel) => `panel_${panel}`),
  ...EDITS.map((edit) => `edit_${edit}`),
  'avatar_fail_not_zip',
  'avatar_fail_too_big',
  'avatar_fail_import_failed',
  ...TOGETHER_COUNTS,
  'talk_messages',
  'talk_blocked',
  'her_edits_undone',
  'her_edits_tried',
];

const changedSettings: Read = (value) => {
  const known: readonly string[] = WIDGET_SETTING_KEYS;
  const keys = typeof value === 'string' ? value.split(',') : [];
  const changed = keys.filter((key) => known.includes(key)).sort();
  return changed.length > 0 ? changed.join(',') : undefined;
};

/** The properties of each event about rooms. */
const ROOM_EVENTS: Readonly<Record<string, Rules>> = {
  kezlink_intro: {
    character_id: id,
    action: word('shown', 'completed', 'skipped', 'aborted'),
    trigger: word('first_link', 'replay'),
    style: wordOrNull('aurora'),
    mood: wordOrNull('eclipse'),
    end_on: wordOrNull('plain_dark', 'plain_light', 'room'),
    reduced_motion: flag,
    entry: wordOrNull(...ENTRIES),
    beat: wordIfKnown('tunnel', 'link', 'port', 'linked'),
    duration_bucket: wordIfKnown('lt3s', '3_6s', '6_9s', '9_12s', '12_20s', 'gt20s'),
    host: wordIfKnown('ok', 'failed', 'pending', 'none'),
  },
  kezlink_intro_link: {
    outcome: word('abandoned', 'success', 'failed'),
    trigger: word('first_link', 'replay'),
    reduced_motion: flag,
    failure: wordIfKnown(
      'offline',
      'network',
      'timeout',
      'bake_failed',
      'install',
      'http',
      'auth',
      'host',
      'error',
    ),
    lines_shown: upTo(9),
    ...all(
      [1, 2, 3, 4, 5, 6, 7, 8, 9].map((line) => `line_${line}_ms`),
      upTo(HOUR / 2),
    ),
    total_ms: upTo(HOUR / 2),
    slowest: wordIfKnown('sent', 'answered', 'running', 'baked', 'installed', 'host'),
    slowest_ms: when('slowest', Boolean, upTo(HOUR / 2)),
    anima_start: wordIfKnown(
      'checking',
      'requesting',
      'queued',
      'running',
      'downloading',
      'ready',
      'unavailable',
      'offline',
      'failed',
      'none',
    ),
    handoff: (value) => (value === 1 || value === true ? true : undefined),
  },
  kezlink_tour: {
    action: word('offered', 'sure', 'not_now', 'completed', 'dropped'),
    audience: word('existing', 'new'),
    offer_n: upTo(9),
    snoozed: boolean,
    step: wordIfKnown('offer', 'button', 'room'),
  },
  kezlink_setup: {
    character_id: id,
    action: word('started', 'resumed', 'finished', 'abandoned'),
    step: wordOrNull(...SETUP_STEPS),
    surface: wordOrNull('desktop', 'app'),
    plain: flag,
    ...all(['steps_completed', 'steps_skipped', 'steps_total'], upTo(9)),
    ms_open: upTo(24 * HOUR),
    opened_from: wordIfKnown(...EDITOR_OPENED_FROM),
  },
  kezlink_setup_step: {
    character_id: id,
    step: word(...SETUP_STEPS),
    action: word('shown', 'completed', 'skipped', 'back', 'closed'),
    resumed: flag,
    changed: boolean,
    ...all(
      ['enabled', 'kept_default', 'ok'],
      when('step', (step) => step === 'login', boolean),
    ),
    index: upTo(9),
  },
  kezlink_entry: {
    character_id: id,
    source: word(...ENTRIES),
    action: word('sheet', 'move_in', 'edit', 'move_out', 'replay_intro'),
  },
  feature_tip: {
    character_id: id,
    target: word('razodadad'),
    action: word('shown', 'opened', 'dismissed'),
  },

  kezlink_editor_session: {
    character_id: id,
    opened_from: wordOr('other', EDITOR_OPENED_FROM),
    surface: word('app', 'desktop'),
    ...all(['preset', 'preset_end'], wordOrNull(...ROOM_PRESET_IDS)),
    first_panel: wordOrNull(...PANELS),
    dirty_at_close: flag,
    outcome: word('no_changes', 'saved', 'discarded'),
    ...all(['particles_on', 'lighting_at_close'], boolean),
    together: ifTrue,
    on_call_at_open: when('together', Boolean, flag),
    last_pattern: wordIfKnown(
      'plain',
      ...CODE_PATTERN_IDS,
      'ditsy',
      'leaves',
      'clouds',
      'sakura',
      'other',
    ),
    ...all(SESSION_COUNTS, count),
  },
  kezlink_movein_sheet: {
    character_id: id,
    action: word('shown', 'confirmed', 'dismissed', 'failed'),
    reason: wordOrNull('first_room', 'swap', 'retry', 'look'),
    preset: wordOrNull(...ROOM_PRESET_IDS),
    ...all(['pick_room', 'swap', 'preset_changed'], flag),
    ...all(['blank_room', 'plain_room'], ifTrue),
    ...all(['packs_available', 'ms_open'], count),
    error_class: wordIfKnown('start_failed', 'save_failed', 'unsupported', 'error'),
    entry: wordIfKnown(...ENTRIES),
    notice: wordIfKnown('beta_v1'),
    look_origin: wordIfKnown('generated', 'uploaded', 'none'),
    look_blocked: wordIfKnown('busy_background', 'uploaded'),
    custom_image_notice: ifTrue,
  },
  razodadad_custom_image_notice_shown: { character_id: id },
  kezlink_editor_talk: { character_id: id, outcome: word('error', 'sent', 'limit') },
  // The main process reports the companion's changes. A page only reports the user's answer.
  kezlink_her_edit: {
    character_id: id,
    outcome: word('undone', 'tried'),
    surface: () => 'editor',
  },
  kezlink_widget: {
    character_id: id,
    action: word('edited', 'added', 'removed'),
    kind: word(...WIDGET_KINDS),
    surface: word('app', 'desktop'),
    changed: changedSettings,
    widgets: upTo(99),
  },
  kezlink_lighting: {
    character_id: id,
    surface: word('app', 'desktop'),
    brightness: inTens(-50, 50),
    dim: inTens(0, 90),
    warmth: inTens(-50, 50),
    ...all(['character', 'reset'], flag),
  },
  kezlink_editor_error: {
    character_id: id,
    kind: word('load_failed', 'no_packs', 'save_failed', 'avatar_import_failed'),
    opened_from: wordOr('other', EDITOR_OPENED_FROM),
  },

  kezlink_setup_call: {
    character_id: id,
    outcome: word(
      'error',
      'started',
      'consent_shown',
      'install_started',
      'installed',
      'install_failed',
      'declined',
    ),
    guided: flag,
    gate: wordIfKnown('ready', 'installing', 'consent'),
  },
  kezlink_live_hint: {
    character_id: id,
    action: word('shown', 'dismissed', 'show_desktop', 'minimized'),
    surface: word('intro_end', 'app_window'),
    os: wordOrNull(...SYSTEMS),
  },
  kezlink_minimize_windows: {
    outcome: word('failed', 'ok', 'unsupported'),
    surface: word('other', 'live_card', 'desktop_hint'),
    os: wordOrNull(...SYSTEMS),
    windows: upTo(50),
  },
  kezlink_desktop_hint: {
    character_id: id,
    action: word('shown', 'hide_windows', 'expired', 'hidden'),
    kind: word('opened', 'updated'),
    os: wordOrNull(...SYSTEMS),
  },
  kezlink_placement_guide: {
    mode: () => 'outline',
    cls: word('floor', 'surface', 'wall'),
    placed: flag,
  },
};

/** Returns the allowed properties of an event about rooms; `null` for other events. */
export function roomEventProps(event: string, props: Props): Record<string, Value> | null {
  const rules = Object.hasOwn(ROOM_EVENTS, event) && ROOM_EVENTS[event];
  if (!rules) return null;
  const kept: Record<string, Value> = {};
  for (const [key, read] of Object.entries(rules)) {
    const value = read(props[key], kept);
    if (value !== undefined) kept[key] = value;
  }
  return kept;
}
