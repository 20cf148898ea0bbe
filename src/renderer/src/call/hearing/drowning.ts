import { FRAME_MS } from './envelope';
import { isMuchQuieter } from './loudness';

const MIN_MS = 3000;
/** Until the user has spoken, assume a loud voice. */
const LOUD_VOICE_DB = -16;
/** The user's next words may be this much quieter than the last ones. */
const VARIATION_DB = 2;

/** Notices a lasting noise, such as music, over which the user's voice can't be heard. */
export class Drowning {
  /** How loud the user's last words were, in decibels. */
  private wordsDb = LOUD_VOICE_DB;
  private hasHeardWords = false;
  private isDrowned = false;
  /** For how long the opposite of `isDrowned` has been true. */
  private changedMs = 0;

  constructor(private readonly onChange: (isDrowned: boolean) => void) {}

  /** Notes how loud words were. Much quieter ones may be those of a song. */
  noteWords(db: number): void {
    if (this.hasHeardWords && isMuchQuieter(db, this.wordsDb)) return;
    this.hasHeardWords = true;
    this.wordsDb = db;
  }

  /** Processes one frame, in which a voice must have at least `minDb` decibels to be heard. */
  follow(minDb: number): void {
    const isDrowned = minDb >= this.wordsDb - VARIATION_DB;
    this.changedMs = isDrowned === this.isDrowned ? 0 : this.changedMs + FRAME_MS;
    if (this.changedMs < MIN_MS) return;
    this.isDrowned = isDrowned;
    this.changedMs = 0;
    this.onChange(isDrowned);
  }
}
