import { z } from 'zod';
import { CHAT_LANGUAGE_CODES } from './chatLanguage';
import { UI_LANGUAGES } from './i18n/languages';
import { PROVIDER_KINDS } from './models';
import { CompanionDynamicSchema, UserPreferencesSchema } from './preferences';
import { storedImage } from './storedImage';
import { THEME_NAMES } from './themes';

const byCharacter = <T extends z.ZodType>(value: T) => z.record(z.string(), value);

const characterIds = z.array(z.guid()).default([]);

/** Replaces values that had another name in older builds. */
const renamed = <T extends z.ZodType>(names: Record<string, string>, schema: T) =>
  z.preprocess(
    (value) => (typeof value === 'string' && Object.hasOwn(names, value) ? names[value] : value),
    schema,
  );

const pixels = (min: number, max: number) => z.int().min(min).max(max);

/**
 * The settings of a profile. Each key is checked by itself, so a bad value affects only that key.
 * Therefore every key is optional or has a default.
 */
export const UserConfigSchema = z.object({
  // Identity
  mc_username: z.string().default(''),
  preferred_name: z.string().default(''),
  /**
   * The name that the account already has. A different `preferred_name` still has to be uploaded.
   */
  account_name: z.string().default(''),
  /** When the user last changed `preferred_name` on this computer, by the service's clock. */
  name_changed_at: z.string().default(''),
  profile_picture: storedImage('profile_picture').default(null),
  has_been_welcomed: z.boolean().default(false),
  user_profile: UserPreferencesSchema.prefault({}),

  // Model access
  provider: z.enum(PROVIDER_KINDS).default('anthropic'),
  provider_config: z.record(z.string(), z.unknown()).default({}),
  ai_backend_kind: z.enum(['local', 'cloud-proxy']).default('local'),
  /** Signing in may replace a default, but never the user's choice. */
  ai_backend_kind_source: z.enum(['default', 'user']).default('default'),
  vision_mode: renamed(
    { passive: 'continuous', active: 'continuous' },
    z.enum(['off', 'on-demand', 'continuous']),
  ).default('on-demand'),
  web_search_provider: z
    .enum(['auto', 'brave', 'tavily', 'serper', 'ddg', 'bing', 'wikipedia'])
    .optional(),
  /** A credential. It is kept in secret storage, not in the settings file. */
  web_search_api_key: z.string().optional(),
  spend_alert_enabled: z.boolean().optional(),
  spend_alert_usd: z.number().positive().max(100_000).optional(),
  spend_alert_fired_month: z
    .string()
    .regex(/^\d{4}-\d{2}$/)
    .optional(),
  spend_alert_fired_usd: z.number().optional(),

  // Languages
  /** The language that companions speak, not the interface's. */
  chat_language: z.enum(CHAT_LANGUAGE_CODES).optional(),
  ui_language: z.enum(UI_LANGUAGES).optional(),
  /** The user chose `ui_language` in this profile. A sign-in takes the choice along. */
  ui_language_chosen: z.boolean().optional(),

  // Voice calls
  call_captions: z.boolean().default(false),
  call_convo_starters: z.boolean().default(true),
  /** `true` shows the companion's scene on a call, `false` the tiles. */
  call_backdrop: byCharacter(z.boolean()).optional(),

  // Speech engines
  stt_engine: z.enum(['scribe', 'whisper', 'sensevoice']).optional(),
  stt_local_fallback: z.boolean().optional(),
  tts_engine: z.enum(['elevenlabs', 'local', 'kez']).optional(),
  local_tts_model: z.enum(['fast', 'kokoro', 'fish']).optional(),
  cloud_tts_provider: z.enum(['kez', 'fish']).optional(),
  fish_voice_overrides: byCharacter(
    z.object({
      id: z.string().regex(/^[0-9a-f]{32}$/),
      name: z.string().max(120),
      speed: z.number().min(0.5).max(2).optional(),
    }),
  ).optional(),

  // Avatar and overlays
  /** Replaced by `avatar_mode`. Read only while that is missing. */
  call_overlay_enabled: z.boolean().default(false),
  avatar_mode: z.enum(['off', 'activity', 'always']).optional(),
  avatar_prefs: byCharacter(
    z.object({
      frame: z.enum(['circle', 'square']).optional(),
      always_bright: z.boolean().optional(),
      tab: z.enum(['static', 'live2d']).optional(),
      avatar_id: z.string().max(64).optional(),
    }),
  ).optional(),
  avatar_overlay: z
    .object({
      size: pixels(48, 1024),
      width: pixels(48, 1024).optional(),
      x: z.int().optional(),
      y: z.int().optional(),
      /** The framing of each avatar. The offset is in fractions of the tile. */
      cameras: byCharacter(
        z.object({
          zoom: z.number().min(0.5).max(8),
          x: z.number().min(-1.5).max(1.5),
          y: z.number().min(-1.5).max(1.5),
        }),
      ).optional(),
    })
    .optional(),
  avatar_in_captures: z.boolean().optional(),
  avatar_captions: z
    .object({
      enabled: z.boolean(),
      x: z.int().optional(),
      y: z.int().optional(),
      width: pixels(160, 1600).optional(),
      height: pixels(60, 800).optional(),
      font_size: pixels(12, 48).optional(),
    })
    .optional(),

  // Interface
  theme_mode: renamed(
    { dark: 'midnight', light: 'ice' },
    z.enum(['system', ...THEME_NAMES]),
  ).default('system'),
  background_image: storedImage('background_image').default(null),
  background_opacity: z.number().min(0).max(1).optional(),
  background_brightness: z.number().min(0.2).max(1).optional(),
  realistic_typing: z.boolean().default(true),
  chat_panel_hidden: z.boolean().default(false),
  dev_console_visible: z.boolean().default(false),
  linuxBasicTextWarnDismissed: z.boolean().default(false),
  advanced_updates: z.boolean().default(false),
  tutorial_state: z
    .object({ step: z.string(), characterId: z.string().nullable() })
    .nullable()
    .optional(),

  // Companions library
  /** When companions were created, for the daily limit. */
  creation_times: z.array(z.string()).optional(),
  added_default_ids: characterIds,
  added_world_ids: characterIds,
  removed_default_ids: characterIds,
  /** The ranked dynamics that companions generated on this device already have. */
  dynamics_granted: z.array(CompanionDynamicSchema).default([]),

  // Games
  hide_vanilla_host_warning: z.boolean().optional(),
  hide_modded_host_warning: z.boolean().optional(),
  skin_setup_pending: z.boolean().default(false),
  mc_setup_dismissed: z.boolean().optional(),
  draw_intro_done: z.boolean().optional(),
  chess_elo_offsets: byCharacter(z.int()).optional(),
  total_playtime_ms: z.int().min(0).default(0),
  /** From an early build. Kept so that its files load. */
  dst_port: z.int().min(1024).max(65_535).optional(),
  dst_survivor: byCharacter(
    z.object({
      prefab: z.string().min(1).max(32),
      source: z.enum(['auto', 'user']).default('auto'),
      reason: z.string().max(400).optional(),
    }),
  ).optional(),
  /** Checked against the game's tables when it is used. */
  stardew_appearance: byCharacter(
    z.object({
      gender: z.string().max(16),
      skin: z.int(),
      hair: z.int(),
      hairColor: z.string().max(16),
      eyeColor: z.string().max(16),
      shirt: z.int(),
      pants: z.int(),
      pantsColor: z.string().max(16),
      accessory: z.int(),
      source: z.enum(['auto', 'user']).default('auto'),
      version: z.int().optional(),
    }),
  ).optional(),

  // Room
  /** The companion whose room is the desktop wallpaper. */
  kezlink_moved_in: z
    .object({ character_id: z.guid(), moved_in_at: z.int().min(0) })
    .nullable()
    .optional(),
  kezlink_deafened: z.boolean().optional(),

  // Analytics
  analytics_opt_out: z.boolean().optional(),
  analytics_install_id: z.guid().optional(),

  // Stamps of the main process
  added_defaults_backfilled: z.boolean().default(false),
  defaults_to_world_migrated: z.boolean().default(false),
  total_playtime_backfilled: z.boolean().default(false),
  schema_version: z.int().min(0).optional(),
});

export type UserConfig = z.infer<typeof UserConfigSchema>;
/** The source of the models: the hosted service, or the user's own. */
export type BackendKind = UserConfig['ai_backend_kind'];
