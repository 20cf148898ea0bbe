import { backseatGame, type GameSelection } from '#shared/backseat/games';
import type { BackseatEndReason, BackseatStartTrigger } from '#shared/backseat/reasons';
import type { BackseatSource } from '#shared/backseat/session';
import { codeOf } from '#shared/codedError';
import { visionGateReason } from '../errors/visionGate';
import { t } from '../i18n/lang';
import { kez } from '../link/kez';
import { companionOf } from '../stores/companions';
import { type AwaitedWindow, useSharing } from '../stores/sharing';
import { NoPicture, ScreenShare } from './screenShare';
import { currentSources, pickHintedSource } from './sources';

const WATCH_POLL_MS = 2500;
/** Wait until a new window is stable: it may change its title at first. */
const WATCH_SETTLE_MS = 1500;
const WATCH_MAX_FAILURES = 3;

const { getState: get, setState: set } = useSharing;

/** The latest share that was accepted. It may have ended. */
let latest: ScreenShare | null = null;
/** The latest attempt to share, which may be `latest`. */
let attempt: ScreenShare | null = null;

/**
 * Shares a window or a screen with a companion. Returns whether that worked; otherwise the store's
 * `error` has the reason.
 */
export async function share(
  characterId: string,
  source: BackseatSource,
  game?: GameSelection,
  trigger: BackseatStartTrigger = 'picker',
): Promise<boolean> {
  if (get().starting) return false;
  const ownShare = new ScreenShare(characterId, source, {
    game,
    trigger,
    isFree: Promise.all([latest?.ending, attempt?.ending]),
    // Until then, the running share goes on: this one may be refused.
    onAccepted: () => {
      latest?.stop();
      latest = ownShare;
    },
    onPicture: (share) => set({ share, starting: null }),
    onOver: (isLost) => {
      const { awaited } = get();
      set({ share: null });
      if (isLost && awaited) awaitWindow(awaited.characterId, awaited.game, true);
    },
  });
  attempt = ownShare;
  const isAwaited = trigger === 'auto_share' || trigger === 'auto_resume';
  // A manual choice ends the wait for a game's window.
  set({
    starting: characterId,
    error: null,
    stop,
    ...(!isAwaited && { awaited: null }),
  });
  try {
    await ownShare.start();
    return !ownShare.isOver;
  } catch (error) {
    const text = await reasonOf(error, characterId);
    if (attempt === ownShare && get().starting) set({ starting: null, error: text });
    return false;
  }
}

/** Shows that a share didn't start, with a button to choose again. */
export const reportNotShared = (): void => set({ error: t('Could not start sharing.'), stop });

function stop(reason: BackseatEndReason): Promise<unknown> {
  set({ share: null, awaited: null, starting: null, error: null });
  return Promise.all([latest?.end(reason), attempt?.end(reason)]);
}

async function reasonOf(error: unknown, characterId: string): Promise<string> {
  if (error instanceof NoPicture) return t('Could not read that window.');
  switch (codeOf(error)) {
    case 'BACKSEAT_MC_SESSION_ACTIVE':
      return t('{name} is in your Minecraft world right now. End that session first.', {
        name: companionOf(characterId)?.name ?? t('Your companion'),
      });
    case 'LLM_NO_VISION': {
      const model = await kez.getLlmCapability().catch(() => null);
      return visionGateReason(t, 'backseat', model?.model ?? null);
    }
    default:
      return t('Could not start sharing. Try picking a different window.');
  }
}

/** Shares a game's window as soon as it opens, and again when it comes back. */
export function awaitWindow(characterId: string, game: GameSelection, resumed = false): void {
  const awaited = { characterId, game, resumed, stalled: false };
  set({ awaited, error: null, stop });
  void pollWindow(awaited);
}

async function pollWindow(awaited: AwaitedWindow): Promise<void> {
  const { characterId, game, resumed } = awaited;
  const names = backseatGame(game.gameId)?.windowNames ?? [];
  const isAwaited = () => get().awaited === awaited && !get().share;
  let seenId: string | undefined;
  let failures = 0;
  while (isAwaited()) {
    const found = pickHintedSource(await currentSources(), names);
    if (!isAwaited()) return;
    if (!found || found.id !== seenId) {
      seenId = found?.id;
      await sleep(found ? WATCH_SETTLE_MS : WATCH_POLL_MS);
      continue;
    }
    seenId = undefined;
    if (await share(characterId, found, game, resumed ? 'auto_resume' : 'auto_share')) return;
    if (!isAwaited()) return;
    if (++failures === WATCH_MAX_FAILURES) set({ awaited: { ...awaited, stalled: true } });
    else await sleep(2 * WATCH_POLL_MS);
  }
}

const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
