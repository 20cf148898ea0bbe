import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { Description } from '../../art/people/personFor';
import type { ArtStyle } from '../../art/people/styles';

export interface User {
  id: string;
  email: string;
  /** `null` for an account that only signs in with Google. */
  password: string | null;
  confirmedAt: string | null;
  createdAt: string;
}

export interface Session {
  userId: string;
  accessToken: string;
  refreshToken: string;
  /** The refresh token with which the session was last renewed. */
  spentToken?: string | undefined;
  expiresAt: number;
}

/** The person in a portrait that was drawn here. */
export interface Sitter {
  description: Description;
  seed: string;
  style?: ArtStyle;
}

/**
 * A portrait and its fingerprint: a few average colours, which survive scaling and other formats.
 */
interface DrawnPortrait extends Sitter {
  print: string;
}

export type Row = Record<string, unknown>;

/** The tokens with which one installation of Kez uses a ChatGPT account. */
export interface ChatgptGrant {
  clientId: string;
  /** The name of the account. */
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

/** All data of the backend. It is plain, so that it can be kept in a JSON file. */
export interface State {
  users: User[];
  sessions: Session[];
  tables: Record<string, Row[]>;
  /** Stored files by bucket and path. */
  files: Record<string, StoredFile>;
  chatgptGrants: ChatgptGrant[];
  /** The account that belongs to each ChatGPT identity. */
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
