import { useCallback, useEffect, useRef, useState } from 'react';
import { sharedPitchBus, whenReady } from '../../call/audio/pitchBus';
import { clipMimeType } from './sound';

/** A clip's address, or what fetches it. */
export type ClipSource = string | (() => Promise<Uint8Array>);

const IDLE = { playing: null as string | null, loading: null as string | null };

/** Plays one clip at a time, each under a name by which its button knows it. */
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
   * Plays the first source that can be had; pressed again, it falls silent. Answers with the place
   * of that source, or null when nothing was to begin, and fails as the last one did.
   */
  async function toggle(
    name: string,
    sources: readonly ClipSource[],
    rate = 1,
  ): Promise<number | null> {
    const isEnd = state.playing === name || state.loading === name;
    stop();
    // What was asked for first may come when the page has gone, and nothing could silence it.
    if (isEnd || !isShown.current) return null;
    const mine = run.current;
    const isOver = () => mine !== run.current;
    if (rate !== 1) await whenReady();
    let failure: unknown;
    for (const [place, source] of sources.entries()) {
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
        return place;
      } catch (error) {
        failure = error;
      }
    }
    if (!isOver()) setState(IDLE);
    throw failure;
  }
  return { ...state, toggle, stop };
}

/** Gives what silences it, once it can be heard. */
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
