import { release } from 'node:os';
import { app } from 'electron';
import type { PostHog } from 'posthog-node';
import type { UserConfig } from '#shared/config';
import { normalizeUiLanguage } from '#shared/i18n/languages';
import { DEFAULT_MODELS } from '#shared/models';
import { loadConfig, onConfigChanged, updateConfig } from '../config/store';
import { paths } from '../profile/paths';
import { getActiveScope } from '../profile/scope';
import {
  analyticsSendAllowed,
  type BuildChannel,
  bakedChannel,
  devAnalyticsFlag,
  resolveChannel,
} from '../run/buildChannel';
import { analyticsDeviceId, deviceRolloutBucket, getDeviceId } from '../run/deviceId';
import { processSessionId } from '../run/sessionId';
import { onProgramEnd } from '../service/endings';
import { logger } from '../service/log';
import { fileTroubles } from '../storage/troubles';
import { setCrashRedactNames } from './crashLog';
import { surfaceErrorClass } from './errorClass';
import { type Props, personPropsFor, sanitize, sanitizeDiagnostic } from './eventProps';
import { mayMerge } from './mergedIdentities';
import { patientFetch } from './patientFetch';
import { providerProps } from './providerProps';
import { currentSurface, noteSurface, surfaceForEvent } from './surfaces';

const CLIENT_TAG = 'desktop-app';
const HELD_MAX = 200;
const FLUSH_EVERY_MS = 10_000;
const ANALYTICS_SHUTDOWN_TIMEOUT_MS = 2500;
const THROTTLE_MS = 300_000;
const THROTTLE_MAX_KEYS = 200;

/** Settings that are part of events, or that allow them. */
const TRACKED_SETTINGS = [
  'analytics_opt_out',
  'ai_backend_kind',
  'mc_username',
  'preferred_name',
  'provider',
  'provider_config',
  'ui_language',
] as const;

interface HeldEvent {
  scope: string;
  event: string;
  props: Props;
  at: number;
}

const startedAt = Date.now();
const device: { id: string | null; bucket: number | null } = { id: null, bucket: null };
let channel: BuildChannel = 'dev';
let client: PostHog | null = null;
let signedInUserId: string | null = null;
/** The settings of each profile, once read. Nothing is sent before the user's choice is known. */
const profiles = new Map<string, UserConfig>();
/** Profiles that opted out in this run, even if the choice couldn't be stored. */
const refused = new Set<string>();
/** The profile that was open when settings were last read. */
let followedScope: string | null = null;
/** Events that wait for the user's choice, or `null` if no client can send them. */
let held: HeldEvent[] | null = [];
let quitCaptured = false;

/** Starts to send events, unless this build sends none or the user has opted out. */
export async function startAnalytics(): Promise<void> {
  channel = resolveChannel({
    packaged: app.isPackaged,
    baked: bakedChannel(),
    version: app.getVersion(),
  });
  const rawId = await getDeviceId();
  device.id = analyticsDeviceId(rawId);
  device.bucket = deviceRolloutBucket(rawId);
  onConfigChanged(TRACKED_SETTINGS, openProfile);
  client = await createClient();
  if (!client) held = null;
  // Events from before the profile was known belong to the one that is open now.
  for (const event of held ?? []) event.scope = getActiveScope();
  await followAnalyticsProfile();
  if (client) {
    const config = openConfig();
    const optedOut = config ? isOptedOut(getActiveScope()) : 'unknown';
    const backend = config?.ai_backend_kind;
    logger.info(`analytics: ready (opt_out=${optedOut}, backend=${backend}, channel=${channel})`);
  }
  onProgramEnd('sessions', 'quit record', captureAppQuit);
  onProgramEnd('analytics', 'analytics', shutdownAnalytics);
}

