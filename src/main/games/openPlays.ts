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
  /** The id of the chat row that will report the session. */
  id: z.guid(),
  game: z.enum(GAME_IDS),
  startedAt: z.number(),
  lastAt: z.number(),
  digest: SessionDigestSchema.optional().catch(undefined),
});
/** A companion's session in a game, as far as it is recorded. */
export type Play = z.infer<typeof PlaySchema>;

/** The companion who plays, and the profile that she belongs to. */
export interface PlayOwner {
  characterId: string;
  scope: string;
}

/** The open sessions of a profile by companion. After a crash, the next start settles them. */
const openPlays = (scope: string) =>
  record(pathsOf(scope).openPlaysPath, z.record(z.string(), PlaySchema));

export const keepOpen = ({ characterId, scope }: PlayOwner, play: Play): Promise<unknown> =>
  openPlays(scope).change((plays) => ({ ...plays, [characterId]: play }));

const removeOpen = ({ characterId, scope }: PlayOwner): Promise<unknown> =>
  openPlays(scope).change(({ [characterId]: _, ...others }) => others);

/** Adds the session to the chat and to the playtime. Returns `false` if it stays open. */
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
  // If the profile has closed, settle the session when it opens again.
  if (!isProfileOpen(scope)) return false;
  if (!(await recordSession(characterId, event, { id, ts: lastAt }))) return false;
  await notePlayed(characterId, durationMs, scope);
  await removeOpen({ characterId, scope });
  return true;
}

/** On a call, lines of the game have a full stop in the chat, but not in the game. */
const withoutFullStop = (text: string): string => text.replace(/[.。]$/, '');

/** Returns the lines that aren't in the chat yet. Lines from the app already are. */
async function newToChat(characterId: string, lines: readonly DigestLine[]): Promise<DigestLine[]> {
  const rows = await readRecent(characterId, CHAT_ROWS).catch((): ChatMessage[] => []);
  const known = new Set(rows.map(({ text }) => withoutFullStop(inShort(text))));
  return lines.filter(({ text }) => !known.has(withoutFullStop(text)));
}

/** Settles sessions that the last run left open, for example after a crash. */
export async function settlePlaysOfLastRun(): Promise<void> {
  const scope = getActiveScope();
  const leftovers = await openPlays(scope).read();
  for (const [characterId, play] of Object.entries(leftovers)) {
    await settleLeftover({ characterId, scope }, play).catch((error) =>
      logger.warn(`a game of the last run stays open: ${errorName(error)}`),
    );
  }
}

async function settleLeftover(owner: PlayOwner, play: Play): Promise<void> {
  const { characterId } = owner;
  const { game, startedAt, lastAt: endedAt, digest } = play;
  const ended = { characterId, game, durationMs: endedAt - startedAt, endedAt, digest };
  // Drop the session of a deleted companion.
  if (!(await getCharacter(characterId))) await removeOpen(owner);
  else if (await settlePlay(owner, play)) persistQuitSession({ ...ended, surface: 'game' });
}
