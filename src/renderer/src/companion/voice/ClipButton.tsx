import { Button } from '../../components/Button';
import { PlayIcon, StopIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import type { useClip } from './useClip';

interface ClipButtonProps {
  clip: Pick<ReturnType<typeof useClip>, 'playing' | 'loading'>;
  /** What the clip is called. */
  id: string;
  /** Whose voice it is. */
  name: string;
  disabled?: boolean;
  onClick: () => void;
}

/** Has a voice heard, and silences it again. */
export function ClipButton({ clip, id, name, disabled, onClick }: ClipButtonProps) {
  const t = useT();
  const isPlaying = clip.playing === id;
  return (
    <Button
      kind="quiet"
      size="sm"
      icon={isPlaying ? <StopIcon size={10} /> : <PlayIcon size={11} />}
      aria-label={isPlaying ? t('Stop {name} sample', { name }) : t('Play {name} sample', { name })}
      busy={clip.loading === id}
      disabled={disabled || (clip.loading !== null && clip.loading !== id)}
      onClick={onClick}
    />
  );
}
