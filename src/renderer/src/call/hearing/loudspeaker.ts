const FIRST_RESIDUE = 0.008;
const DUCK_RMS_FLOOR = 0.02;
const COMMIT_RMS_FLOOR = 0.03;
const OVER_NOISE = 5;
const DUCK_OVER_RESIDUE = 1.6;
const COMMIT_OVER_RESIDUE = 2.5;
const NOISE_CAP_WHILE_SHARING = 0.006;
const RISE = 0.25;
const DECAY = 0.02;
const GRACE_MS = 600;
const GRACE_AGAIN_MS = 150;

/** What the microphone hears of it while a companion speaks, and how loud the user must be beside it. */
export class Loudspeaker {
  private residue = FIRST_RESIDUE;
  private since = 0;
  private graceMs = GRACE_MS;
  private wasArmed = false;

  /** A companion begins to speak, or nobody does any more. */
  setActive(active: boolean): void {
    if (active) this.since = Date.now();
    else this.wasArmed = false;
  }

  /** A line begins to sound, whose loudness has to be learnt first. */
  arm(): void {
    this.wait(this.wasArmed ? GRACE_AGAIN_MS : GRACE_MS);
    this.wasArmed = true;
  }

  wait(ms = GRACE_MS): void {
    this.graceMs = ms;
    this.since = Date.now();
  }

  /** It has only just begun, so that whatever is heard is most likely it. */
  get isNew(): boolean {
    return Date.now() - this.since < this.graceMs;
  }

  /** From which loudness on it may be the user. */
  duckBar(noise: number, isSharing: boolean): number {
    return this.bar(this.residue, noise, isSharing);
  }

  /** The same once it is silent. */
  voiceBar(noise: number, isSharing: boolean): number {
    return this.bar(0, noise, isSharing);
  }

  learn(rms: number, noise: number, isSharing: boolean): void {
    const isSurelyUser = rms >= this.bar(this.residue, noise, isSharing, true);
    if (!this.isNew && isSurelyUser) return;
    this.residue += (rms - this.residue) * (rms > this.residue ? RISE : DECAY);
  }

  /** What was this loud was no user. */
  learnMistake(rms: number): void {
    const level = rms / DUCK_OVER_RESIDUE;
    if (level > this.residue) this.residue += (level - this.residue) / 2;
  }

  private bar(residue: number, noise: number, isSharing: boolean, isCertain = false): number {
    // The sound of a shared screen is in the room all the time: it is no noise to shout down.
    const floor = OVER_NOISE * (isSharing ? Math.min(noise, NOISE_CAP_WHILE_SHARING) : noise);
    const back = isSharing ? Math.max(residue, noise) : residue;
    return isCertain
      ? Math.max(COMMIT_RMS_FLOOR, floor, back * COMMIT_OVER_RESIDUE)
      : Math.max(DUCK_RMS_FLOOR, floor, back * DUCK_OVER_RESIDUE);
  }
}
