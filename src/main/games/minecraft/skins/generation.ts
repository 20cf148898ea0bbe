import { isBuiltIn } from '#shared/builtIns';
import { type Character, skinPendingOf } from '#shared/character';
import { textOf } from '#shared/json';
import type { SkinOutcome, SkinResult } from '#shared/minecraft/skin';
import { getCharacter } from '../../../companions/characters';
import { isForeignOwned } from '../../../companions/cloud/syncQueue';
import { runForCompanion } from '../../../companions/liveWork';
import { readPortrait } from '../../../companions/portraits/picture';
import { loadSharp } from '../../../companions/portraits/sharp';
import { makeSkin, paintFallbackSkin, skinVariantOf } from '../../../companions/skins/paint';
import { applyPng, clearPending } from '../../../companions/skins/store';
import { currentSession } from '../../../hosted/client';
import { hostedApiUrl } from '../../../hosted/hosted';
import { getActiveScope } from '../../../profile/scope';
import { loggerFor } from '../../../service/log';
import { request } from '../../../service/request';
import { sha256Of } from '../../../service/sha256';

const PANEL_TIMEOUT_MS = 90_000;

const log = loggerFor('kez/skins');

interface Run {
  work: Work;
  result: Promise<SkinResult>;
}

/** The latest run of each companion. A second request returns its result. */
const inflight = new Map<string, Run>();
/** Companions whose skin was requested. After a failure, only the user can request it again. */
const ensured = new Set<string>();

/** Generates a companion's skin with the hosted service. Never rejects. */
export function generateSkinForCharacter(characterId: string): Promise<SkinResult> {
  ensured.add(characterId);
  return runOnce(characterId, generate);
}

/** Generates a pending skin, or paints a missing one from the portrait. Never rejects. */
export async function ensureMinecraftSkin(characterId: string): Promise<SkinResult> {
  const character = await getCharacter(characterId).catch(() => null);
  if (character && skinPendingOf(character) && !ensured.has(characterId)) {
    return generateSkinForCharacter(characterId);
  }
  return runOnce(characterId, paintOnly);
}

type Work = (character: Character, scope: string, signal: AbortSignal) => Promise<SkinOutcome>;

const paintOnly: Work = async () => 'skipped';

function runOnce(id: string, work: Work): Promise<SkinResult> {
  const scope = getActiveScope();
  const previous = inflight.get(id);
  // Reuse the running work, unless it only paints and this call generates.
  if (previous && (previous.work === work || work === paintOnly)) return previous.result;
  const result = runForCompanion(
    id,
    'skin in the making',
    async ({ signal }): Promise<SkinResult> => {
      await previous?.result;
      const character = await getCharacter(id, scope);
      if (!character) return { outcome: work === generate ? 'failed' : 'skipped', skin: null };
      const outcome = await work(character, scope, signal);
      if (!signal.aborted) await paintIfMissing(id, scope);
      const updated = await getCharacter(id, scope);
      return { outcome, skin: updated?.skin ?? null };
    },
  )
    .catch((error): SkinResult => {
      log.warn(`skin generation threw for ${id}: ${error.message}`);
      return { outcome: 'failed', skin: null };
    })
    .finally(() => {
      if (inflight.get(id)?.result === result) inflight.delete(id);
    });
  inflight.set(id, { work, result });
  return result;
}

const generate: Work = async (character, scope, signal) => {
  const { id, skin } = character;
  const session = await currentSession().catch(() => null);
  if (!session) return 'not_signed_in';
  if (isBuiltIn(character) || isForeignOwned(character, scope)) return 'not_allowed';
  const portrait = await readPng(character, scope);
  if (!portrait) return 'no_portrait';

  const { status, json } = await request(`${hostedApiUrl()}/generate/skin`, {
    accessToken: session.accessToken,
    body: { character_png_base64: portrait.toString('base64') },
    timeoutMs: PANEL_TIMEOUT_MS,
    signal,
  }).catch((error) => ({ status: error.message as string, json: undefined }));
  const atlas = textOf((json as { png_base64?: unknown } | undefined)?.png_base64);
  if (status !== 200 || !atlas) {
    log.warn(`skin generation for ${id} did not run: ${status}`);
    return status === 429 ? 'daily_limit' : 'failed';
  }
  try {
    const result = await makeSkin(portrait, {
      branch: 'panel',
      atlas: Buffer.from(atlas, 'base64'),
      variant: skinVariantOf(character),
    });
    signal.throwIfAborted();
    if (result.valid) {
      // Keep a skin that the user has chosen since.
      const isSame = (current: Character['skin']) => current.applied_at === skin.applied_at;
      const saved = await applyPng(id, result.skin, {
        source: 'upload',
        scope,
        isAutomatic: skinPendingOf(character),
        inPlaceOf: isSame,
      });
      return saved.skin.png_sha256 === sha256Of(result.skin) ? 'generated' : 'skipped';
    }
  } catch (error) {
    log.warn(`skin panel mapping failed for ${id}: ${(error as Error).message}`);
  }
  // Don't request this skin again: the result would be the same.
  if (!signal.aborted) await clearPending(id, scope);
  return 'failed';
};

/** Paints a skin from the portrait if the companion has none. */
async function paintIfMissing(id: string, scope: string): Promise<void> {
  const character = await getCharacter(id, scope);
  if (!character || isBuiltIn(character) || character.skin.source !== 'none') return;
  try {
    const portrait = await readPortrait(character, scope);
    if (!portrait) return;
    const png = await paintFallbackSkin(portrait, skinVariantOf(character));
    await applyPng(id, png, {
      source: 'upload',
      skinPending: skinPendingOf(character),
      scope,
      isAutomatic: true,
      inPlaceOf: (current) => current.source === 'none',
    });
  } catch (error) {
    log.warn(`fallback skin paint failed for ${id}: ${(error as Error).message}`);
  }
}

/** Returns the portrait as a PNG, the only format that the service accepts. */
async function readPng(character: Character, scope: string): Promise<Buffer | null> {
  const portrait = await readPortrait(character, scope).catch(() => null);
  if (!portrait || portrait.toString('latin1', 0, 8) === '\x89PNG\r\n\x1a\n') return portrait;
  const sharp = await loadSharp();
  return sharp
    ? sharp(portrait)
        .png()
        .toBuffer()
        .catch(() => null)
    : null;
}
