import type { SpokenTurn } from '#shared/calls';
import { GREETING } from '#shared/chatTurn';
import { IpcChannel } from '#shared/ipc/contract';
import { sendVoiceGreetingTurn } from '../conversation/callTurns';
import { consumeNextStep, readPendingPlan } from '../conversation/nextStep/ledger';
import { meetAgain } from '../conversation/nextStep/sessionEnd';
import { greetFirst } from '../conversation/parts';
import { showIn } from '../conversation/show';
import { trackScopedWrite } from '../profile/barrier';
import { paths } from '../profile/paths';
import { noteSurface } from '../telemetry/surfaces';
import { pushTo } from '../windows/push';
import { whenConnected } from './registry';

/** Has a companion speak first on a call, about what the two left open when they are alone. */
export async function greetVoiceCall(characterId: string, peers: string[]): Promise<SpokenTurn> {
  noteSurface('voice');
  meetAgain(characterId);
  if (peers.length === 0 && greetFirst(characterId)) return { messages: [] };
  const plan = await takeUpPlan(characterId).catch(() => null);
  return sendVoiceGreetingTurn(characterId, {
    peers,
    plan: peers.length > 0 ? undefined : plan,
    show: showIn(characterId, GREETING),
    // Whoever hangs up while it rings has heard nothing of it.
    heard: (signal) => whenConnected(characterId, signal),
  });
}

async function takeUpPlan(characterId: string): Promise<string | null> {
  const memoryDir = paths.memoryDir(characterId);
  const plan = await readPendingPlan(memoryDir);
  if (await trackScopedWrite(consumeNextStep(memoryDir))) {
    pushTo('main', IpcChannel.home.nextStepChanged, { characterId });
  }
  return plan;
}
