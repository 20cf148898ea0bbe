import { z } from 'zod';
import { currentSession, getClient } from '../../hosted/client';
import { hostedApiUrl } from '../../hosted/hosted';
import { request } from '../../service/request';

// How a companion is set up for one game. All her players share this.

const READ_MS = 5000;
const WRITE_MS = 10_000;
const TABLE = 'character_game_profiles';

const ProfileSchema = z.object({
  game: z.string(),
  kind: z.string(),
  data: z.unknown(),
  /** "auto" if the program worked it out. */
  source: z.enum(['user', 'auto']),
  /** The version of the code that worked it out. */
  version: z.int(),
});
export type GameProfile = z.infer<typeof ProfileSchema>;

interface Key {
  characterId: string;
  game: string;
  kind: string;
}

/** Returns `null` if there is no valid profile. Rejects if the cloud can't be asked. */
export async function readGameProfile({ characterId, ...key }: Key): Promise<GameProfile | null> {
  const { data, error } = await (await getClient())
    .from(TABLE)
    .select('character_id, game, kind, data, source, version')
    .match({ character_id: characterId, ...key })
    .limit(1)
    .abortSignal(AbortSignal.timeout(READ_MS));
  if (error) throw new Error(error.message || error.code || 'error');
  return ProfileSchema.safeParse(data[0]).data ?? null;
}

const WrittenSchema = z.object({
  ok: z.literal(true),
  won: z.boolean().catch(false),
  profile: ProfileSchema,
});

/**
 * Stores a profile unless there already is one. Returns the stored profile, and whether it is this
 * one.
 */
export async function writeGameProfile(
  { characterId, game, kind }: Key,
  { version, source, data }: Pick<GameProfile, 'version' | 'source' | 'data'>,
): Promise<{ won: boolean; profile: GameProfile }> {
  const session = await currentSession().catch(() => null);
  if (!session) throw new Error('no_session');
  const { ok, status, json } = await request(`${hostedApiUrl()}/games/profile`, {
    accessToken: session.accessToken,
    body: { characterId, game, kind, version, source, data },
    timeoutMs: WRITE_MS,
  });
  if (!ok) throw new Error(`http_${status}`);
  const { data: written } = WrittenSchema.safeParse(json);
  if (!written) throw new Error('bad_response');
  return written;
}
