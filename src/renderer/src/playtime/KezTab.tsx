import { Button } from '../components/Button';
import { Group } from '../components/Group';
import { useT } from '../i18n/lang';
import { Invitation } from './Invitation';
import { CloudVoiceAdvanced } from './voice/CloudVoiceAdvanced';

export interface WayProps {
  /** The companions think this way now. */
  active: boolean;
  /** Asks whether they shall. */
  onSwitch: () => void;
}

/** The hosted service. */
export function KezTab({ active, onSwitch }: WayProps) {
  const t = useT();
  if (active) {
    return (
      <Group title={t('Voice')}>
        <CloudVoiceAdvanced />
      </Group>
    );
  }
  return (
    <Invitation text={t('Kez runs the brain and the voices. No keys needed.')}>
      <Button onClick={onSwitch}>{t('Switch to Kez')}</Button>
    </Invitation>
  );
}
