import { randomUUID } from 'node:crypto';
import type { ChatMessage } from '#shared/chatMessage';
import type { FromBot, Goal } from '#shared/games/botMessages';
import { GAME_NAMES } from '#shared/games/names';
import { IpcChannel } from '#shared/ipc/contract';
import { endCallFromCompanion, wasCallRecentlyActive } from '../../calls/registry';
import { noteUserPlays } from '../../calls/userRest';
import { openMemory } from '../../companions/liveWork';
import { faceCuesOf } from '../../conversation/faceCues';
import { noteCompanionGoodbye, type SavedPlan } from '../../conversation/goodbyes';
import { writeGoals } from '../../conversation/nextStep/goals';
import { showIn } from '../../conversation/show';
import { appendMessage, markDeclined } from '../../history/transcript';
import { writeKept } from '../../memory/keptWorlds';
import { appendMemory } from '../../memory/log';
import { numberOfWorld } from '../../memory/worlds';
import { isProfileOpen, trackScopedWrite } from '../../profile/barrier';
import { notesIn, pathsOf } from '../../profile/paths';
import { loggerFor } from '../../service/log';
import { BotLatencySchema, recordReplyLatency } from '../../telemetry/replyLatency';
import { pushTo } from '../../windows/push';
import { ActionStatsSchema } from '../actionStats';
import { showSnapshot } from '../dashboards';
import { getGameModule } from '../modules';
import type { Summoned } from './summoned';

const log = loggerFor('kez/sup');

/** How many of a companion's lines to remember. A call is never further behind. */
const MAX_SAID = 20;

type MessageOf<Type extends FromBot['type']> = Extract<FromBot, { type: Type }>;

type Goodbye = Omit<MessageOf<'call-end'>, 'type'>;

type Handlers = {
  [Type in FromBot['type']]?: (bot: Summoned, message: MessageOf<Type>) => unknown;
};

/** Runs the companions' writes one after another, so that the latest plan counts. */
let writing = Promise.resolve();

/** Handles a bot's messages. `BotSession` handles those about the session itself. */
const handlers: Handlers = {
  'player-active': noteUserPlays,
  chat(bot, { text, inGame, typed }) {
    if (inGame) bot.saidInGame = [...bot.saidInGame, text].slice(-MAX_SAID);
    return storeLine(bot, text.trim(), typed);
  },
  declined: ({ characterId }, { said }) => trackScopedWrite(markDeclined(characterId, said)),
  note(bot, { text }) {
    writing = writing.catch(() => {}).then(() => storeNote(bot, text));
    return trackScopedWrite(writing);
  },
  goals(bot, { goals }) {
    writing = writing.catch(() => {}).then(() => storeGoals(bot, goals));
    return trackScopedWrite(writing);
  },
  world(bot, { kept }) {
    writing = writing.catch(() => {}).then(() => storeWorldFacts(bot, kept));
    return trackScopedWrite(writing);
  },
  'session-digest': ({ play }, { digest }) => play?.updateDigest(digest),
  'action-stats': ({ play }, { stats }) =>
    play?.updateCounts({ stats: ActionStatsSchema.parse(stats) }),
  'dst-lives': ({ play }, { type: _, ...lives }) => play?.updateCounts({ lives }),
  dashboard: (bot, { snapshot }) => showSnapshot(bot, snapshot),
  action: ({ characterId }, { name, args }) =>
    pushTo('main', IpcChannel.bot.action, { characterId, name, args, ts: Date.now() }),
  face: async ({ characterId }, { expression }) =>
    (await faceCuesOf(characterId))?.show(expression),
  'vision-capability': (_bot, { visionCapable }) =>
    pushTo('main', IpcChannel.vision.capability, { visionCapable }),
  'reply-latency': (_bot, latency) => recordReplyLatency(BotLatencySchema.parse(latency)),

  'summon-stopped': ({ characterId }, { reason, ...goodbye }) => {
    if (reason === 'quit') noteCompanionGoodbye(characterId, 'game', planOf(goodbye));
  },
  'call-end': ({ characterId }, goodbye) => {
    noteCompanionGoodbye(characterId, 'call', planOf(goodbye));
    endCallFromCompanion(characterId);
  },

  'dst-listen': async (bot, { type: _, ...offer }) => {
    const answer = await requestBody(bot, offer);
    if (offer.respawn) bot.post({ type: 'dst-respawn-offer', ...answer });
  },
  'dst-offer-cancel': (bot) => requestBody(bot, null),
};

export async function handleBotMessage(bot: Summoned, message: FromBot): Promise<void> {
  // Ignore bots of a closed profile: they must not write into the next one.
  if (!isProfileOpen(bot.scope)) return;
  const handler = handlers[message.type] as
    | ((bot: Summoned, message: FromBot) => unknown)
    | undefined;
  try {
    await handler?.(bot, message);
  } catch (error) {
    log.warn(`"${message.type}" of a bot came to nothing: ${(error as Error).message}`);
  }
}

/** Stores and shows what the companion says in the game, and speaks it on a call. */
async function storeLine(
  { characterId, scope }: Summoned,
  text: string,
  typed?: true,
): Promise<void> {
  if (!text) return;
  const onCall = wasCallRecentlyActive(characterId);
  const line: ChatMessage = {
    id: randomUUID(),
    role: 'companion',
    text,
    ts: Date.now(),
    ...(onCall && { voice: true, ...(typed && { typed }) }),
  };
  try {
    await trackScopedWrite(appendMessage(characterId, line));
  } finally {
    if (isProfileOpen(scope)) showIn(characterId)(line);
  }
}

/** Adds a note to the companion's memory, under the current world. */
async function storeNote(bot: Summoned, text: string): Promise<void> {
  const { characterId, game, scope, world } = bot;
  const memoryDir = pathsOf(scope).memoryDir(characterId);
  await openMemory(memoryDir);
  const path = notesIn(memoryDir);
  const num = world && (await numberOfWorld(path, world));
  await appendMemory(path, text, new Date(), {
    ...(num && { world: { num, label: world.label, game: GAME_NAMES[game] } }),
  });
}

async function storeGoals({ characterId, game, scope }: Summoned, goals: Goal[]): Promise<void> {
  const memoryDir = pathsOf(scope).memoryDir(characterId);
  await openMemory(memoryDir);
  await writeGoals(memoryDir, game, goals);
}

async function storeWorldFacts(
  { characterId, scope, world }: Summoned,
  kept: Record<string, unknown>,
): Promise<void> {
  if (!world) return;
  const memoryDir = pathsOf(scope).memoryDir(characterId);
  await openMemory(memoryDir);
  await writeKept(memoryDir, world.fingerprint, kept);
}

/** Returns the plan for next time in a goodbye, or `null`. */
const planOf = ({ nextStepHook, nextStepLine, nextStepGame }: Goodbye): SavedPlan | null =>
  nextStepHook ? { line: nextStepLine ?? null, game: nextStepGame ?? null } : null;

/** Asks the game's mod for a body that the bot controls. `null` withdraws the request. */
export async function requestBody({ characterId, game }: Summoned, offer: object | null) {
  const request = getGameModule(game)?.setSummonOffer?.(characterId, offer);
  const noWorld = { ok: false, reason: 'no_world' } as const;
  return (
    (await request?.catch((error: Error) => {
      log.warn(`no body for a companion: ${error.message}`);
      return noWorld;
    })) ?? noWorld
  );
}