async function createClient(): Promise<PostHog | null> {
  const key = process.env.POSTHOG_KEY?.trim() || process.env.KEZ_BUILD_POSTHOG_KEY || '';
  const host = process.env.POSTHOG_HOST?.trim() || process.env.KEZ_BUILD_POSTHOG_HOST;
  if (!key.startsWith('phc_')) {
    logger.info('analytics: no ingestion key configured — analytics disabled');
    return null;
  }
  if (!analyticsSendAllowed(channel, devAnalyticsFlag(process.env))) {
    logger.info(`analytics: ${channel} build, nothing is sent (set KEZ_ANALYTICS_DEV=1 to send)`);
    return null;
  }
  try {
    const { PostHog } = await import('posthog-node');
    const created = new PostHog(key, {
      host,
      flushAt: 20,
      flushInterval: FLUSH_EVERY_MS,
      // `client` is `null` during the shutdown, and the last request must not wait.
      fetch: patientFetch(FLUSH_EVERY_MS, () => client === null),
    });
    return created;
  } catch (error) {
    logger.warn(`analytics: client init failed: ${(error as Error).message}`);
    return null;
  }
}

/** Reads the open profile's settings. Until then, events are held back. */
export async function followAnalyticsProfile(): Promise<void> {
  const isOffInLast = followedScope !== null && isOptedOut(followedScope);
  followedScope = getActiveScope();
  try {
    openProfile(await (isOffInLast ? passOnOptOut(followedScope) : loadConfig()));
  } catch (error) {
    logger.warn(`analytics: config init failed: ${(error as Error).message}`);
    held?.splice(0);
  }
}

/** Turns analytics off in a profile, unless the user has already chosen there. */
async function passOnOptOut(scope: string): Promise<UserConfig> {
  const wasRefused = refused.has(scope);
  // Send nothing while the settings are read.
  refused.add(scope);
  const config = await updateConfig(
    ({ analytics_opt_out = true, ...rest }) => ({ ...rest, analytics_opt_out }),
    { scope },
  );
  if (!config.analytics_opt_out && !wasRefused) refused.delete(scope);
  return config;
}

function openProfile(config: UserConfig): void {
  setCrashRedactNames([config.mc_username, config.preferred_name]);
  // If the settings can't be read, their defaults don't show the user's choice.
  if (fileTroubles().includes(paths.configPath())) return;
  const scope = getActiveScope();
  profiles.set(scope, config);
  if (!client) return;
  // Drop events of other profiles: their users may have opted out.
  const due = held?.splice(0).filter((event) => event.scope === scope) ?? [];
  for (const { event, props, at } of due) send(event, props, at);
}

const isOptedOut = (scope: string): boolean =>
  refused.has(scope) || profiles.get(scope)?.analytics_opt_out === true;

const openConfig = () => profiles.get(getActiveScope());

/**
 * Whether neither the open profile nor the signed-in account has opted out. They differ right after
 * a sign-in or sign-out.
 */
const maySend = (): boolean =>
  ![getActiveScope(), signedInUserId ?? getActiveScope()].some(isOptedOut);

/** Records an event. Never throws. `props` must not contain texts that anyone wrote. */
export function capture(event: string, props: Props = {}): void {
  noteSurface(surfaceForEvent(event));
  if (client && openConfig()) send(event, props);
  else if (held && held.length < HELD_MAX)
    held.push({ scope: getActiveScope(), event, props: { ...props }, at: Date.now() });
}

function send(event: string, props: Props, at?: number): void {
  const clean = sanitize(props);
  deliver(event, { ...commonProps(), ...clean, ...personPropsFor(event, clean) }, at);
}

function deliver(event: string, properties: object, at?: number): void {
  const config = openConfig();
  if (!client || !config || !maySend()) return;
  const distinctId = signedInUserId ?? anonymousId(config);
  if (!distinctId) return;
  try {
    const timestamp = at === undefined ? undefined : new Date(at);
    client.capture({ distinctId, event, properties, timestamp });
  } catch (error) {
    logger.warn(`analytics: capture(${event}) failed: ${(error as Error).message}`);
  }
}

const anonymousId = (config: UserConfig) => config.analytics_install_id || device.id || '';

function commonProps() {
  const config = openConfig();
  const onboarded = Boolean(config?.preferred_name.trim());
  const kind = config?.ai_backend_kind ?? 'local';
  const client = CLIENT_TAG;
  const app_version = app.getVersion();
  const os = process.platform;
  const backend = !onboarded && kind === 'local' ? 'unset' : kind;
  const ui_language = normalizeUiLanguage(config?.ui_language);
  const provider = config && providerProps(kind, onboarded, config, DEFAULT_MODELS);
  return {
    client,
    app_version,
    os,
    arch: process.arch,
    os_release: release(),
    backend,
    is_cloud: kind === 'cloud-proxy',
    ui_language,
    channel,
    packaged: app.isPackaged,
    device_id: device.id,
    rollout_bucket: device.bucket,
    $session_id: processSessionId(),
    ...provider,
    $set: {
      client,
      app_version,
      os,
      backend,
      ui_language,
      channel,
      ai_provider: provider?.ai_provider,
      ...(device.id && { device_id: device.id }),
    },
  };
}

