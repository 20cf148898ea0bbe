import { readFile } from 'node:fs/promises';
import { net } from 'electron';
import type { AnimaCutout, AnimaShownKind, AnimaTrigger } from '#shared/faces/anima';
import { onCharacterSaved } from '../../companions/characters';
import { SCOPE_UUID_RE } from '../../profile/scope';
import { onProfileEnd } from '../../service/endings';
import { loggerFor } from '../../service/log';
import { pause } from '../../service/pause';
import { onPlayingAvatarChanged } from '../library/follow';
import { notifyAvatarChange } from '../store';
import { faceSourceOf } from './faceSource';
import { clearUnfinished, keepAnswer } from './keep';
import { noteOnce, type Order, type Outcome, orderFace } from './order';
import { facesOf } from './owners';
import { cutoutPath, hasCutout, packIdFor } from './packStore';
import { animaStatus, forgetAnimaStatuses, noteAnimaChange, setAnimaStatus } from './status';

const CHECK_TTL_MS = 12 * 60 * 60_000;
/** A new portrait has to reach the cloud first. */
const PORTRAIT_SETTLES_MS = 20_000;

const logger = loggerFor('anima');

/** The companions whose faces are being made. */
const running = new Map<string, AbortController>();
/** What each companion looked like when the service was last asked for a face. */
const requestedLooks = new Map<string, string>();
let cleared: Promise<void> | undefined;

export const isAnimaRunning = (characterId: string) => running.has(characterId);

/** Requests a face for a companion's current look from the hosted service, unless there is one. */
export function prepareAnima(characterId: string, trigger: AnimaTrigger): void {
  if (!SCOPE_UUID_RE.test(characterId) || running.has(characterId)) return;
  const run = new AbortController();
  running.set(characterId, run);
  void follow(characterId, trigger, run);
}

async function follow(id: string, trigger: AnimaTrigger, run: AbortController): Promise<void> {
  const { signal } = run;
  setAnimaStatus({ ...animaStatus(id), stage: 'checking' });
  const outcome = await bake(id, trigger, signal).catch((error): Outcome => {
    if (!signal.aborted) logger.warn(`prepare failed: ${error.message}`);
    return { stage: 'failed', failure: 'error' };
  });
  const packId = await packIdFor(id).catch(() => null);
  if (signal.aborted) return;
  running.delete(id);
  const { stage, failure, isNew } = outcome;
  setAnimaStatus({ characterId: id, state: packId ? 'ready' : 'idle', stage, failure });
  if (!isNew) return;
  await notifyAvatarChange(id).catch((error) =>
    logger.warn(`avatar push failed (${error.message})`),
  );
  noteAnimaChange(id);
}

async function bake(id: string, trigger: AnimaTrigger, signal: AbortSignal): Promise<Outcome> {
  cleared ??= clearUnfinished().catch(() => {});
  await cleared;
  const source = await faceSourceOf(id);
  if (!source) return { stage: 'unavailable' };
  const { pack, cutout } = await facesOf(id);
  const packId = await packIdFor(id);
  signal.throwIfAborted();

  const isFresh =
    packId && pack?.portrait_ref === source.ref && Date.now() - pack.checked_at < CHECK_TTL_MS;
  if (isFresh && trigger !== 'portrait_changed') {
    const props = { phase: 'ready', trigger, from_cache: true, source: 'disk', wait_ms: 0 };
    noteOnce(`ready|${id}`, props);
    return { stage: 'ready' };
  }
  if (!net.isOnline()) {
    noteOnce(`skipped|offline|${id}`, { phase: 'skipped', trigger, reason: 'offline' });
    return { stage: packId ? 'ready' : 'offline' };
  }
  const onStage: Order['onStage'] = (stage) => {
    const isPreparing = stage !== 'requesting' && animaStatus(id).state !== 'ready';
    const state = isPreparing ? 'preparing' : animaStatus(id).state;
    setAnimaStatus({ characterId: id, state, stage });
  };
  const oldPortrait = trigger === 'portrait_changed' ? (pack ?? cutout)?.portrait_hash : undefined;
  const startedAt = Date.now();
  const order = { characterId: id, trigger, source, startedAt, signal, oldPortrait, onStage };
  requestedLooks.set(id, source.ref);
  onStage('requesting');
  const answer = await orderFace(order);
  return 'stage' in answer ? answer : keepAnswer(order, answer);
}

/** Orders another face if the look has changed, for companions that have or await one. */
async function updateFace(id: string): Promise<void> {
  const { signal } = profileLifetime;
  const { pack, cutout } = await facesOf(id);
  const known = requestedLooks.get(id) ?? (pack ?? cutout)?.portrait_ref;
  const source = known === undefined ? null : await faceSourceOf(id);
  if (!source || source.ref === known || signal.aborted) return;
  running.get(id)?.abort();
  running.delete(id);
  prepareAnima(id, 'portrait_changed');
}

onPlayingAvatarChanged((id) => void updateFace(id).catch(() => {}));

/** Companions that were just saved. Their portraits may still be on the way to the cloud. */
const uploading = new Set<string>();

onCharacterSaved(async (id) => {
  if (uploading.has(id)) return;
  uploading.add(id);
  await pause(PORTRAIT_SETTLES_MS, profileLifetime.signal)
    .then(() => updateFace(id))
    .catch(() => {});
  uploading.delete(id);
});

/** Aborts when the profile closes. */
let profileLifetime = new AbortController();
onProfileEnd('faces in the making', () => {
  profileLifetime.abort();
  profileLifetime = new AbortController();
  for (const run of running.values()) run.abort();
  running.clear();
  requestedLooks.clear();
  forgetAnimaStatuses();
});

/** Returns the figure that was cut out of the portrait, unless the portrait has changed since. */
export async function cutoutFor(id: string): Promise<{ sha256: string; path: string } | null> {
  const { cutout } = await facesOf(id);
  if (!cutout || !(await hasCutout(cutout.sha256))) return null;
  if ((await faceSourceOf(id))?.ref !== cutout.portrait_ref) return null;
  return { sha256: cutout.sha256, path: cutoutPath(cutout.sha256) };
}

export async function readAnimaCutout(id: string): Promise<AnimaCutout | null> {
  const cutout = await cutoutFor(id).catch(() => null);
  const png = cutout && (await readFile(cutout.path).catch(() => null));
  return png && { sha256: cutout.sha256, png };
}

/** Records for analytics what a view ended up showing of a companion. */
export const noteAnimaShown = (id: string, kind: AnimaShownKind, surface: 'editor' | 'desktop') =>
  noteOnce(`shown|${id}|${surface}|${kind}`, {
    phase: 'shown',
    avatar_kind: kind,
    surface,
    anima_state: animaStatus(id).state,
  });
