import type { WebContents } from 'electron';
import type { CallEndReason, InterruptCounts } from '#shared/calls';
import { noteCutOff } from '../conversation/callTurns';
import { consumeGoodbye } from '../conversation/goodbyes';
import { checkEndedCall, type MainEndReason } from '../conversation/nextStep/sessionEnd';
import { endTurn } from '../conversation/turns';
import { recordSession } from '../history/sessionRecord';
import { trackScopedWrite } from '../profile/barrier';
import { onProfileEnd } from '../service/endings';
import { Listeners } from '../service/listeners';
import { logger } from '../service/log';
import { capture } from '../telemetry/analytics';
import { onPageEnd, type PageEnd } from '../windows/pageEnd';
import { closeAllCalls, noteUnheard, stopAwaitingReports } from './registry';

const closed = new Listeners<void>('calls closed');

/** Calls `listener` when the main process ends the calls itself, not their page. */
export const onCallsClosed = (listener: () => void) => closed.add(listener);

onProfileEnd('calls', closeCalls);

/** Ends every call without asking its page. */
async function closeCalls(reason: MainEndReason): Promise<void> {
  const calls = closeAllCalls();
  if (calls.length === 0) return;
  closed.notify();
  for (const { characterId } of calls) endTurn(characterId);
  await Promise.all(
    calls.map(async ({ characterId, connectedMs, heard }) => {
      if (!connectedMs) return;
      if (heard !== undefined) await noteCutOff(characterId, heard);
      await noteCallEnded({ characterId, connectedMs, reason });
    }),
  );
  noteUnheard([]);
}

interface EndedCall {
  characterId: string;
  connectedMs: number;
  reason?: CallEndReason | MainEndReason;
  interrupts?: InterruptCounts;
}

/** Records an ended call in the chat, and saves plans for the next time. */
export async function noteCallEnded(call: EndedCall): Promise<void> {
  const { characterId, connectedMs: durationMs } = call;
  const { reason = 'unspecified', interrupts = {} } = call;
  const goodbye = consumeGoodbye(characterId, 'call');
  capture('voice_call_ended', {
    character_id: characterId,
    duration_ms: durationMs,
    reason,
    next_step_hook: Boolean(goodbye?.plan),
    ended_by_companion: goodbye !== null,
    ...(goodbye?.plan && { next_step_source: 'companion' }),
    ...Object.fromEntries(
      Object.entries(interrupts).map(([kind, count]) => [`interrupt_${kind}`, count]),
    ),
  });
  const row = recordSession(characterId, { kind: 'call', durationMs });
  checkEndedCall({ characterId, durationMs, goodbye }, reason).catch((error: Error) =>
    logger.warn(`what a call left open is lost: ${error.message}`),
  );
  await row;
}

/** Ends a page's calls when it closes or crashes, since it can't report their end. */
export const closeCallsOnPageEnd = (page: WebContents): void => onPageEnd(page, closeWithPage);

function closeWithPage(how: PageEnd): void {
  void trackScopedWrite(closeCalls(how));
  stopAwaitingReports();
}
