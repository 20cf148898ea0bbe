import type { ToBot } from '#shared/games/botMessages';
import type { GameMode } from '#shared/ipc/games/bots';
import { onCallChange } from '../../calls/registry';
import { summonedAs } from './summoned';

// What the program sends a companion in a game. Each returns whether it reached her.

const send = (characterId: string, message: ToBot): boolean =>
  summonedAs(characterId)?.post(message) ?? false;

/** What only makes sense to somebody who is in the world by now. */
const sendIfInWorld = (characterId: string, message: ToBot): boolean =>
  summonedAs(characterId)?.isThere === true && send(characterId, message);

interface Line {
  /** Who says it. */
  from: string;
  text: string;
  /** Spoken on a call. */
  voice: boolean;
  /** Said over this line of hers. */
  interrupted?: { line: string };
}

/** Gives her a line of the user's, which she answers in the game; false while she isn't there yet. */
export const sendKezChat = (characterId: string, { interrupted, ...line }: Line): boolean =>
  sendIfInWorld(characterId, {
    type: 'kez-chat',
    ...line,
    ...(interrupted && { interrupted: true, cutLine: interrupted.line }),
  });

/** Lets her hear what was said to somebody else on a group call. */
export const observeKezChat = (characterId: string, from: string, text: string): boolean =>
  send(characterId, { type: 'kez-chat-observe', from, text });

onCallChange(({ characterId, onCall }) => {
  send(characterId, { type: 'voice-call', active: onCall });
});

/** Has her greet the user on a call. */
export const greetVoiceCall = (characterId: string): boolean =>
  sendIfInWorld(characterId, { type: 'voice-call-greet' });

/** Holds whatever she does, until it is lifted. Her status tells of it, also after a reload. */
export const setGamePaused = (characterId: string, paused: boolean): boolean =>
  send(characterId, { type: 'game-pause', paused });

/** Whether she only reacts to the user, or has plans of her own. */
export const setGameMode = (characterId: string, mode: GameMode): boolean =>
  send(characterId, { type: 'game-mode', mode });

/** Whether the user looks at her dashboard. */
export const setDashboardWatch = (characterId: string, active: boolean): boolean =>
  send(characterId, { type: 'dashboard-watch', active });
