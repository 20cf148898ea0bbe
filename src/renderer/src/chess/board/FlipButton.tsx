import { Button } from '../../components/Button';
import { FlipIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import { changeLook, lookOf } from './boardStore';

/** A button that turns the board around. */
export function FlipButton({ board }: { board: string }) {
  const t = useT();
  return (
    <Button
      kind="quiet"
      icon={<FlipIcon />}
      aria-label={t('Flip board')}
      onClick={() => changeLook(board, { isTurned: !lookOf(board).isTurned })}
    />
  );
}
