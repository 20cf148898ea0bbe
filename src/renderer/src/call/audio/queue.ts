import { readingMs } from '../overlay/captionChunks';
import { type PitchBus, sharedPitchBus } from './pitchBus';
import { tapClipLevel } from './speechLevels';
import type {
  AudioQueue,
  OnAudible,
  OnSpeakingChange,
  SpeechStream,
  SpeechStreamOptions,
} from './types';

const BARGE_FADE_MS = 140;
const DUCK_MS = 60;
const STEP_MS = 16;
/** How long the others wait for the next sentence of an answer that goes on. */
const NEXT_SENTENCE_MS = 2000;
/** How often a line that is early asks again. */
const EARLY_MS = 100;
const MP3 = 'audio/mpeg';

/** Four silent MP3 frames. Without them players cut off the end of the last word. */
const SILENCE = new Uint8Array(4 * 417);
for (let frame = 0; frame < 4; frame++) SILENCE.set([0xff, 0xfb, 0x90, 0xc4], frame * 417);

/** Whether the silence can follow: players give up where the rate or the channels change. */
const fitsSilence = ([sync, version = 0, rate = 0, channels = 0]: Uint8Array): boolean =>
  sync === 0xff && (version & 0xfe) === 0xfa && (rate & 0x0c) === 0 && (channels & 0xc0) === 0xc0;

/** A line in the queue, with as much of its speech as there is and nobody has played yet. */
interface Line {
  readonly characterId: string;
  readonly text: string;
  readonly rate: number;
  readonly options: SpeechStreamOptions;
  chunks: Uint8Array[];
  state: 'open' | 'ended' | 'failed' | 'dropped';
  /** Tells whoever plays the line that there is more of it, or that it is over. */
  wake: () => void;
}

/** The line that is being played. It has no element while it waits for its speech. */
interface Clip {
  readonly line: Line;
  element?: HTMLAudioElement;
  /** Ducked before or while it played, and to be started again. */
  isHeld: boolean;
  hasBegun: boolean;
  release: () => void;
}

const isOver = ({ state }: Line) => state !== 'open';
/** Whether enough of a line's speech is there to play it at once. */
const canBegin = (line: Line) => isOver(line) || (!line.options.blob && line.chunks.length > 0);
const isWav = (chunk?: Uint8Array) =>
  chunk !== undefined && String.fromCharCode(...chunk.subarray(0, 4)) === 'RIFF';
const playsStreams = () => 'MediaSource' in globalThis && MediaSource.isTypeSupported(MP3);

function settle({ options }: Line, completed: boolean): void {
  try {
    options.onDone?.(completed);
  } catch {
    // The queue goes on, whatever becomes of whoever asked.
  }
}

function drop(line: Line): void {
  line.state = 'dropped';
  settle(line, false);
}

/** Drops all lines, and returns who they belong to. */
function dropAll(lines: readonly Line[]): Set<string> {
  for (const line of lines) drop(line);
  return new Set(lines.map(({ characterId }) => characterId));
}

/** Moves a volume in small steps, unless `isOff` says that it is no longer wanted. */
function ramp(
  element: HTMLMediaElement,
  to: number,
  ms: number,
  then: () => void,
  isOff = () => false,
): void {
  const from = element.volume;
  const began = performance.now();
  const timer = setInterval(() => {
    if (isOff()) return clearInterval(timer);
    const progress = Math.min(1, (performance.now() - began) / ms);
    element.volume = from + (to - from) * progress;
    if (progress < 1) return;
    clearInterval(timer);
    then();
  }, STEP_MS);
}

