import { useCallback, useEffect, useRef, useState } from 'react';
import { sharedPitchBus, whenReady } from '../../call/audio/pitchBus';
import { clipMimeType } from './sound';

/** A clip's address, or a function that loads it. */
export type ClipSource = string | (() => Promise<Uint8Array>);

const IDLE = { playing: null as string | null, loading: null as string | null };

/** Plays one clip at a time. Each has a name, so that its button knows when it plays. */
export function useClip() {
  const [state, setState] = useState(IDLE);
  const run = useRef(0);
  const end = useRef(() => {});
  const stop = useCallback(() => {
    run.current++;
    end.current();
    end.current = () => {};
    setState(IDLE);
  }, []);
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
      stop();
    };
  }, [stop]);

  /**
   * Plays the first source that works, or stops the clip if it is playing. Returns the index of
   * that source, or `null` if nothing was started. Rejects if all sources fail.
   */
  async function toggle(
    name: string,
    sources: readonly ClipSource[],
    rate = 1,
  ): Promise<number | null> {
    const isStop = state.playing === name || state.loading === name;
    stop();
    // Don't start a clip after the page has closed: nothing could stop it.
    if (isStop || !isShown.current) return null;
    const ownRun = run.current;
    const isOver = () => ownRun !== run.current;
    if (rate !== 1) await whenReady();
    let failure: unknown;
    for (const [index, source] of sources.entries()) {
      try {
        if (isOver()) return null;
        if (typeof source !== 'string') setState({ playing: null, loading: name });
        const sound = typeof source === 'string' ? source : await source();
        if (isOver()) return null;
        const silence = await play(sound, rate, () => isOver() || stop());
        if (isOver()) {
          silence();
          return null;
        }
        end.current = silence;
        setState({ playing: name, loading: null });
        return index;
      } catch (error) {
        failure = error;
      }
    }
    if (!isOver()) setState(IDLE);
    throw failure;
  }
  return { ...state, toggle, stop };
}

/** Plays a sound. Resolves to a function that stops it. */
async function play(
  sound: string | Uint8Array,
  rate: number,
  onEnd: () => void,
): Promise<() => void> {
  const isAddress = typeof sound === 'string';
  const url = isAddress
    ? sound
    : URL.createObjectURL(
        new Blob([sound as Uint8Array<ArrayBuffer>], { type: clipMimeType(sound) }),
      );
  const audio = new Audio(url);
  const detach = sharedPitchBus.attach(audio, rate);
  const silence = () => {
    audio.pause();
    detach?.();
    if (!isAddress) URL.revokeObjectURL(url);
  };
  audio.addEventListener('ended', onEnd, { once: true });
  try {
    await audio.play();
  } catch (error) {
    silence();
    throw error;
  }
  return silence;
}
