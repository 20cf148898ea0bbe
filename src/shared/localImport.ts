/** What the profile of nobody holds that the account signed in now could take over. */
export interface LocalPeek {
  /** The companions that live on its home screen, in their order. */
  migratableCharacterIds: string[];
  /** Others of whom only memories or knowledge are left. */
  memoryOnlyCharacterIds: string[];
  mcUsername: string | null;
  preferredName: string | null;
  /** Either list has somebody. */
  hasCompanionData: boolean;
  /** There is that, or a name for Minecraft. */
  hasData: boolean;
  /** The guide, where nobody has ever talked to her. */
  untouchedSeedIds: string[];
  /** Whether they fit beside the account's own companions; missing where nobody could tell. */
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
  /** A name came along. */
  copiedOnboarding: boolean;
  skipped?: 'party_full';
}

/** A companion of the account that only this device has. */
export interface LocalCompanion {
  id: string;
  name: string;
  slug: string | null;
  created: string;
  /** The account had her once. Her user may upload her again, but isn't asked to. */
  isDeletedElsewhere: boolean;
}

/** What became of one that the user chose to upload; the message is for them. */
export interface UploadOutcome {
  id: string;
  ok: boolean;
  message?: string;
}