/** Plays what companions say in a call, one line after another. Its owner stops it with the call. */
export function createAudioQueue(
  onSpeakingChange: OnSpeakingChange,
  onAudible: OnAudible = () => {},
  pitchBus: PitchBus = sharedPitchBus,
): AudioQueue {
  let pending: Line[] = [];
  let current: Clip | undefined;
  let isBusy = false;
  let isStopped = false;
  let isMuted = false;
  let isDucked = false;
  let isWaiting = false;
  /** The line that began last. Its companion finishes her answer before others begin. */
  let latest: Line | undefined;
  let retry: ReturnType<typeof setTimeout> | undefined;
  /** Counts the changes of volume: the last one holds. */
  let duckings = 0;

  /** Removes the next line from the queue, unless its turn is still to come. */
  function takeNext(): Line | undefined {
    const own = pending.findIndex(({ characterId }) => characterId === latest?.characterId);
    if (own < 0 && pending.length > 0 && latest?.options.more) {
      retry = setTimeout(() => {
        latest = undefined;
        if (!isBusy) playNext();
      }, NEXT_SENTENCE_MS);
      return undefined;
    }
    return pending.splice(Math.max(0, own), 1)[0];
  }

  function playNext(): void {
    clearTimeout(retry);
    while (!isWaiting && !isStopped) {
      const line = takeNext();
      if (!line) break;
      if (line.options.stale?.()) drop(line);
      else if (line.options.isEarly && (!canBegin(line) || line.options.isEarly())) {
        pending.unshift(line);
        retry = setTimeout(() => !isBusy && playNext(), EARLY_MS);
        break;
      } else {
        latest = line;
        isBusy = true;
        current = { line, isHeld: false, hasBegun: false, release: () => {} };
        onSpeakingChange(true, line.characterId, line.text);
        play(current);
        return;
      }
    }
    current = undefined;
    isBusy = false;
    onSpeakingChange(false, null);
  }

  /** Ends a clip by itself, and goes on with the next. */
  function finish(clip: Clip, completed: boolean): void {
    if (clip !== current) return;
    const { line, hasBegun } = clip;
    const { onBegin } = line.options;
    current = undefined;
    clip.release();
    if (!hasBegun && onBegin) {
      letRead(line, onBegin);
      return;
    }
    settle(line, completed);
    if (!current) playNext();
  }

  /** Nobody can hear the line. It takes its time all the same. */
  function letRead(line: Line, onBegin: (isAudible: boolean) => void): void {
    const timer = setTimeout(() => finish(clip, false), readingMs(line.text));
    const clip: Clip = {
      line,
      isHeld: false,
      hasBegun: true,
      release: () => clearTimeout(timer),
    };
    line.wake = () => {};
    current = clip;
    onBegin(false);
  }

  /** Begins with a clip as soon as enough of it is there to tell how it is played. */
  function play(clip: Clip): void {
    const { line } = clip;
    const { blob, sniff } = line.options;
    line.wake = () => {
      if (clip === current) play(clip);
    };
    const [first] = line.chunks;
    if (!first && isOver(line)) finish(clip, false);
    else if (!first && sniff) return;
    else if (!blob && !isWav(first) && playsStreams()) playStream(clip);
    else if (isOver(line)) playWhole(clip);
  }

  function playWhole(clip: Clip): void {
    const { line } = clip;
    line.wake = () => {};
    const chunks = line.chunks.splice(0) as Uint8Array<ArrayBuffer>[];
    const [first] = chunks;
    const isMp3 = !isWav(first);
    if (isMp3 && first && fitsSilence(first)) chunks.push(SILENCE);
    const sound = new Blob(chunks, { type: isMp3 ? MP3 : 'audio/wav' });
    start(clip, URL.createObjectURL(sound));
  }

  /** Plays while the rest of the line is still being made. */
  function playStream(clip: Clip): void {
    const { line } = clip;
    const source = new MediaSource();
    let buffer: SourceBuffer | undefined;
    let first: Uint8Array | undefined;
    let isPadded = false;
    const fail = () => finish(clip, false);
    const pump = () => {
      if (clip !== current || !buffer || buffer.updating || source.readyState !== 'open') return;
      let chunk = line.chunks.shift();
      first ??= chunk;
      if (!chunk && line.state === 'ended' && !isPadded && first && fitsSilence(first)) {
        isPadded = true;
        chunk = SILENCE;
      }
      try {
        if (chunk) buffer.appendBuffer(chunk as Uint8Array<ArrayBuffer>);
        else if (isOver(line)) {
          source.endOfStream();
          if (clip.element?.buffered.length === 0) fail();
        }
      } catch {
        fail();
      }
    };
    line.wake = pump;
    source.addEventListener(
      'sourceopen',
      () => {
        if (clip !== current) return;
        try {
          buffer = source.addSourceBuffer(MP3);
        } catch {
          return fail();
        }
        buffer.addEventListener('updateend', pump);
        buffer.addEventListener('error', fail);
        pump();
      },
      { once: true },
    );
    start(clip, URL.createObjectURL(source));
  }

  function start(clip: Clip, url: string): void {
    const { line } = clip;
    const element = new Audio(url);
    element.muted = isMuted;
    element.volume = isDucked ? 0 : 1;
    const untune = pitchBus.attach(element, line.rate);
    const untap = tapClipLevel(element, line.characterId);
    clip.element = element;
    clip.isHeld = isDucked;
    clip.release = () => {
      untap?.();
      untune?.();
      URL.revokeObjectURL(url);
      // It would keep its sound, and a player of the browser's, until nobody remembers it.
      element.removeAttribute('src');
      element.load();
    };
    element.addEventListener('ended', () => finish(clip, !element.muted && line.state === 'ended'));
    element.addEventListener('error', () => finish(clip, false));
    element.addEventListener(
      'playing',
      () => {
        if (clip !== current) return;
        clip.hasBegun = true;
        onAudible(line.characterId, line.text);
        line.options.onBegin?.(true);
      },
      { once: true },
    );
    if (!isDucked) run(clip);
  }

  function run(clip: Clip): void {
    clip.element?.play().catch(() => {
      // A pause refuses a start that is under way.
      if (!(clip === current && isDucked)) finish(clip, false);
    });
  }

  /** Drops the lines that wait, and returns whose they were. */
  function skip(): Set<string> {
    const lines = pending;
    pending = [];
    latest = undefined;
    clearTimeout(retry);
    return dropAll(lines);
  }

  /** Ends everything, the current clip within `fadeMs`, and returns who had more to say. */
  function halt(fadeMs = 0): Set<string> {
    const clip = current;
    const lines = pending;
    current = undefined;
    pending = [];
    latest = undefined;
    clearTimeout(retry);
    isBusy = false;
    onSpeakingChange(false, null);
    if (clip) {
      const { element, release } = clip;
      const end = () => {
        element?.pause();
        release();
      };
      const isAudible = element && !element.muted && !element.paused && element.volume > 0;
      if (isAudible && fadeMs > 0) ramp(element, 0, fadeMs, end);
      else end();
    }
    return dropAll(clip ? [clip.line, ...lines] : lines);
  }

  function enqueueStream(
    characterId: string,
    text: string,
    rate = 1,
    options: SpeechStreamOptions = {},
  ): SpeechStream {
    const line: Line = {
      characterId,
      text,
      rate,
      options,
      chunks: [],
      state: 'open',
      wake: () => {},
    };
    const close = (state: 'ended' | 'failed') => {
      if (isOver(line)) return;
      line.state = state;
      line.wake();
    };
    if (isStopped) drop(line);
    else {
      pending.push(line);
      if (!isBusy && !isWaiting) playNext();
    }
    return {
      push(chunk) {
        if (isOver(line) || chunk.length === 0) return;
        line.chunks.push(chunk);
        line.wake();
      },
      end: () => close('ended'),
      fail: () => close('failed'),
    };
  }

  return {
    enqueueStream,
    enqueue(audio, characterId, text, rate) {
      const line = enqueueStream(characterId, text, rate, { blob: true });
      line.push(audio);
      line.end();
    },
    speaking(characterId) {
      if (!characterId) return isBusy || pending.length > 0;
      return [current?.line, ...pending].some((line) => line?.characterId === characterId);
    },
    wait(on) {
      isWaiting = on;
      if (!on && !isBusy && pending.length > 0) playNext();
    },
    skip,
    clear() {
      isDucked = false;
      duckings++;
      return halt(BARGE_FADE_MS);
    },
    duck(on) {
      if (isStopped || isDucked === on) return;
      isDucked = on;
      const ducking = ++duckings;
      const clip = current;
      const element = clip?.element;
      if (!clip || !element) return;
      const isOff = () => clip !== current || ducking !== duckings;
      if (on) {
        if (clip.isHeld) return;
        ramp(element, 0, DUCK_MS, () => hold(clip, element), isOff);
        return;
      }
      if (clip.isHeld) {
        clip.isHeld = false;
        element.volume = 0;
        run(clip);
      }
      ramp(element, 1, DUCK_MS, () => {}, isOff);
    },
    setOutputMuted(muted) {
      isMuted = muted;
      if (current?.element) current.element.muted = muted;
    },
    stop() {
      if (isStopped) return;
      isStopped = true;
      duckings++;
      halt();
    },
  };
}

function hold(clip: Clip, element: HTMLMediaElement): void {
  element.pause();
  clip.isHeld = true;
}
