import { createHash, randomUUID } from 'node:crypto';
import { zipSync } from 'fflate';
import { type Context, Hono } from 'hono';
import type { ArtStyle } from '../../art/people/styles';
import type { Accounts } from './accounts';
import type { Row, State } from './state';
import { drawWorldPortrait, idOf, isMadeUp, sitterOf } from './world';

const LIMITS = { max_per_character: 8, max_image_bytes: 10 << 20, max_zip_bytes: 64 << 20 };

interface Avatar {
  id: string;
  character_id: string;
  owner: string;
  kind: 'portrait' | 'live2d' | 'rig';
  source: 'card' | 'upload';
  name?: string;
  sha256?: string;
  rev: string;
  bytes: number;
  mime: string;
  is_public: boolean;
  is_default: boolean;
  created_at: string;
  /** The art style, if the local cloud drew it. */
  style?: ArtStyle;
}

interface Commit {
  kind: Avatar['kind'];
  sha256: string;
  source: Avatar['source'];
  staging_path?: string;
  name?: string;
  make_default?: boolean;
}

const sha256Of = (bytes: Uint8Array) => createHash('sha256').update(bytes).digest('hex');
const fileOf = ({ owner, id }: Avatar) => `avatars/${owner}/${id}`;
export const cardFile = ({ owner, id }: Row) => `portraits/${owner}/${id}.png`;

/** Styles for alternative pictures of the same companion. */
const OTHER_STYLES: readonly ArtStyle[] = ['anime', 'celshaded', 'chibi'];

/** Some of the made-up companions have a second picture, and a few have a moving one. */
function worldAvatars({ id, owner, created_at }: Row): Avatar[] {
  const chance = Number.parseInt(String(id).slice(0, 2), 16);
  const made = (what: string, more: Pick<Avatar, 'kind' | 'source'> & Partial<Avatar>): Avatar => ({
    id: idOf(`${what} of ${id}`),
    character_id: String(id),
    owner: String(owner),
    rev: sha256Of(Buffer.from(`${what} of ${id}`)),
    bytes: 0,
    mime: 'image/png',
    is_public: true,
    is_default: what === 'card',
    created_at: String(created_at),
    ...more,
  });
  const style = OTHER_STYLES[chance % 6];
  return [
    made('card', { kind: 'portrait', source: 'card' }),
    ...(style
      ? [made(style, { kind: 'portrait', source: 'upload', name: 'Second sitting', style })]
      : []),
    ...(chance % 5 === 0
      ? [
          made('rig', {
            kind: 'rig',
            source: 'upload',
            name: 'On the move',
            mime: 'application/zip',
          }),
        ]
      : []),
  ];
}

export const avatarsOf = ({ tables }: State, character: Row): Avatar[] =>
  isMadeUp(character)
    ? worldAvatars(character)
    : ((tables.avatars ?? []) as unknown as Avatar[]).filter(
        ({ character_id }) => character_id === character.id,
      );

/**
 * Returns the file of an avatar that isn't a card picture. Made-up ones are drawn on the first
 * request.
 */
export async function avatarFile({ files }: State, character: Row, avatar: Avatar) {
  const stored = files[fileOf(avatar)];
  if (stored) return Buffer.from(stored.base64, 'base64');
  if (avatar.style) return drawWorldPortrait(character, avatar.style);
  const [{ sampleRig }, { personFor }] = await Promise.all([
    import('../sampleAvatars'),
    import('../../art/people/personFor'),
  ]);
  const { description, seed } = await sitterOf(character);
  const { files: parts } = await sampleRig(personFor(description, seed));
  return zipSync(Object.fromEntries(parts.map(({ path, bytes }) => [path, bytes])));
}

