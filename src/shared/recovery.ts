/** A call that ran on by itself, as the scan found it in a chat's history. */
export interface RecoveryCandidate {
  characterId: string;
  characterName: string;
  startTs: number;
  endTs: number;
  /** Lines that passed for the user's. */
  userRows: number;
  totalRows: number;
  /** The usual pause between two of them, in seconds. */
  medianGapS: number;
}

export interface RecoveryWindow {
  start: number;
  end: number;
}

export interface RecoveryResult {
  rowsQuarantined: number;
  memoryLinesRemoved: number;
}
