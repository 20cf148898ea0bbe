/** What the local profile contains that the signed-in account could take over. */
export interface LocalPeek {
  /** The companions on its home screen, in order. */
  migratableCharacterIds: string[];
  /** Companions of whom only memories or knowledge are left. */
  memoryOnlyCharacterIds: string[];
  mcUsername: string | null;
  preferredName: string | null;
  /** Whether either list has an entry. */
  hasCompanionData: boolean;
  /** Whether there are companions or a Minecraft name. */
  hasData: boolean;
  /** The guide, if the user has never talked to her. */
  untouchedSeedIds: string[];
  /**
   * Whether the user chose a model of their own for them, but the account uses the hosted service.
   */
  leavesOwnModel?: boolean;
  /** Whether they fit into the account's home slots. Missing if unknown. */
  party?: PartyFit;
}

export interface PartyFit {
  count: number;
  incoming: number;
  limit: number;
  fits: boolean;
}

export interface LocalImportResult {
  imported: string[];
  failed: string[];
  /** Whether a name was copied as well. */
  copiedOnboarding: boolean;
  skipped?: 'party_full';
}

/** A companion of the account who exists only on this device. */
export interface LocalCompanion {
  id: string;
  name: string;
  slug: string | null;
  created: string;
  /**
   * Whether the companion was deleted from the account on another device. The user may upload her
   * again, but isn't asked to.
   */
  isDeletedElsewhere: boolean;
}

/** The result of uploading a companion. The message is for the user. */
export interface UploadOutcome {
  id: string;
  ok: boolean;
  message?: string;
}
