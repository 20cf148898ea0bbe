import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { Description } from '../../art/people/lookOf';
import type { ArtStyle } from '../../art/people/styles';

export interface User {
  id: string;
  email: string;
  /** Null for an account that only signs in with Google. */
  password: string | null;
  confirmedAt: string | null;
  createdAt: string;
}

export interface Session {
  userId: string;
  accessToken: string;
  refreshToken: string;
  /** The refresh token that the session was last renewed with. */
  spentToken?: string | undefined;
  expiresAt: number;
}

/** Whom a portrait shows that was drawn here. */
export interface Sitter {
  description: Description;
  seed: string;
  style?: ArtStyle;
}

/** A portrait by its colours from afar: they stay when it is made smaller or stored another way. */
interface DrawnPortrait extends Sitter {
  print: string;
}

export type Row = Record<string, unknown>;

/** What a ChatGPT account lets one installation of Kez do. */
export interface ChatgptGrant {
  clientId: string;
  /** Whose account it is. */
  as: string;
  scope: string;
  accessToken: string;
  refreshToken: string;
  expiresAt: number;
}

interface StoredFile {
  type: string;
  cacheControl: string;
  base64: string;
}

/** Everything that the backend remembers; plain data, so that it can be kept as one JSON file. */
export interface State {
  users: User[];
  sessions: Session[];
  tables: Record<string, Row[]>;
  /** By bucket and path. */
  files: Record<string, StoredFile>;
  chatgptGrants: ChatgptGrant[];
  /** The account that each ChatGPT identity opens. */
  chatgptLinks: Record<string, string>;
  drawnPortraits: DrawnPortrait[];
}

export function loadState(path?: string): State {
  const empty: State = {
    users: [],
    sessions: [],
    tables: {},
    files: {},
    chatgptGrants: [],
    chatgptLinks: {},
    drawnPortraits: [],
  };
  if (!path) return empty;
  try {
    return { ...empty, ...JSON.parse(readFileSync(path, 'utf8')) };
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return empty;
    throw error;
  }
}

export function saveState(path: string, state: State): void {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(`${path}.tmp`, JSON.stringify(state), { mode: 0o600 });
  renameSync(`${path}.tmp`, path);
}
