import type { ToBot } from '#shared/games/botMessages';
import type { GameMode } from '#shared/ipc/games/bots';
import { onCallChange } from '../../calls/registry';
import { summonedAs } from './summoned';

// Messages to a companion in a game. Each function returns whether it could be sent.

const send = (characterId: string, message: ToBot): boolean =>
  summonedAs(characterId)?.post(message) ?? false;

const sendIfInWorld = (characterId: string, message: ToBot): boolean =>
  summonedAs(characterId)?.isThere === true && send(characterId, message);

interface Line {
  from: string;
  text: string;
  /** Whether the line was spoken on a call. */
  voice: boolean;
  /** The companion's line that the user interrupted. */
  interrupted?: { line: string };
}

/** Sends the companion a line from the user, which she answers in the game. */
export const sendKezChat = (characterId: string, { interrupted, ...line }: Line): boolean =>
  sendIfInWorld(characterId, {
    type: 'kez-chat',
    ...line,
    ...(interrupted && { interrupted: true, cutLine: interrupted.line }),
  });

/** Sends the companion a line that was said to another one on a group call. */
export const observeKezChat = (characterId: string, from: string, text: string): boolean =>
  send(characterId, { type: 'kez-chat-observe', from, text });

/** Tells a companion who is joining what the user says to her in the app. */
export const noteSaidBefore = (characterId: string, text: string): boolean =>
  send(characterId, { type: 'said-before', text });

onCallChange(({ characterId, onCall }) => {
  send(characterId, { type: 'voice-call', active: onCall });
});

export const greetVoiceCall = (characterId: string): boolean =>
  sendIfInWorld(characterId, { type: 'voice-call-greet' });

/** Ends the companion's current answer. What she is doing goes on. */
export const interruptInGame = (characterId: string): boolean =>
  sendIfInWorld(characterId, { type: 'voice-interrupt' });

export const setGamePaused = (characterId: string, paused: boolean): boolean =>
  send(characterId, { type: 'game-pause', paused });

/** Sets whether the companion only reacts to the user, or follows her own plans. */
export const setGameMode = (characterId: string, mode: GameMode): boolean =>
  send(characterId, { type: 'game-mode', mode });

/** Sets whether the user is looking at the companion's dashboard. */
export const setDashboardWatch = (characterId: string, active: boolean): boolean =>
  send(characterId, { type: 'dashboard-watch', active });
