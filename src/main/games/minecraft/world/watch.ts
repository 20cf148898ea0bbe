import { isJoinable, type LanState } from '#shared/minecraft/world';
import { capture } from '../../../telemetry/analytics';
import { noteWhyNoWorld } from '../../../telemetry/gameSetup';
import { isJava } from './candidates';
import { type HostClient, readHostClient, UNKNOWN_CLIENT } from './hostClient';
import { listeningPorts } from './listeningPorts';
import { LATE, type PingStatus, pingWorld } from './ping';
import { type FoundWorld, MAX_PINGS, type NoWorld, type Sources, worldSearch } from './search';
import { windowsFallback } from './windowsFallback';

const OFTEN_MS = 2000;
const SELDOM_MS = 30_000;
/** How often to try to read a command line, which may fail at first. */
const MAX_HOST_READS = 3;

interface Options extends Partial<Sources> {
  /** Called after each relevant change. */
  onUpdate(state: LanState): void;
  readHost?: typeof readHostClient;
}

export interface LanWatch {
  /** Looks for a world now, and returns the state. */
  checkNow(): Promise<LanState>;
  /** Sets whether the user waits for a world: the search then runs every two seconds. */
  lookOften(often: boolean): void;
  stop(): void;
}

/** The game names LAN worlds "OWNER - WORLD". Servers can have any name. */
const OWNER = /^(\S{1,16}) - /;
/** Formatting codes in the names of worlds. */
const FORMATTING = /§./g;

/** The world that companions can join. */
interface World {
  port: number;
  pid: number | null;
  /** Whether the world was announced on the network, which only games do. */
  isAnnounced: boolean;
  client: HostClient | null;
  reads: number;
}

/** The result of one look. */
interface View {
  state: LanState;
  world: World | null;
  /** How the world was found. `null` if it was known before. */
  search: FoundWorld | NoWorld | null;
}

/** Finds the Minecraft world that the user has opened to LAN on this computer. */
export function watchLan({
  onUpdate,
  ping = pingWorld,
  listPorts = listeningPorts,
  fallback = process.platform === 'win32' ? windowsFallback() : null,
  readHost = readHostClient,
}: Options): LanWatch {
  const search = worldSearch({ listPorts, ping, fallback });
  let world: World | null = null;
  let reported: LanState = { kind: 'closed' };
  let reportedKey = '';
  let looks = 0;
  let latestLook = 0;
  let isAwaited = false;
  let isLooking = false;
  let hasMissed = false;
  let isStopped = false;
  let timer: NodeJS.Timeout | undefined;

  /** Pings the known world again, while it is silent up to `times`. Returns `null` if it is gone. */
  async function checkKnownWorld(times = 1): Promise<View | null> {
    const known = world;
    for (let left = times; known && left > 0; left--) {
      const answer = await ping(known.port).catch((error: Error) => error);
      if (!(answer instanceof Error)) return describe(known, answer);
      if (answer.message !== LATE) break;
    }
    return null;
  }

  async function searchWorld(isWanted: boolean, ignored?: readonly number[]): Promise<View> {
    const found = await search(isWanted, ignored);
    if (!found.status) return { state: { kind: found.kind }, world: null, search: found };
    const { port, pid } = found.candidate;
    const world = { port, pid, isAnnounced: false, client: null, reads: 0 };
    const view = await describe(world, found.status);
    return { ...view, search: found };
  }

  /** Returns the first world that `isBetter` accepts, or this one if there is none. */
  async function prefer(
    isBetter: (state: LanState) => boolean,
    view: View,
    isWanted: boolean,
    ignored: readonly number[] = [],
  ): Promise<View> {
    if (!view.world || isBetter(view.state)) return view;
    const known = [...ignored, view.world.port];
    const other = await prefer(isBetter, await searchWorld(isWanted, known), isWanted, known);
    return isBetter(other.state) ? other : view;
  }

  function noteSearch(found: FoundWorld | NoWorld): void {
    if (!found.status) {
      noteWhyNoWorld({ discovery: found.discovery, winState0: found.brokenStateSeen });
      return;
    }
    noteWhyNoWorld();
    const { candidate, brokenStateSeen, beaconActive } = found;
    if (reported.kind === 'open' && reported.port === candidate.port) return;
    capture('lan_world_found', {
      source: candidate.sources[0] ?? null,
      sources: candidate.sources.join(),
      java_owned: isJava(candidate),
      win_state0: brokenStateSeen,
      beacon_active: beaconActive,
    });
  }

  async function describe(found: World, status: PingStatus): Promise<View> {
    if (!found.client && found.pid && found.reads < MAX_HOST_READS) {
      found.reads++;
      found.client = await readHost(found.pid);
    }
    // Windows hides the command line of a game that runs as an administrator.
    if (!found.client) found.isAnnounced ||= fallback?.isAnnounced(found.port) ?? false;
    const { forgeModCount, ...details } = status;
    const { isPlayed, ...client } = found.client ?? UNKNOWN_CLIENT;
    const host = { ...client, forgeModCount };
    const name = details.motd.replace(FORMATTING, '');
    const owner = (found.isAnnounced || isPlayed) && OWNER.exec(name)?.[1];
    const lastSeenAt = Date.now();
    const state = { kind: 'open', ...details, owner: owner || null, lastSeenAt, host } as const;
    return { state, world: found, search: null };
  }

  /** Ignore a slow look if a later one has finished first. */
  function reportView(look: number, view: View): void {
    if (isStopped || look < latestLook) return;
    latestLook = look;
    hasMissed = false;
    if (view.search) noteSearch(view.search);
    world = view.world;
    reported = view.state;
    if (reportedKey === keyOf(reported)) return;
    reportedKey = keyOf(reported);
    onUpdate(reported);
  }

  async function look(): Promise<void> {
    if (isLooking) return;
    isLooking = true;
    clearTimeout(timer);
    const number = ++looks;
    try {
      const view = await checkKnownWorld();
      // Ignore one missed ping: the world may be busy.
      if (!view && world && !hasMissed) hasMissed = true;
      else {
        const found = view ?? (await searchWorld(isAwaited));
        reportView(number, await prefer(isJoinable, found, isAwaited));
      }
    } finally {
      isLooking = false;
      if (!isStopped) timer = setTimeout(look, isAwaited || hasMissed ? OFTEN_MS : SELDOM_MS);
    }
  }
  void look();

  return {
    async checkNow() {
      const number = ++looks;
      if (isStopped) return reported;
      const view = (await checkKnownWorld(MAX_PINGS)) ?? (await searchWorld(true));
      const joinable = await prefer(isJoinable, view, true);
      // Companions are about to join, so they shouldn't end up on a server in the background.
      reportView(number, await prefer(isPlayersWorld, joinable, true));
      return reported;
    },
    lookOften(often) {
      isAwaited = often;
      if (often) void look();
    },
    stop() {
      isStopped = true;
      clearTimeout(timer);
      fallback?.stop();
    },
  };
}

const isPlayersWorld = (state: LanState) =>
  state.kind === 'open' && state.owner !== null && isJoinable(state);

/** The parts of a state whose changes are reported. */
const keyOf = (state: LanState): string =>
  state.kind === 'open' ? JSON.stringify([state.port, state.motd, state.host.client]) : state.kind;
