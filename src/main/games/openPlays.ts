import { z } from 'zod';
import type { ChatMessage } from '#shared/chatMessage';
import { type DigestLine, SessionDigestSchema } from '#shared/games/botMessages';
import { GAME_IDS } from '#shared/games/names';
import { getCharacter } from '../companions/characters';
import { persistQuitSession } from '../conversation/nextStep/pendingCheck';
import { recordSession } from '../history/sessionRecord';
import { inShort } from '../history/sharedHistory';
import { readRecent } from '../history/transcript';
import { isProfileOpen } from '../profile/barrier';
import { pathsOf } from '../profile/paths';
import { getActiveScope } from '../profile/scope';
import { errorName, logger } from '../service/log';
import { record } from '../storage/record';
import { notePlayed } from './playtime';

const CHAT_ROWS = 80;

const PlaySchema = z.object({
  /** Of the row that will tell of it in the chat. */
  id: z.guid(),
  game: z.enum(GAME_IDS),
  startedAt: z.number(),
  lastAt: z.number(),
  digest: SessionDigestSchema.optional().catch(undefined),
});
/** A companion's time in a game, as far as it is known. */
export type Play = z.infer<typeof PlaySchema>;

/** The companion who plays, and the profile that she belongs to. */
export interface PlayOwner {
  characterId: string;
  scope: string;
}

/** What goes on in a profile, by companion: the start after a crash finds it here. */
const openPlays = (scope: string) =>
  record(pathsOf(scope).openPlaysPath, z.record(z.string(), PlaySchema));

export const keepOpen = ({ characterId, scope }: PlayOwner, play: Play): Promise<unknown> =>
  openPlays(scope).change((plays) => ({ ...plays, [characterId]: play }));

const forget = ({ characterId, scope }: PlayOwner): Promise<unknown> =>
  openPlays(scope).change(({ [characterId]: _, ...others }) => others);

/** Writes into the chat that a game is over, and adds up its time; until then it stays open. */
export async function settlePlay({ characterId, scope }: PlayOwner, play: Play): Promise<boolean> {
  const { id, game, startedAt, lastAt, digest } = play;
  const durationMs = lastAt - startedAt;
  const said = await newToChat(characterId, digest?.lines ?? []);
  const event: ChatMessage['event'] = {
    kind: 'play',
    game,
    durationMs,
    ...(said.length > 0 && { said }),
  };
  // Whose profile has closed meanwhile finds it open, and has it settled next time.
  if (!isProfileOpen(scope)) return false;
  if (!(await recordSession(characterId, event, { id, ts: lastAt }))) return false;
  await notePlayed(characterId, durationMs, scope);
  await forget({ characterId, scope });
  return true;
}

/** What the user wrote to her in the app stands there already, and so does what she answered. */
async function newToChat(characterId: string, lines: readonly DigestLine[]): Promise<DigestLine[]> {
  const rows = await readRecent(characterId, CHAT_ROWS).catch((): ChatMessage[] => []);
  const known = new Set(rows.map(({ text }) => inShort(text)));
  return lines.filter(({ text }) => !known.has(text));
}

/** Settles what the last run had no time to, as when the program crashed. */
export async function settleLeftPlays(): Promise<void> {
  const scope = getActiveScope();
  const left = await openPlays(scope).read();
  for (const [characterId, play] of Object.entries(left)) {
    await settleLeft({ characterId, scope }, play).catch((error) =>
      logger.warn(`a game of the last run stays open: ${errorName(error)}`),
    );
  }
}

async function settleLeft(owner: PlayOwner, play: Play): Promise<void> {
  const { characterId } = owner;
  const { game, startedAt, lastAt: endedAt, digest } = play;
  const ended = { characterId, game, durationMs: endedAt - startedAt, endedAt, digest };
  // Whoever has gone meanwhile isn't asked about at each start.
  if (!(await getCharacter(characterId))) await forget(owner);
  else if (await settlePlay(owner, play)) persistQuitSession({ ...ended, surface: 'game' });
}
