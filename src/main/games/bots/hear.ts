import { randomUUID } from 'node:crypto';
import type { ChatMessage } from '#shared/chatMessage';
import type { FromBot, Goal } from '#shared/games/botMessages';
import { GAME_NAMES } from '#shared/games/names';
import { IpcChannel } from '#shared/ipc/contract';
import { endCallFromCompanion, wasCallRecentlyActive } from '../../calls/registry';
import { openMemory } from '../../companions/liveWork';
import { faceCuesOf } from '../../conversation/faceCues';
import { noteCompanionGoodbye, type SavedPlan } from '../../conversation/goodbyes';
import { writeGoals } from '../../conversation/nextStep/goals';
import { showIn } from '../../conversation/show';
import { appendMessage } from '../../history/transcript';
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

type Heard<Type extends FromBot['type']> = Extract<FromBot, { type: Type }>;

type Goodbye = Omit<Heard<'call-end'>, 'type'>;

type Answers = {
  [Type in FromBot['type']]?: (bot: Summoned, message: Heard<Type>) => unknown;
};

/** What the companions write down, one after the other: the last plan among it counts. */
let notes = Promise.resolve();

/** What becomes of a bot's words, beside those that tell how its session fares. */
const answers: Answers = {
  chat: (bot, { text }) => keepLine(bot, text.trim()),
  note(bot, { text }) {
    notes = notes.catch(() => {}).then(() => keepNote(bot, text));
    return trackScopedWrite(notes);
  },
  goals(bot, { goals }) {
    notes = notes.catch(() => {}).then(() => keepGoals(bot, goals));
    return trackScopedWrite(notes);
  },
  world(bot, { kept }) {
    notes = notes.catch(() => {}).then(() => keepOfWorld(bot, kept));
    return trackScopedWrite(notes);
  },
  'session-digest': ({ play }, { digest }) => play?.hear(digest),
  'action-stats': ({ play }, { stats }) => play?.count({ stats: ActionStatsSchema.parse(stats) }),
  'dst-lives': ({ play }, { type: _, ...lives }) => play?.count({ lives }),
  dashboard: (bot, { snapshot }) => showSnapshot(bot, snapshot),
  action: ({ characterId }, { name, args }) =>
    pushTo('main', IpcChannel.bot.action, { characterId, name, args, ts: Date.now() }),
  face: async ({ characterId }, { expression }) =>
    (await faceCuesOf(characterId))?.show(expression),
  'vision-capability': (_bot, { visionCapable }) =>
    pushTo('main', IpcChannel.vision.capability, { visionCapable }),
  'reply-latency': (_bot, latency) => recordReplyLatency(BotLatencySchema.parse(latency)),

  'summon-stopped': ({ characterId }, { reason, ...goodbye }) => {
    if (reason === 'quit') noteCompanionGoodbye(characterId, 'game', planIn(goodbye));
  },
  'call-end': ({ characterId }, goodbye) => {
    noteCompanionGoodbye(characterId, 'call', planIn(goodbye));
    endCallFromCompanion(characterId);
  },

  'dst-listen': async (bot, { type: _, ...offer }) => {
    const answer = await offerTo(bot, offer);
    if (offer.respawn) bot.post({ type: 'dst-respawn-offer', ...answer });
  },
  'dst-offer-cancel': (bot) => offerTo(bot, null),
};

export async function answerBot(bot: Summoned, message: FromBot): Promise<void> {
  // A bot that is slow to leave must not write into the next account's profile.
  if (!isProfileOpen(bot.scope)) return;
  const answer = answers[message.type] as
    | ((bot: Summoned, message: FromBot) => unknown)
    | undefined;
  try {
    await answer?.(bot, message);
  } catch (error) {
    log.warn(`"${message.type}" of a bot came to nothing: ${(error as Error).message}`);
  }
}

/** Stores and shows what she says in the game, and has it spoken on a call. */
async function keepLine({ characterId, scope }: Summoned, text: string): Promise<void> {
  if (!text) return;
  const onCall = wasCallRecentlyActive(characterId);
  const line: ChatMessage = {
    id: randomUUID(),
    role: 'companion',
    text,
    ts: Date.now(),
    ...(onCall && { voice: true }),
  };
  try {
    await trackScopedWrite(appendMessage(characterId, line));
  } finally {
    if (isProfileOpen(scope)) showIn(characterId)(line);
  }
}

/** Adds to what she remembers, under the world that it happened in. */
async function keepNote(bot: Summoned, text: string): Promise<void> {
  const { characterId, game, scope, world } = bot;
  const memoryDir = pathsOf(scope).memoryDir(characterId);
  await openMemory(memoryDir);
  const path = notesIn(memoryDir);
  const num = world && (await numberOfWorld(path, world));
  await appendMemory(path, text, new Date(), {
    ...(num && { world: { num, label: world.label, game: GAME_NAMES[game] } }),
  });
}

async function keepGoals({ characterId, game, scope }: Summoned, goals: Goal[]): Promise<void> {
  const memoryDir = pathsOf(scope).memoryDir(characterId);
  await openMemory(memoryDir);
  await writeGoals(memoryDir, game, goals);
}

async function keepOfWorld(
  { characterId, scope, world }: Summoned,
  kept: Record<string, unknown>,
): Promise<void> {
  if (!world) return;
  const memoryDir = pathsOf(scope).memoryDir(characterId);
  await openMemory(memoryDir);
  await writeKept(memoryDir, world.fingerprint, kept);
}

/** What she wants to pick up next time, if anything. */
const planIn = ({ nextStepHook, nextStepLine, nextStepGame }: Goodbye): SavedPlan | null =>
  nextStepHook ? { line: nextStepLine ?? null, game: nextStepGame ?? null } : null;

/** Has the game's mod give her a body that listens to her bot, or withdraws the offer. */
export async function offerTo({ characterId, game }: Summoned, offer: object | null) {
  const offering = getGameModule(game)?.setSummonOffer?.(characterId, offer);
  const nowhere = { ok: false, reason: 'no_world' } as const;
  return (
    (await offering?.catch((error: Error) => {
      log.warn(`no body for a companion: ${error.message}`);
      return nowhere;
    })) ?? nowhere
  );
}
