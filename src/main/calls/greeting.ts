import type { SpokenTurn } from '#shared/calls';
import { GREETING } from '#shared/chatTurn';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { sendVoiceGreetingTurn } from '../conversation/callTurns';
import { onceConnected } from '../conversation/deliver';
import { readOpenPlan } from '../conversation/nextStep/ledger';
import { meetAgain } from '../conversation/nextStep/sessionEnd';
import { greetFirst } from '../conversation/parts';
import { showIn } from '../conversation/show';
import { paths } from '../profile/paths';
import { noteSurface } from '../telemetry/surfaces';
import { whenConnected } from './registry';

const inItsGame = ({ step, game }: { step: string; game: GameId | null }) =>
  game ? `${GAME_NAMES[game]}: ${step}` : step;

/** Has a companion speak first on a call, about what the two left open when they are alone. */
export async function greetVoiceCall(characterId: string, peers: string[]): Promise<SpokenTurn> {
  noteSurface('voice');
  // What the two planned for a game, she took up as she came there.
  if (peers.length === 0 && greetFirst(characterId)) return { messages: [] };
  const plan = await readOpenPlan(paths.memoryDir(characterId)).catch(() => null);
  await meetAgain(characterId);
  return sendVoiceGreetingTurn(characterId, {
    peers,
    plan: peers.length > 0 ? undefined : plan && inItsGame(plan),
    deliver: onceConnected(characterId, showIn(characterId, GREETING), (signal) =>
      whenConnected(characterId, signal),
    ),
  });
}
