import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import { Invitation } from './Invitation';

export interface WayProps {
  /** The companions think this way now. */
  active: boolean;
  /** Asks whether they shall. */
  onSwitch: () => void;
}

/** The hosted service. */
export function KezTab({ active, onSwitch }: WayProps) {
  const t = useT();
  return (
    <Invitation text={t('Kez runs the brain and the voices. No keys needed.')}>
      {!active && <Button onClick={onSwitch}>{t('Switch to Kez')}</Button>}
    </Invitation>
  );
}
