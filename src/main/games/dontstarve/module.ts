import { shell } from 'electron';
import type { DstInstallProgress, DstInstallState } from '#shared/dontstarve/install';
import {
  DST_DEFAULT_SURVIVOR,
  isDstSurvivorPrefab,
  renderDstSurvivorBrief,
} from '#shared/dontstarve/survivors';
import type { DstWorldState } from '#shared/dontstarve/world';
import type { ToBot } from '#shared/games/botMessages';
import type { WorldState } from '#shared/ipc/games/bots';
import { effectiveDstUsername } from '#shared/playerNames';
import { getCharacter } from '../../companions/characters';
import { loadConfig } from '../../config/store';
import { errorName, loggerFor } from '../../service/log';
import { thisMachine } from '../machine';
import type { GameModule } from '../modules';
import { giveOwnName } from '../ownName';
import { ensurePack } from '../packs/packs';
import {
  DST_STEAM_APP_ID,
  detectInstall,
  enableMod,
  helperIn,
  isHelperCurrent,
  writeHelper,
} from './helper';
import { type Grant, installWithGrant, isPermissionRefusal } from './macGrant';
import { DstSnapshotSchema } from './snapshot';
import { DstWatcher } from './watcher';

const log = loggerFor('kez/dst');

const OFFER_TTL_MS = 30_000;

/** The port where the game looks for us. Tests with their own game set it. */
const { KEZ_DST_PORT } = process.env;
const watcher = new DstWatcher(KEZ_DST_PORT ? [Number(KEZ_DST_PORT)] : undefined);
let onUpdate: (state: WorldState) => void = () => {};
let install: DstInstallState | null = null;
/** macOS has refused access to the game's folder. */
let isGrantNeeded = false;

function worldState(): DstWorldState {
  const state = watcher.state();
  const isMissing = state.kind === 'closed' && install?.kind === 'not_found';
  return isMissing ? { game: 'dontstarve', kind: 'not_installed' } : state;
}

const listen = () => watcher.start(() => onUpdate(worldState()));

/** Checks the game's folder again. If the game's settings have lost the helper, enables it. */
export async function refreshInstall(): Promise<DstInstallState> {
  const previousKind = worldState().kind;
  const current = await detectInstall(thisMachine());
  if (current.kind === 'found') {
    if (current.modInstalled && !current.enabled) {
      current.enabled = await enableMod(current.modsDir).catch((error) => {
        log.warn(`re-enable failed: ${errorName(error)}`);
        return false;
      });
      // The game reads these settings only when it starts.
      current.needsRestart = current.enabled && current.gameRunning;
    }
    if (current.modInstalled && current.enabled) isGrantNeeded = false;
    if (isGrantNeeded) current.grantNeeded = true;
    // An open world proves that the game has loaded the helper.
    if (watcher.world()) current.needsRestart = false;
  }
  install = current;
  if (worldState().kind !== previousKind) onUpdate(worldState());
  return current;
}

interface InstallOptions {
  onProgress?: (progress: DstInstallProgress) => void;
  grant?: Grant;
  /** Whether the user asks for the helper. Then it is enabled even if they had disabled it. */
  isAsked?: boolean;
}

/** Installs or updates the helper. */
export async function runInstall({
  onProgress = () => {},
  grant,
  isAsked,
}: InstallOptions = {}): Promise<DstInstallState> {
  const packRoot = await ensurePack('dontstarve');
  const machine = thisMachine();
  const current = await detectInstall(machine);
  install = current.kind === 'found' ? await installInto(packRoot, current.modsDir) : current;
  onProgress(install);
  onUpdate(worldState());
  return install;

  async function installInto(pack: string, modsDir: string): Promise<DstInstallState> {
    const onStep = (step: Extract<DstInstallProgress, { kind: 'installing' }>['step']) =>
      onProgress({ kind: 'installing', step });
    const failed = (error: unknown): DstInstallState => ({
      kind: 'error',
      error: 'GAME_INSTALL_FAILED',
      message: (error as Error).message,
      ...(isPermissionRefusal(error, machine.platform) && { permission: true }),
    });
    try {
      const source = await helperIn(pack);
      try {
        await writeHelper(source, modsDir, onStep);
      } catch (error) {
        const isRefused = isPermissionRefusal(error, machine.platform);
        if (!isRefused) return failed(error);
        const isDone = grant
          ? await installWithGrant(source, modsDir, grant, onStep)
          : await isHelperCurrent(source, modsDir).catch(() => false);
        if (!isDone && grant) return failed(error);
        isGrantNeeded = !isDone;
      }
      if (isAsked && !isGrantNeeded) await enableMod(modsDir, { isAsked });
      return await refreshInstall();
    } catch (error) {
      return failed(error);
    }
  }
}

