import { randomInt } from 'node:crypto';
import { type Context, Hono } from 'hono';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import type { Accounts } from './accounts';
import type { Row } from './state';

interface Table {
  /** The columns that are unique together. */
  key: string[];
  /** The column with the id of the row's owner. */
  owner: string;
  /** Whether other users may read the row. */
  isOpen?: (row: Row) => boolean;
  /** Returns the values that the backend adds to a new row. */
  fill?: () => Row;
}

const PUBLIC_ID_LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789';
const publicId = (): string =>
  Array.from({ length: 4 }, () => PUBLIC_ID_LETTERS[randomInt(36)]).join('');

const TABLES: Record<string, Table> = {
  characters: {
    key: ['id'],
    owner: 'owner',
    isOpen: ({ shared }) => shared === true,
    fill: () => ({ public_id: publicId() }),
  },
  character_game_profiles: {
    key: ['character_id', 'game', 'kind'],
    // Only the hosted API writes these rows.
    owner: 'nobody',
    isOpen: () => true,
  },
  character_library: { key: ['user_id', 'character_id'], owner: 'user_id' },
  deletion_queue: { key: ['user_id', 'storage_paths'], owner: 'user_id' },
  profiles: { key: ['user_id'], owner: 'user_id', isOpen: () => true },
  tos_acceptance: { key: ['user_id', 'tos_version', 'privacy_version'], owner: 'user_id' },
  user_preferences: { key: ['user_id'], owner: 'user_id' },
};

/** Query parameters that aren't filters. */
const OPTIONS = new Set(['select', 'order', 'limit', 'offset', 'columns', 'on_conflict']);

function toFilter([column, condition]: [string, string]): (row: Row) => boolean {
  const [, operator, value = ''] = /^(\w+)\.(.*)$/s.exec(condition) ?? [];
  if (operator === 'eq') return (row) => String(row[column]) === value;
  if (operator === 'is') return (row) => String(row[column] ?? null) === value;
  if (operator === 'in') {
    const quoted = value.slice(1, -1).match(/"(?:[^"\\]|\\.)*"|[^,]+/g) ?? [];
    const values = quoted.map((v) => (v.startsWith('"') ? String(JSON.parse(v)) : v));
    return (row) => values.includes(String(row[column]));
  }
  throw new Error(`The local cloud doesn't know the filter ${column}=${condition}`);
}

function inOrder(order: string | undefined) {
  const [column = '', direction] = order?.split('.') ?? [];
  const sign = direction === 'desc' ? -1 : 1;
  return (a: Row, b: Row) =>
    sign * String(a[column] ?? '').localeCompare(String(b[column] ?? ''), 'en', { numeric: true });
}

function pick(row: Row, select = '*'): Row {
  if (select === '*') return row;
  return Object.fromEntries(select.split(',').map((column) => [column, row[column] ?? null]));
}

const refuse = (c: Context, status: ContentfulStatusCode, code: string, message: string) =>
  c.json({ code, message, details: null, hint: null }, status);

