import type { SpokenTurn } from '#shared/calls';
import { GREETING } from '#shared/chatTurn';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { sendVoiceGreetingTurn } from '../conversation/callTurns';
import { onceConnected } from '../conversation/deliver';
import { readOpenPlan } from '../conversation/nextStep/ledger';
import { meetAgain } from '../conversation/nextStep/sessionEnd';
import { greetFirst } from '../conversation/parts';
import { showIn } from '../conversation/show';
import { endOfTurn, endTurn, isTurnRunning } from '../conversation/turns';
import { paths } from '../profile/paths';
import { noteSurface } from '../telemetry/surfaces';
import { isCallActive, whenConnected } from './registry';

const describePlan = ({ step, game }: { step: string; game: GameId | null }) =>
  game ? `${GAME_NAMES[game]}: ${step}` : step;

/**
 * Lets the companion speak first on a call. If she is alone with the user, she resumes their plan.
 */
export async function greetVoiceCall(characterId: string, peers: string[]): Promise<SpokenTurn> {
  noteSurface('voice');
  // In a game, she greets the user from there. She took up the open plan when she joined it.
  if (peers.length === 0 && greetFirst(characterId)) return { messages: [] };
  // First let her answer what the user wrote before the call. This ends any other turn.
  endTurn(characterId);
  await endOfTurn(characterId);
  // The user may have hung up in the meantime, or said something that she is answering.
  if (!isCallActive(characterId) || isTurnRunning(characterId)) return { messages: [] };
  const plan = await readOpenPlan(paths.memoryDir(characterId)).catch(() => null);
  await meetAgain(characterId);
  return sendVoiceGreetingTurn(characterId, {
    peers,
    plan: peers.length > 0 ? undefined : plan && describePlan(plan),
    deliver: onceConnected(characterId, showIn(characterId, GREETING), (signal) =>
      whenConnected(characterId, signal),
    ),
  });
}
