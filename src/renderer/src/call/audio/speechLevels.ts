import { isVoiceWatched, reportClipLevels } from '../../avatar/clipLevels';
import { kez } from '../../link/kez';
import { sharedContext } from './context';
import { pitchSourceFor } from './pitchBus';

const INTERVAL_MS = 40;
const SAMPLES = 512;
const LOW_HZ = [200, 1000] as const;
const HIGH_HZ = [1500, 4500] as const;

let isOverlayOn = false;
let residentId: string | null = null;

/** Sets whether the overlay window shows how loud companions speak. */
export function setAvatarLevelTapEnabled(on: boolean): void {
  isOverlayOn = on;
}

/** Sets the companion whose room is on the desktop, because her mouth moves there. */
export function setDesktopLevelResident(characterId: string | null): void {
  residentId = characterId;
}

function sendLevel(characterId: string, level: number): void {
  kez.avatarOverlayLevel(characterId, level).catch(() => {});
}

/**
 * Measures a clip's loudness while it plays, if something shows it. Returns a function that stops
 * it.
 */
export function tapClipLevel(
  element: HTMLMediaElement,
  characterId: string,
): (() => void) | undefined {
  const isRelayed = isOverlayOn || characterId === residentId;
  const context = sharedContext();
  if (!(isRelayed || isVoiceWatched()) || context?.state !== 'running') return undefined;

  const shifted = pitchSourceFor(element);
  let source: AudioNode;
  let analyser: AnalyserNode;
  try {
    source = shifted ?? context.createMediaElementSource(element);
    if (!shifted) source.connect(context.destination);
    analyser = new AnalyserNode(context, { fftSize: SAMPLES, smoothingTimeConstant: 0.5 });
    source.connect(analyser);
  } catch {
    return undefined;
  }
  const waves = new Float32Array(SAMPLES);
  const bins = new Float32Array(analyser.frequencyBinCount);
  const timer = setInterval(() => {
    analyser.getFloatTimeDomainData(waves);
    const level = loudness(waves);
    if (isVoiceWatched()) {
      analyser.getFloatFrequencyData(bins);
      const binHz = context.sampleRate / SAMPLES;
      const power = (band: readonly [number, number]) => bandPower(bins, band, binHz);
      reportClipLevels(characterId, { level, low: power(LOW_HZ), high: power(HIGH_HZ) });
    }
    if (isRelayed) sendLevel(characterId, level);
  }, INTERVAL_MS);
  return () => {
    clearInterval(timer);
    source.disconnect(analyser);
    if (!shifted) source.disconnect();
    if (isRelayed) sendLevel(characterId, 0);
    reportClipLevels(characterId, null);
  };
}

function loudness(waves: Float32Array): number {
  let power = 0;
  for (const wave of waves) power += wave * wave;
  return Math.min(1, Math.sqrt((20 * power) / waves.length));
}

function bandPower(
  decibels: Float32Array,
  [from, to]: readonly [number, number],
  binHz: number,
): number {
  let power = 0;
  for (const value of decibels.subarray(Math.floor(from / binHz), Math.ceil(to / binHz))) {
    if (Number.isFinite(value)) power += 10 ** (value / 10);
  }
  return power;
}