/** A stand-in for the library of each companion's avatars. */
export function avatarRoutes(accounts: Accounts): Hono {
  const app = new Hono();
  const { state } = accounts;
  const staged = new Map<string, Buffer>();
  const no = (c: Context, status: 400 | 401 | 403 | 404 | 409, error: string) =>
    c.json({ error }, status);

  const characterOf = (c: Context) =>
    state.tables.characters?.find(({ id }) => id === c.req.param('character'));
  const isOwner = (c: Context) =>
    characterOf(c)?.owner === accounts.user(c.req.header('authorization'))?.id;

  app.use('/avatars/v1/:character/*', async (c, next) => {
    if (!accounts.session(c.req.header('authorization'))) return no(c, 401, 'no_session');
    const character = characterOf(c);
    if (!character) return no(c, 404, 'no_character');
    const isAllowed = isOwner(c) || (c.req.method === 'GET' && character.shared);
    return isAllowed ? next() : no(c, 403, 'not_yours');
  });

  app.get('/avatars/v1/:character', (c) => {
    const character = characterOf(c) ?? {};
    const is_owner = isOwner(c);
    const urlOf = (avatar: Avatar) => {
      const isCard = avatar.source === 'card';
      const path = isCard
        ? `/supabase/storage/v1/object/public/${cardFile(character)}`
        : `/avatars/files/${character.id}/${avatar.id}`;
      return new URL(`${path}?rev=${avatar.rev.slice(0, 8)}`, c.req.url).href;
    };
    const avatars = avatarsOf(state, character).filter(({ is_public }) => is_owner || is_public);
    return c.json({
      character_id: character.id,
      is_owner,
      character_public: character.shared === true,
      default_id: avatars.find(({ is_default }) => is_default)?.id ?? null,
      limits: LIMITS,
      avatars: avatars.map((avatar, sort_order) => ({
        ...avatar,
        sort_order,
        moderation: 'clean',
        shareable: true,
        url: urlOf(avatar),
      })),
    });
  });

  app.patch('/avatars/v1/:character/:avatar', async (c) => {
    const flags = await c.req.json<Partial<Pick<Avatar, 'is_public' | 'is_default'>>>();
    const avatars = avatarsOf(state, characterOf(c) ?? {});
    const avatar = avatars.find(({ id }) => id === c.req.param('avatar'));
    if (!avatar) return no(c, 404, 'no_avatar');
    if (flags.is_public === false && isLastPublic(c, avatar)) return no(c, 409, 'last_public');
    if (flags.is_default) for (const other of avatars) other.is_default = false;
    Object.assign(avatar, flags);
    return c.json({});
  });

  function isLastPublic(c: Context, avatar: Avatar): boolean {
    const character = characterOf(c) ?? {};
    const others = avatarsOf(state, character).filter(({ id }) => id !== avatar.id);
    return character.shared === true && !others.some(({ is_public }) => is_public);
  }

  app.delete('/avatars/v1/:character/:avatar', (c) => {
    const avatars = avatarsOf(state, characterOf(c) ?? {});
    const avatar = avatars.find(({ id }) => id === c.req.param('avatar'));
    if (!avatar) return no(c, 404, 'no_avatar');
    if (avatar.source === 'card') return no(c, 409, 'card_avatar');
    if (avatars.length > 1 && isLastPublic(c, avatar)) return no(c, 409, 'last_public');
    state.tables.avatars = state.tables.avatars?.filter(({ id }) => id !== avatar.id) ?? [];
    delete state.files[fileOf(avatar)];
    return c.json({});
  });

  app.post('/avatars/v1/:character/upload', async (c) => {
    const { sha256 } = await c.req.json<{ sha256: string }>();
    const avatars = avatarsOf(state, characterOf(c) ?? {});
    if (avatars.length >= LIMITS.max_per_character) return no(c, 409, 'too_many');
    if (avatars.some((avatar) => avatar.sha256 === sha256)) return c.json({ state: 'exists' });
    const path = randomUUID();
    const url = new URL(`/avatars/staging/${path}`, c.req.url).href;
    return c.json({ state: 'upload', upload: { url, path } });
  });

  app.put('/avatars/staging/:path', async (c) => {
    staged.set(c.req.param('path'), Buffer.from(await c.req.arrayBuffer()));
    return c.json({});
  });

  app.post('/avatars/v1/:character/commit', async (c) => {
    const order = await c.req.json<Commit>();
    const character = characterOf(c) ?? {};
    const avatars = avatarsOf(state, character);
    const { kind, source, sha256, name, staging_path = '' } = order;
    const same = avatars.find((each) =>
      source === 'card' ? each.source === 'card' : each.sha256 === sha256,
    );
    const card = state.files[cardFile(character)];
    const bytes =
      source === 'card' ? card && Buffer.from(card.base64, 'base64') : staged.get(staging_path);
    staged.delete(staging_path);
    if (!bytes && !same) return no(c, 409, source === 'card' ? 'no_card' : 'missing_upload');
    if (bytes && sha256Of(bytes) !== sha256) {
      return no(c, 409, source === 'card' ? 'card_changed' : 'hash_mismatch');
    }
    const avatar: Avatar = {
      id: randomUUID(),
      character_id: String(character.id),
      owner: String(character.owner),
      kind,
      source,
      name,
      created_at: new Date().toISOString(),
      is_public: character.shared === true,
      is_default: avatars.length === 0,
      ...same,
      ...(bytes && { sha256, rev: sha256, bytes: bytes.length }),
      mime: kind === 'portrait' ? 'image/png' : 'application/zip',
    } as Avatar;
    if (bytes && source !== 'card') {
      const base64 = bytes.toString('base64');
      state.files[fileOf(avatar)] = { type: avatar.mime, cacheControl: '', base64 };
    }
    const others = (state.tables.avatars ?? []).filter(({ id }) => id !== avatar.id);
    if (order.make_default) {
      for (const other of avatars) other.is_default = false;
      avatar.is_default = true;
    }
    const rows = { ...avatar } as Row;
    state.tables.avatars = source === 'card' ? [rows, ...others] : [...others, rows];
    return c.json({ avatar: { id: avatar.id, rev: avatar.rev, moderation: 'clean' } });
  });

  app.get('/avatars/files/:character/:avatar', async (c) => {
    const character = characterOf(c);
    const avatar =
      character && avatarsOf(state, character).find(({ id }) => id === c.req.param('avatar'));
    if (!avatar) return c.notFound();
    const bytes = await avatarFile(state, character, avatar);
    return c.body(new Uint8Array(bytes), 200, { 'content-type': avatar.mime });
  });

  return app;
}