/** Starts the game, with the helper if possible. */
export async function launchGame(): Promise<void> {
  await runInstall().catch((error) => log.warn(`launched without its helper: ${errorName(error)}`));
  await shell.openExternal(`steam://rungameid/${DST_STEAM_APP_ID}`);
}

type OfferAnswer = Omit<Extract<ToBot, { type: 'dst-respawn-offer' }>, 'type'>;

interface BodyRequest {
  port: number;
  token: string;
  respawn?: boolean;
  nearUserid?: string;
  follow?: boolean;
}

/** Asks the game for a body that the companion's bot controls. `null` withdraws the request. */
async function offerBody(characterId: string, request: BodyRequest | null): Promise<OfferAnswer> {
  if (!request) {
    watcher.setSummonOffer(characterId, null);
    return { ok: true };
  }
  const { port, token, respawn, nearUserid, follow } = request;
  const [config, character] = await Promise.all([
    loadConfig().catch(() => null),
    getCharacter(characterId).catch(() => null),
  ]);
  const world = watcher.world();
  if (respawn && !world) return { ok: false, reason: 'no_world' };
  const requestedPlayer = nearUserid && world?.players.find(({ userid }) => userid === nearUserid);
  const nearPlayer = requestedPlayer || (follow ? undefined : world?.players[0]);
  if (respawn && !nearPlayer) return { ok: false, reason: 'no_host' };
  const chosen = config?.dst_survivor?.[characterId]?.prefab;
  watcher.setSummonOffer(characterId, {
    token,
    botPort: port,
    name: effectiveDstUsername(character ?? { name: '' }),
    prefab: isDstSurvivorPrefab(chosen) ? chosen : DST_DEFAULT_SURVIVOR,
    nearUserid: nearPlayer?.userid ?? '',
    announce: true,
    expiresAt: Date.now() + OFFER_TTL_MS,
  });
  return { ok: true, nearUserid: nearPlayer?.userid ?? '', nearName: nearPlayer?.name ?? '' };
}

/** Don't Starve Together. Our helper in the game creates the companion's body. */
export const dontStarve: GameModule = {
  id: 'dontstarve',
  displayName: "Don't Starve Together",
  effectiveUsername: effectiveDstUsername,
  // This game can write any name. But a companion gets her name for all games before her first one.
  giveOwnName,
  collides: (a, b) => a.toLowerCase() === b.toLowerCase(),
  maxBodies: 1,
  oneBodyError: {
    error: 'DST_ONE_COMPANION',
    message:
      "DST_ONE_COMPANION: Don't Starve Together fits one companion at a time. Disconnect the companion already in your world, then press Launch.",
  },
  watcher: {
    start(callbacks) {
      onUpdate = callbacks.onUpdate;
      void listen();
    },
    async checkNow() {
      // A port may have become free.
      if (watcher.state().kind === 'unavailable') await listen();
      if (install?.kind !== 'found' && !watcher.world()) await refreshInstall().catch(() => {});
      return worldState();
    },
    stop: () => watcher.stop(),
  },
  getWorldState: worldState,
  getJoinTarget({ dst_survivor = {} }) {
    const world = watcher.world();
    if (!world) return null;
    const { session, world: label, day, season, phase, caves, players, host = '' } = world;
    const [nearPlayer] = players;
    const survivors = Object.entries(dst_survivor)
      .filter(([, { prefab }]) => isDstSurvivorPrefab(prefab))
      .map(([id, { prefab }]) => [id, { prefab, brief: renderDstSurvivorBrief(prefab) }]);
    return {
      session,
      label: label || 'Your world',
      day,
      season,
      phase,
      caves,
      nearUserid: nearPlayer?.userid ?? '',
      nearName: nearPlayer?.name ?? '',
      host,
      survivors: Object.fromEntries(survivors),
      defaultPrefab: DST_DEFAULT_SURVIVOR,
      defaultBrief: renderDstSurvivorBrief(DST_DEFAULT_SURVIVOR),
      announce: true,
    };
  },
  joinTargetMissingError: {
    error: 'GAME_WORLD_NOT_OPEN',
    message:
      "No Don't Starve Together world is open. Host a world in the game (with Kez's helper enabled) and press Launch again.",
  },
  snapshotSchema: DstSnapshotSchema,
  howToOpen: 'In the game they host a world, with Kez’s helper switched on.',
  setSummonOffer: (characterId, request) => offerBody(characterId, request as BodyRequest | null),
};
