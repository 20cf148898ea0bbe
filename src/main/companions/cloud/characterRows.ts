import { isDeepStrictEqual } from 'node:util';
import type { SupabaseClient } from '@supabase/supabase-js';
import { type Character, CharacterSchema } from '#shared/character';
import { CodedError } from '#shared/codedError';
import { withinReason } from '#shared/ipc/arguments';
import { isRecord } from '#shared/json';
import { backendError } from '../../hosted/backendError';
import { getClient } from '../../hosted/client';
import { withTimeout } from '../../hosted/withTimeout';
import { logger } from '../../service/log';

type Row = Record<string, unknown>;

/** A row of the table "characters", without what the backend itself gives and keeps. */
export function characterToRow(character: Character, owner: string): Row {
  const { id, kind, slug, name, persona, skin, username, shared, description } = character;
  return {
    id,
    owner,
    kind,
    slug,
    name,
    persona_source: persona.source,
    persona_expanded: persona.expanded,
    skin_source: skin.source,
    mojang_username: skin.mojang_username,
    skin_png_sha256: skin.png_sha256,
    skin_applied_at: skin.applied_at,
    username,
    is_default: false,
    shared,
    portrait_image: inFolderOf(owner, character.portrait_image),
    // It has no column of its own.
    metadata: { ...character.metadata, ...(description != null && { description }) },
  };
}

const inFolderOf = (owner: string, portrait: string | null) =>
  portrait && !portrait.includes('/') ? `${owner}/${portrait}` : portrait;

/** Whether the cloud stores both alike. */
export const isSameRow = (a: Character, b: Character): boolean =>
  isDeepStrictEqual(characterToRow(a, ''), characterToRow(b, ''));

/** Throws for a row that no companion can be made of. */
function rowToCharacter(row: Row): Character {
  const { description, ...metadata } = isRecord(row.metadata) ? row.metadata : {};
  const { owner, portrait_image: portrait } = row;
  const isOwn = typeof portrait === 'string' && portrait.startsWith(`${owner}/`);
  return withinReason(CharacterSchema).parse({
    id: row.id,
    owner: owner ?? null,
    kind: row.kind ?? undefined,
    public_id: row.public_id ?? null,
    slug: row.slug ?? null,
    name: row.name,
    persona: { source: row.persona_source ?? '', expanded: row.persona_expanded ?? '' },
    skin: {
      source: row.skin_source ?? undefined,
      mojang_username: row.mojang_username ?? null,
      png_sha256: row.skin_png_sha256 ?? null,
      applied_at: row.skin_applied_at ?? null,
    },
    username: row.username ?? null,
    shared: row.shared ?? true,
    portrait_image: isOwn ? portrait.slice(`${owner}/`.length) : (portrait ?? null),
    metadata,
    description: typeof description === 'string' ? description : null,
    created: row.created_at ?? new Date().toISOString(),
    cloud_updated_at: row.updated_at ?? null,
  });
}

/** Inserts or replaces a companion's row, as one of this owner. Gives the public id that she has there. */
export async function upsertCharacter(
  character: Character,
  owner: string,
  client?: SupabaseClient,
): Promise<string | null> {
  if (character.is_default) {
    throw new CodedError('CLOUD_SYNC_REFUSED_DEFAULT', 'bundled defaults never upload');
  }
  if (character.portrait_image?.startsWith('data:')) {
    throw new CodedError(
      'CLOUD_SYNC_REFUSED_DATA_URL',
      'upload portrait bytes via uploadPortrait first',
    );
  }
  const table = await characters(client);
  const { data, error, status } = await withTimeout(`upsert ${character.id}`, (signal) =>
    table.upsert(characterToRow(character, owner)).select('public_id').abortSignal(signal),
  );
  if (error) throw backendError('CLOUD_SYNC_UPSERT_FAILED', { error, status });
  return CharacterSchema.shape.public_id.catch(null).parse(data[0]?.public_id);
}

/** All companions of an owner; a row that can't be read as one is left out. */
export async function listMyCharacters(owner: string): Promise<Character[]> {
  const table = await characters();
  const { data, error, status } = await withTimeout('list', (signal) =>
    table.select('*').eq('owner', owner).retry(false).abortSignal(signal),
  );
  if (error) throw backendError('CLOUD_LIST_FAILED', { error, status });
  return data.flatMap((row) => {
    try {
      return rowToCharacter(row);
    } catch {
      logger.warn(`the cloud's row of ${row.id} is no companion`);
      return [];
    }
  });
}

/** A companion as the cloud has her, of any owner; null when there is no row to see. */
export async function downloadCharacter(id: string): Promise<Character | null> {
  const table = await characters();
  const { data, error, status } = await withTimeout(`download ${id}`, (signal) =>
    table.select('*').eq('id', id).limit(1).abortSignal(signal),
  );
  if (error) throw backendError('CLOUD_DOWNLOAD_FAILED', { error, status });
  return data[0] ? rowToCharacter(data[0]) : null;
}

export interface CloudOwnership {
  owner: string | null;
  shared: boolean;
}

/** Whose these companions are, by id, as far as the cloud has them and shows them to the user. */
export async function readOwnership(ids: string[]): Promise<Map<string, CloudOwnership>> {
  if (ids.length === 0) return new Map();
  const table = await characters();
  const { data, error, status } = await withTimeout('ownership', (signal) =>
    table.select('id, owner, shared').in('id', ids).abortSignal(signal),
  );
  if (error) throw backendError('CLOUD_DOWNLOAD_FAILED', { error, status });
  return new Map(data.map(({ id, owner, shared }) => [id, { owner, shared }]));
}

export async function deleteCharacterRow(id: string, client?: SupabaseClient): Promise<void> {
  const table = await characters(client);
  const { error, status } = await withTimeout(`delete ${id}`, (signal) =>
    table.delete().eq('id', id).abortSignal(signal),
  );
  if (error) throw backendError('CLOUD_DELETE_FAILED', { error, status });
}

const characters = async (client?: SupabaseClient) =>
  (client ?? (await getClient())).from('characters');
