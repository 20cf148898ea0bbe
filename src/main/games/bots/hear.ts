import { randomUUID } from 'node:crypto';
import type { ChatMessage } from '#shared/chatMessage';
import type { FromBot } from '#shared/games/botMessages';
import { IpcChannel } from '#shared/ipc/contract';
import { wasCallRecentlyActive } from '../../calls/registry';
import { showIn } from '../../conversation/show';
import { appendMessage } from '../../history/transcript';
import { isProfileOpen, trackScopedWrite } from '../../profile/barrier';
import { loggerFor } from '../../service/log';
import { pushTo } from '../../windows/push';
import type { Summoned } from './summoned';

const log = loggerFor('kez/sup');

type Heard<Type extends FromBot['type']> = Extract<FromBot, { type: Type }>;

type Answers = {
  [Type in FromBot['type']]?: (bot: Summoned, message: Heard<Type>) => unknown;
};

/** What becomes of a bot's words, beside those that tell how its session fares. */
const answers: Answers = {
  chat: (bot, { text }) => keepLine(bot, text.trim()),
  action: ({ characterId }, { name, args }) =>
    pushTo('main', IpcChannel.bot.action, { characterId, name, args, ts: Date.now() }),
  'vision-capability': (_bot, { visionCapable }) =>
    pushTo('main', IpcChannel.vision.capability, { visionCapable }),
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
