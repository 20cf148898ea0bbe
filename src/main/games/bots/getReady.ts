import type { BotStatus } from '#shared/ipc/games/bots';
import { oneLine } from '#shared/oneLine';
import { isCallActive } from '../../calls/registry';
import { readKept } from '../../memory/keptWorlds';
import { pathsOf } from '../../profile/paths';
import { profileRootFor } from '../../profile/scope';
import { loggerFor } from '../../service/log';
import { unlessAborted } from '../../service/unlessAborted';
import type { GameModule } from '../modules';
import { ensurePack } from '../packs/packs';
import { BOOT_TIMEOUT_MS, type BotStart } from './botProcess';
import { checkSummon, findWorld } from './checks';
import { aboutCompanion } from './initMessage';
import type { ModelAccess } from './modelAccess';
import { botProxySnapshot } from './proxySnapshot';
import { namesBeside, type Summoned } from './summoned';

const MAX_WORLD_NAME = 60;

/** How long a companion may take into the world once her bot is up. */
export const SUMMON_TIMEOUT_MS = 30_000;

interface Deps {
  /** Aborts when she is to stay after all. */
  signal: AbortSignal;
  models: ModelAccess;
  pushStatus: (status: Pick<BotStatus, 'kind' | 'stage'>) => void;
}

/** Gets everything together that a companion's bot begins with. */
export async function getReady(companion: Summoned, deps: Deps): Promise<BotStart> {
  const { signal, models, pushStatus } = deps;
  const { characterId, game, scope } = companion;
  const unlessOver = <T>(work: Promise<T>) => unlessAborted(work, signal);

  const pushStart = () => pushStatus({ kind: 'connecting', stage: 'starting' });

  const { module, character } = await unlessOver(checkSummon(companion, pushStart));
  pushStart();
  const packRoot = await unlessOver(ensurePack(game, { signal }));
  const prepared = await unlessOver(prepare(module, { characterId, character }));
  const about = await unlessOver(aboutCompanion(characterId, game));
  const section = await unlessOver(models.open());
  const own = 'llm' in section ? section : null;
  const proxy = await unlessOver(botProxySnapshot(own?.llm.base_url).catch(() => undefined));
  // Asked anew: a large pack may have taken minutes.
  const joinTarget = { ...(await unlessOver(findWorld(module))), ...prepared };

  const world = worldOf(joinTarget);
  companion.world = world;
  const memoryDir = pathsOf(scope).memoryDir(characterId);
  const kept = await unlessOver(readKept(memoryDir, world.fingerprint).catch(() => undefined));

  const userDataDir = profileRootFor(scope);
  return {
    env: {
      ...process.env,
      KEZ_USER_DATA: userDataDir,
      KEZ_CHARACTER_ID: characterId,
      KEZ_BACKEND: own ? 'local' : 'cloud-proxy',
      KEZ_HAS_API_KEY: own?.apiKey ? '1' : '',
      ...(proxy && { KEZ_SYSTEM_PROXY: proxy }),
    },
    init: {
      type: 'init',
      game,
      joinTarget,
      worldLabel: world.label ?? null,
      ...(kept && { keptOfWorld: kept }),
      summonDeadlineAt: Date.now() + BOOT_TIMEOUT_MS + SUMMON_TIMEOUT_MS,
      readyBudgetMs: SUMMON_TIMEOUT_MS,
      packRoot,
      userDataDir,
      companions: namesBeside(companion),
      voiceCallActive: isCallActive(characterId),
      initialJwt: 'cloudMode' in section ? section.cloudMode.authToken : null,
      apiKey: '',
      ...section,
      ...about,
    },
  };
}

/** What a game does before a companion comes; without it she comes all the same. */
async function prepare(
  module: GameModule,
  who: Parameters<NonNullable<GameModule['prepareJoin']>>[0],
): Promise<Record<string, unknown> | null> {
  try {
    return (await module.prepareJoin?.(who)) ?? null;
  } catch (error) {
    const { message } = error as Error;
    loggerFor('kez/sup').warn(`${module.id} prepareJoin failed (continuing): ${message}`);
    return null;
  }
}

/** A world is known again by what the game calls it, and else by its name. */
function worldOf({ session, uniqueId, label, motd }: Record<string, unknown>) {
  const name = String(label ?? motd ?? '');
  // Her notes have it in a heading. "§a" is a colour.
  const inNotes = oneLine(name.replace(/§./gu, ''), MAX_WORLD_NAME);
  return { fingerprint: String(session ?? uniqueId ?? name), ...(inNotes && { label: inNotes }) };
}