/** The backend's tables and database functions, as far as the program needs them. */
export function rowRoutes(accounts: Accounts, clock: { aheadMs: number }): Hono {
  const app = new Hono();
  const rowsOf = (table: string): Row[] => {
    accounts.state.tables[table] ??= [];
    return accounts.state.tables[table];
  };

  let lastChange = 0;
  /** Returns a unique time for each change, so that it shows which version of a row is newer. */
  const timeOfChange = () => {
    lastChange = Math.max(Date.now() + clock.aheadMs, lastChange + 1);
    return new Date(lastChange).toISOString();
  };

  app.post('/rpc/:name', async (c) => {
    const name = c.req.param('name');
    const call = databaseFunctions[name];
    if (!call) return refuse(c, 404, 'PGRST202', `Could not find the function public.${name}`);
    return c.json(call(await c.req.json(), rowsOf, accounts));
  });

  app.all('/:table', async (c) => {
    const name = c.req.param('table');
    const table = TABLES[name];
    if (!table) return refuse(c, 404, 'PGRST205', `Could not find the table public.${name}`);
    const rows = rowsOf(name);
    const query = c.req.query();
    const filters = Object.entries(query)
      .filter(([key]) => !OPTIONS.has(key))
      .map(toFilter);
    const user = accounts.user(c.req.header('authorization'));
    const isOwn = (row: Row) => row[table.owner] === user?.id;
    const chosen = rows
      .filter((row) => isOwn(row) || table.isOpen?.(row))
      .filter((row) => filters.every((fits) => fits(row)));

    const answer = (result: Row[]) => {
      const picked = result.map((row) => pick(row, query.select));
      if (!c.req.header('accept')?.includes('pgrst.object')) return c.json(picked);
      return picked.length === 1
        ? c.json(picked[0])
        : refuse(c, 406, 'PGRST116', 'JSON object requested, multiple (or no) rows returned');
    };
    const answerWrite = (result: Row[]) =>
      c.req.header('prefer')?.includes('return=representation')
        ? answer(result)
        : c.body(null, 204);

    if (c.req.method === 'GET') {
      const from = Number(query.offset ?? 0);
      const sorted = query.order ? chosen.toSorted(inOrder(query.order)) : chosen;
      return answer(sorted.slice(from, from + Number(query.limit ?? sorted.length)));
    }

    const own = chosen.filter(isOwn);
    if (c.req.method === 'DELETE') {
      accounts.state.tables[name] = rows.filter((row) => !own.includes(row));
      return answerWrite(own);
    }
    const given = [await c.req.json<Row | Row[]>()].flat();
    const now = timeOfChange();
    const refuseOthers = () =>
      refuse(c, 403, '42501', `new row violates row-level security policy for "${name}"`);
    if (c.req.method === 'PATCH') {
      if (own.some((row) => !isOwn({ ...row, ...given[0] }))) return refuseOthers();
      for (const row of own) Object.assign(row, { updated_at: now }, given[0]);
      return answerWrite(own);
    }

    // New users accept the terms before they have a session.
    const isNewcomer = ({ user_id }: Row) =>
      name === 'tos_acceptance' &&
      accounts.state.users.some(({ id, confirmedAt }) => id === user_id && !confirmedAt);
    if (!given.every((row) => isOwn(row) || isNewcomer(row))) return refuseOthers();
    const key = query.on_conflict?.split(',') ?? table.key;
    const merges = c.req.header('prefer')?.includes('resolution=merge-duplicates');
    const twinOf = (row: Row) =>
      rows.find((other) => key.every((column) => String(other[column]) === String(row[column])));
    if (!merges && given.some(twinOf)) {
      return refuse(c, 409, '23505', 'duplicate key value violates unique constraint');
    }
    if (!given.every((row) => isOwn(twinOf(row) ?? row) || isNewcomer(row))) return refuseOthers();
    const written = given.map((row) => {
      const twin = twinOf(row);
      if (twin) return Object.assign(twin, { updated_at: now }, row);
      const fresh = { created_at: now, updated_at: now, ...table.fill?.(), ...row };
      rows.push(fresh);
      return fresh;
    });
    return answerWrite(written);
  });

  return app;
}

type DatabaseFunction = (
  args: Row,
  rowsOf: (table: string) => Row[],
  accounts: Accounts,
) => unknown;

const searchPublicCharacters: DatabaseFunction = (args, rowsOf) => {
  const { search_query, page_limit, page_offset, sort_by } = args;
  const wanted = String(search_query ?? '').toLowerCase();
  const adds = (row: Row) =>
    rowsOf('character_library').filter(({ character_id }) => character_id === row.id).length;
  const found = rowsOf('characters')
    .filter((row) => row.shared && String(row.name).toLowerCase().includes(wanted))
    .sort(inOrder(sort_by === 'alpha' ? 'name.asc' : 'created_at.desc'));
  if (sort_by === 'popular') found.sort((a, b) => adds(b) - adds(a));
  return found.slice(Number(page_offset), Number(page_offset) + Number(page_limit));
};

const databaseFunctions: Record<string, DatabaseFunction> = {
  search_public_characters: searchPublicCharacters,
  search_public_characters_sorted: searchPublicCharacters,
  character_library_counts: ({ character_ids }, rowsOf) =>
    (character_ids as string[]).map((character_id) => ({
      character_id,
      adds: rowsOf('character_library').filter((row) => row.character_id === character_id).length,
    })),
  account_identity_providers: ({ p_email }, _rowsOf, accounts) => {
    const user = accounts.find(String(p_email));
    return user ? [user.password === null ? 'google' : 'email'] : [];
  },
};
