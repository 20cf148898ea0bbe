/** A call that continued without the user, found in the chat history. */
export interface RecoveryCandidate {
  characterId: string;
  characterName: string;
  startTs: number;
  endTs: number;
  /** The number of lines that were wrongly stored as the user's. */
  userRows: number;
  totalRows: number;
  /** The median pause between two lines, in seconds. */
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
