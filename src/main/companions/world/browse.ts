import type { BrowseEntry, BrowsePage, BrowseQuery } from '#shared/browse';
import { textOf } from '#shared/json';
import { loadConfig } from '../../config/store';
import { getClient } from '../../hosted/client';
import { backendUrl } from '../../hosted/hosted';
import { getProfileNames } from '../../hosted/userNames';
import { currentUserId } from '../../profile/scope';
import { listCharacters } from '../characters';
import { shortName } from '../names';
import { fetchAddCounts, fetchBrowseRows } from './search';

const SNIPPET_MAX = 120;

/** Returns a page of the companions that others share. */
export async function browse(query: BrowseQuery): Promise<BrowsePage> {
  const client = await getClient();
  const { rows, sorted, error } = await fetchBrowseRows(client, query);
  if (error !== null) {
    return { entries: [], hasMore: false, sorted: false, failure: 'rpc_failed' };
  }
  const ids = rows.map(({ id }) => String(id));
  const [known, names, counts] = await Promise.all([
    libraryIds(),
    getProfileNames(rows.map(({ owner }) => String(owner ?? ''))),
    fetchAddCounts(client, ids),
  ]);
  const entries = rows.map((row): BrowseEntry => {
    const [id, owner, updated] = [textOf(row.id), textOf(row.owner), textOf(row.updated_at)];
    const images = `${backendUrl()}/storage/v1/object/public`;
    const image = (has: unknown, path: string, version = '') =>
      has && owner ? withVersion(`${images}/${path}`, version) : null;
    return {
      id,
      name: shortName(textOf(row.name)),
      personaSnippet: snippet(textOf(row.persona_source)),
      creatorLabel: `by ${names.get(owner) ?? (owner ? `user-${owner.slice(0, 4)}` : 'anonymous')}`,
      publicId: textOf(row.public_id) || null,
      portraitUrl: image(row.portrait_image, `portraits/${owner}/${id}.png`, updated),
      thumbUrl: image(row.portrait_image, `portraits/${owner}/${id}.thumb.webp`, updated),
      skinUrl: image(row.skin_png_sha256, `skins/${owner}/${id}.png`),
      updatedAt: updated || textOf(row.created_at),
      inMyLibrary: known.has(id),
      addCount: counts && (counts.get(id) ?? 0),
    };
  });
  return { entries, hasMore: rows.length === query.limit, sorted };
}

const snippet = (persona: string): string =>
  persona.length > SNIPPET_MAX ? `${persona.slice(0, SNIPPET_MAX).trimEnd()}…` : persona;

/** Adds a version, because a changed image has the same address and is cached for days. */
export const withVersion = (address: string, version: string): string =>
  version
    ? `${address}${address.includes('?') ? '&' : '?'}v=${encodeURIComponent(version)}`
    : address;

async function libraryIds(): Promise<Set<string>> {
  const [characters, { added_world_ids }] = await Promise.all([listCharacters(), loadConfig()]);
  const account = currentUserId();
  const own = characters.filter((character) =>
    account ? character.owner === account : !character.owner && !character.is_default,
  );
  return new Set([...own.map(({ id }) => id), ...added_world_ids]);
}