/** Sends a diagnostic at once. It may have longer texts, without personal data. */
function captureDiagnostic(event: string, props: Props): void {
  deliver(event, { ...commonProps(), ...sanitizeDiagnostic(props) });
}

const sent = new Map<string, { at: number; suppressed: number }>();

/** Sends a diagnostic at most once per `windowMs` for each `key`, with the number of repeats. */
export function captureDiagnosticThrottled(
  event: string,
  key: string,
  props: Props,
  windowMs = THROTTLE_MS,
): void {
  const now = Date.now();
  const id = `${event}|${key}`;
  const last = sent.get(id);
  if (last && now - last.at < windowMs) {
    last.suppressed++;
    return;
  }
  if (!last && sent.size >= THROTTLE_MAX_KEYS) {
    for (const [old, { at }] of sent) if (now - at >= windowMs) sent.delete(old);
    const [oldest] = sent.keys();
    if (oldest !== undefined && sent.size >= THROTTLE_MAX_KEYS) sent.delete(oldest);
  }
  sent.set(id, { at: now, suppressed: 0 });
  captureDiagnostic(event, { ...props, repeat_count: (last?.suppressed ?? 0) + 1 });
}

/** Records a failure that the user saw, but only its kind. */
export function captureSurfaceError(surface: string, error: unknown, characterId?: string): void {
  captureSurfaceErrorClass(surface, surfaceErrorClass(error), characterId);
}

export function captureSurfaceErrorClass(
  surface: string,
  errorClass: string,
  characterId?: string,
): void {
  capture('surface_error', {
    surface,
    error_class: /^[a-z0-9_]{1,64}$/.test(errorClass) ? errorClass : 'invalid_class',
    ...(characterId && { character_id: characterId }),
  });
}

/**
 * Sends events as `userId` from now on. Earlier anonymous events join the account, unless they
 * already belong to another one.
 */
export async function identifyUser(userId: string): Promise<void> {
  signedInUserId = userId;
  const config = openConfig();
  if (!client || !config || !maySend()) return;
  try {
    const alias = anonymousId(config);
    const isMergeable = await mayMerge(alias, userId).catch(() => false);
    if (signedInUserId !== userId) return;
    if (isMergeable) client.alias({ distinctId: userId, alias });
    const { is_cloud, app_version, device_id } = commonProps();
    client.identify({
      distinctId: userId,
      properties: {
        backend: config.ai_backend_kind,
        is_cloud,
        app_version,
        channel,
        ...(device_id && { device_id }),
      },
    });
  } catch (error) {
    logger.warn(`analytics: identify failed: ${(error as Error).message}`);
  }
}

export function resetUser(): void {
  signedInUserId = null;
}

export async function getAnalyticsOptOut(): Promise<boolean> {
  const scope = getActiveScope();
  return (await loadConfig()).analytics_opt_out === true || refused.has(scope);
}

/** Opting out applies at once. Opting in applies once it is stored. */
export async function setAnalyticsOptOut(optOut: boolean): Promise<void> {
  const scope = getActiveScope();
  if (optOut) refused.add(scope);
  else refused.delete(scope);
  await updateConfig((config) => ({ ...config, analytics_opt_out: optOut }));
}

/** Ends an opt-out, for users who accept the terms. Otherwise stores nothing: they chose nothing. */
export async function undoAnalyticsOptOut(): Promise<void> {
  if (await getAnalyticsOptOut()) await setAnalyticsOptOut(false);
}

function captureAppQuit(): void {
  if (quitCaptured) return;
  quitCaptured = true;
  capture('app_quit', {
    session_ms: Math.max(0, Date.now() - startedAt),
    last_surface: currentSurface() ?? 'none',
  });
}

async function shutdownAnalytics(): Promise<void> {
  const closingClient = client;
  client = null;
  held = null;
  await closingClient?.shutdown(ANALYTICS_SHUTDOWN_TIMEOUT_MS);
}
