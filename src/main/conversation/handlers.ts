import { z } from 'zod';
import type { ChatPreview } from '#shared/chatMessage';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { FIRST_MOMENTS } from '#shared/firstMoment';
import { IdSchema, OldIdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { CHAT_HISTORY_PAGE, CHAT_TEXT_MAX } from '#shared/limits';
import type { HomeNextStep } from '#shared/nextStep';
import { storedIds } from '../companions/characters';
import { PeersSchema } from '../companions/names';
import { readBefore, readLast, readRecent } from '../history/transcript';
import { handle } from '../ipc/handle';
import { paths } from '../profile/paths';
import { captureSurfaceError } from '../telemetry/analytics';
import { startChatReplyClock } from '../telemetry/replyLatency';
import { noteChatMessage } from './chatSessions';
import { showIn } from './show';
import { isChatAborted } from './turns';

const RowIdSchema = z.string().min(1).max(256);

const HistoryBeforeSchema = z.object({ characterId: IdSchema, beforeId: RowIdSchema });

/** Invalid options are ignored, so that the companion still greets the user. */
const OpenedSchema = z
  .object({
    firstMoment: z.object({ primary: z.enum(FIRST_MOMENTS) }).optional(),
  })
  .optional()
  .catch(undefined);

const ChatLineSchema = z.object({
  characterId: IdSchema,
  id: RowIdSchema,
  text: z.string().min(1).max(CHAT_TEXT_MAX),
  replyTo: z
    .object({
      role: z.enum(['user', 'companion']),
      text: z.string().transform((text) => text.slice(0, CHAT_TEXT_MAX)),
    })
    .optional(),
  voicePeers: PeersSchema.optional(),
  typed: z.literal(true).optional(),
  isUnanswered: z.literal(true).optional(),
  interrupted: z.object({ line: z.string().max(CHAT_TEXT_MAX).catch('') }).optional(),
});

const CompanionsSchema = z.array(OldIdSchema).max(16);

handle(IpcChannel.chat.history, [IdSchema], async (id) => {
  const rows = await readRecent(id, CHAT_HISTORY_PAGE);
  // The user will probably write soon, and a model's client takes 300 ms to load.
  warmUp().catch(() => {});
  return rows;
});
handle(IpcChannel.chat.historyBefore, [HistoryBeforeSchema], ({ characterId, beforeId }) =>
  readBefore(characterId, beforeId, CHAT_HISTORY_PAGE),
);
handle(IpcChannel.chat.previews, [], readPreviews);
handle(IpcChannel.chat.opened, [IdSchema, OpenedSchema], async (id, options) => {
  const { sendFirstMeetingTurn } = await import('./greeting');
  return sendFirstMeetingTurn(id, options?.firstMoment?.primary);
});
handle(IpcChannel.chat.send, [ChatLineSchema], send);

handle(IpcChannel.home.nextSteps, [CompanionsSchema], readNextSteps);

async function warmUp(): Promise<void> {
  const [{ buildLlmProvider }] = await Promise.all([
    import('../llm/provider'),
    import('./chatTurn'),
  ]);
  await buildLlmProvider();
}

async function send(line: ChatLine): Promise<ChatTurnResult> {
  const { characterId, voicePeers } = line;
  const { sendChatMessage } = await import('./chatTurn');
  // On a call, the page measures the time until the first sound.
  const clock = voicePeers ? null : startChatReplyClock(noteChatMessage(characterId));
  try {
    const show = showIn(characterId, line.id);
    const result = await sendChatMessage(line, (message, speech) => {
      if (message.role === 'companion') clock?.replied();
      show(message, speech);
    });
    // Games measure their own answers.
    if (!result.routed) clock?.ended();
    return result;
  } catch (error) {
    clock?.failed(error);
    if (!isChatAborted(error)) captureSurfaceError('chat', error, characterId);
    throw error;
  }
}

async function readPreviews(): Promise<Record<string, ChatPreview>> {
  const ids = await storedIds();
  const previews = ids.map(async (id): Promise<[string, ChatPreview][]> => {
    const row = await readLast(id).catch(() => null);
    if (!row) return [];
    const { role, text, ts, event, inGame } = row;
    return [[id, { role, text, ts, event, inGame }]];
  });
  return Object.fromEntries((await Promise.all(previews)).flat());
}

async function readNextSteps(ids: string[]): Promise<Record<string, HomeNextStep>> {
  const { readHomeNextStep } = await import('./nextStep/ledger');
  const steps = [...new Set(ids)].map(async (id): Promise<[string, HomeNextStep][]> => {
    const step = await readHomeNextStep(paths.memoryDir(id), id);
    return step ? [[id, step]] : [];
  });
  return Object.fromEntries((await Promise.all(steps)).flat());
}
