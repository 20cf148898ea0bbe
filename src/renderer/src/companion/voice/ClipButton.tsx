import { Button } from '../../components/Button';
import { PlayIcon, StopIcon } from '../../components/icons';
import type { useClip } from './useClip';

interface ClipButtonProps {
  clip: Pick<ReturnType<typeof useClip>, 'playing' | 'loading'>;
  /** What the clip is called. */
  id: string;
  /** What it does, before and while the clip plays. */
  says: readonly [play: string, stop: string];
  disabled?: boolean;
  onClick: () => void;
}

/** Has a voice heard, and silences it again. */
export function ClipButton({ clip, id, says, disabled, onClick }: ClipButtonProps) {
  const isPlaying = clip.playing === id;
  return (
    <Button
      kind="quiet"
      size="sm"
      icon={isPlaying ? <StopIcon size={10} /> : <PlayIcon size={11} />}
      aria-label={says[isPlaying ? 1 : 0]}
      busy={clip.loading === id}
      disabled={disabled || (clip.loading !== null && clip.loading !== id)}
      onClick={onClick}
    />
  );
}
