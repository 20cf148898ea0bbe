const INITIAL_RESIDUE = 0.008;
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

/**
 * Estimates how loud a companion sounds in the microphone. The user must be louder to interrupt
 * her.
 */
export class Loudspeaker {
  private residue = INITIAL_RESIDUE;
  private waitingSince = 0;
  private graceMs = GRACE_MS;
  private wasArmed = false;

  /** Called when a companion starts to speak, and when all have finished. */
  setActive(active: boolean): void {
    if (active) this.waitingSince = Date.now();
    else this.wasArmed = false;
  }

  /** Called when a line becomes audible. Its loudness isn't known yet. */
  arm(): void {
    this.wait(this.wasArmed ? GRACE_AGAIN_MS : GRACE_MS);
    this.wasArmed = true;
  }

  wait(ms = GRACE_MS): void {
    this.graceMs = ms;
    this.waitingSince = Date.now();
  }

  /** The line has just started, so what is heard is most likely the companion. */
  get isNew(): boolean {
    return Date.now() - this.waitingSince < this.graceMs;
  }

  /** Returns the loudness from which a sound may be the user. */
  duckBar(noise: number, isSharing: boolean): number {
    return this.bar(this.residue, noise, isSharing);
  }

  /** Like `duckBar`, for when the companion is silent. */
  voiceBar(noise: number, isSharing: boolean): number {
    return this.bar(0, noise, isSharing);
  }

  learn(rms: number, noise: number, isSharing: boolean): void {
    const isSurelyUser = rms >= this.bar(this.residue, noise, isSharing, true);
    if (!this.isNew && isSurelyUser) return;
    this.residue += (rms - this.residue) * (rms > this.residue ? RISE : DECAY);
  }

  /** Raises the estimate after a sound of this loudness turned out not to be the user. */
  learnMistake(rms: number): void {
    const level = rms / DUCK_OVER_RESIDUE;
    if (level > this.residue) this.residue += (level - this.residue) / 2;
  }

  private bar(residue: number, noise: number, isSharing: boolean, isCertain = false): number {
    // A shared screen's sound isn't background noise, so cap the noise level.
    const floor = OVER_NOISE * (isSharing ? Math.min(noise, NOISE_CAP_WHILE_SHARING) : noise);
    const companionLevel = isSharing ? Math.max(residue, noise) : residue;
    return isCertain
      ? Math.max(COMMIT_RMS_FLOOR, floor, companionLevel * COMMIT_OVER_RESIDUE)
      : Math.max(DUCK_RMS_FLOOR, floor, companionLevel * DUCK_OVER_RESIDUE);
  }
}
