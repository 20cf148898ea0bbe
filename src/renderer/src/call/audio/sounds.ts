import { sharedContext, startTime, whenSteady } from './context';

const D5 = 587.33;
const F_SHARP_5 = 739.99;
const A5 = 880;
const RING_EVERY_MS = 2000;
const RING_FADES_MS = 2500;
const AMBIENCE_GAIN = 0.0055;

/** Plays one soft sine tone. */
function ding(
  context: AudioContext,
  frequency: number,
  at: number,
  duration: number,
  gain = 0.055,
  out: AudioNode = context.destination,
): void {
  const tone = new OscillatorNode(context, { frequency });
  const volume = new GainNode(context, { gain: 0 });
  volume.gain
    .setValueAtTime(0, at)
    .linearRampToValueAtTime(gain, at + 0.015)
    .exponentialRampToValueAtTime(0.0008, at + duration);
  tone.connect(volume).connect(out);
  tone.start(at);
  tone.stop(at + duration + 0.05);
}

function once(play: (context: AudioContext, at: number) => void): void {
  const context = sharedContext();
  if (context) whenSteady(context, () => play(context, startTime(context)));
}

export function playConnectedChime(): void {
  once((context, at) => {
    ding(context, D5, at, 0.16);
    ding(context, A5, at + 0.13, 0.32);
  });
}

export function playHangUpChime(): void {
  once((context, at) => {
    ding(context, A5, at, 0.16);
    ding(context, D5, at + 0.13, 0.36);
  });
}

/** Plays the ringtone until the returned function is called. */
export function startRingtone(): () => void {
  const context = sharedContext();
  if (!context) return () => {};
  const bus = new GainNode(context);
  bus.connect(context.destination);
  const ring = () => {
    const at = startTime(context);
    for (const [note, after] of [
      [D5, 0],
      [F_SHARP_5, 0.5],
      [D5, 1],
    ] as const) {
      ding(context, note, at + after, 0.45, 0.055, bus);
    }
  };
  ring();
  const timer = setInterval(ring, RING_EVERY_MS);
  let isOver = false;
  return () => {
    if (isOver) return;
    isOver = true;
    clearInterval(timer);
    bus.gain.value = 0;
    setTimeout(() => bus.disconnect(), RING_FADES_MS);
  };
}

function noise(context: AudioContext, seconds: number, next: (at: number) => number): AudioBuffer {
  const length = Math.ceil(seconds * context.sampleRate);
  const buffer = new AudioBuffer({ length, sampleRate: context.sampleRate });
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < length; i++) samples[i] = next(i / length);
  return buffer;
}

const whiteNoise = () => Math.random() * 2 - 1;

/** Plays a click, which is lower when the microphone is switched off. */
export function playMuteClick(muted: boolean): void {
  once((context, at) => {
    const click = new AudioBufferSourceNode(context, {
      buffer: noise(context, 0.014, (progress) => whiteNoise() * (1 - progress)),
    });
    click
      .connect(
        new BiquadFilterNode(context, { type: 'bandpass', frequency: muted ? 900 : 2200, Q: 1.2 }),
      )
      .connect(new GainNode(context, { gain: 0.14 }))
      .connect(context.destination);
    click.start(at);
  });
}

/** Plays the faint noise of an open line until the returned function is called. */
export function startAmbience(): () => void {
  const context = sharedContext();
  if (!context) return () => {};
  let last = 0;
  const hiss = new AudioBufferSourceNode(context, {
    loop: true,
    buffer: noise(context, 2, () => {
      last = (last + 0.02 * whiteNoise()) / 1.02;
      return last * 3.5;
    }),
  });
  const volume = new GainNode(context, { gain: 0 });
  hiss
    .connect(new BiquadFilterNode(context, { type: 'lowpass', frequency: 900 }))
    .connect(volume)
    .connect(context.destination);
  const at = startTime(context);
  volume.gain.setValueAtTime(0, at).linearRampToValueAtTime(AMBIENCE_GAIN, at + 0.4);
  hiss.start(at);
  let isOver = false;
  return () => {
    if (isOver) return;
    isOver = true;
    const now = context.currentTime;
    volume.gain.cancelScheduledValues(now);
    volume.gain.setValueAtTime(volume.gain.value, now).linearRampToValueAtTime(0, now + 0.15);
    setTimeout(() => {
      hiss.stop();
      volume.disconnect();
    }, 200);
  };
}
