import { z } from 'zod';
import { CALL_END_REASONS, INTERRUPT_KINDS } from '#shared/calls';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { CHAT_TEXT_MAX } from '#shared/limits';
import { PeersSchema, shortName } from '../companions/names';
import {
  noteCutOff,
  observeVoiceLine,
  sendCompanionVoiceTurn,
  sendVoiceIdleTurn,
} from '../conversation/callTurns';
import { stampLastChatted } from '../conversation/lastChatted';
import { showIn } from '../conversation/show';
import { endTurn } from '../conversation/turns';
import { handle } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { prewarmTts } from '../voice/speak/prewarm';
import { closeCallsOnPageEnd, noteCallEnded } from './closing';
import { greetVoiceCall } from './greeting';
import { applyCallReport, isCallActive, noteUnheard } from './registry';
import { userRestedMs } from './userRest';

const CountSchema = z.int().min(0);
const NameSchema = z.string().transform(shortName);
const LineSchema = z.string().min(1).max(CHAT_TEXT_MAX);

const CutOffSchema = z.object({
  characterId: IdSchema,
  heard: z.string().max(CHAT_TEXT_MAX).optional(),
});

const ReportSchema = z.object({
  characterId: IdSchema,
  active: z.boolean(),
  live: z.boolean().optional(),
  connectedMs: CountSchema.optional(),
  reason: z.enum(CALL_END_REASONS).optional(),
  interrupts: z.record(z.enum(INTERRUPT_KINDS), CountSchema).optional(),
});

const { voice } = IpcChannel;

handle(voice.callState, [ReportSchema], async (report, page) => {
  const change = applyCallReport(report);
  if (!change) return;
  if (change.onCall) closeCallsOnPageEnd(page);
  const { characterId, reason, interrupts } = report;
  const { connectedMs } = change;
  if (!change.onCall) endTurn(characterId);
  if (connectedMs) void noteCallEnded({ characterId, connectedMs, reason, interrupts });
  await stampLastChatted(characterId);
});

handle(
  voice.greet,
  [z.object({ characterId: IdSchema, peers: PeersSchema })],
  ({ characterId, peers }) => {
    prewarmTts();
    return greetVoiceCall(characterId, peers);
  },
);

handle(
  voice.companionTurn,
  [
    z.object({
      characterId: IdSchema,
      id: z.guid(),
      speakerName: NameSchema,
      peers: PeersSchema,
      depth: CountSchema,
    }),
  ],
  (line) => {
    prewarmTts();
    return sendCompanionVoiceTurn(line, showIn(line.characterId, line.id));
  },
);

handle(
  voice.idleNudge,
  [
    z.object({
      characterId: IdSchema,
      id: z.guid(),
      quietSeconds: z.number().min(0).max(3600),
      peers: PeersSchema,
      awaitingAnswer: z.boolean(),
    }),
  ],
  (silence) => {
    const { characterId, id } = silence;
    if (!isCallActive(characterId)) return { messages: [] };
    return sendVoiceIdleTurn(silence, showIn(characterId, id));
  },
);

handle(
  voice.cutOff,
  [CutOffSchema],
  scopedChange(async ({ characterId, heard }) => {
    endTurn(characterId);
    if (heard !== undefined) await noteCutOff(characterId, heard);
  }),
);

handle(voice.inputRestedMs, [], userRestedMs);

handle(voice.unheard, [z.array(CutOffSchema)], async (cuts) => noteUnheard(cuts));

handle(
  voice.observe,
  [z.object({ characterId: IdSchema, from: NameSchema, text: LineSchema })],
  async ({ characterId, from, text }) => {
    await observeVoiceLine(characterId, from, text);
  },
);
