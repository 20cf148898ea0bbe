import { useEffect, useRef } from 'react';
import { builtInPicture } from './builtInPicture';
import { keepBlinking } from './eyes';

interface BuiltInPortraitProps {
  seed: string;
  looksDown: boolean;
  onLoad?: () => void;
  onError: () => void;
}

/** The shipped portrait of a built-in companion. Its eyes blink, and can look down. */
export function BuiltInPortrait({ seed, looksDown, ...events }: BuiltInPortraitProps) {
  const face = useRef<HTMLImageElement>(null);
  const shut = useRef<HTMLImageElement>(null);

  useEffect(() => {
    const [portrait, lids] = [face.current, shut.current];
    if (!portrait || !lids) return;
    const end = keepBlinking(
      portrait,
      () => {
        lids.hidden = true;
      },
      () => {
        lids.hidden = false;
      },
    );
    return () => {
      end?.();
      lids.hidden = true;
    };
  }, []);

  return (
    <>
      <img ref={face} src={builtInPicture(seed)} alt="" draggable={false} {...events} />
      <img src={builtInPicture(seed, '-down')} alt="" draggable={false} hidden={!looksDown} />
      <img ref={shut} src={builtInPicture(seed, '-shut')} alt="" draggable={false} hidden />
    </>
  );
}
