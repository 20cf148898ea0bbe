import { Button } from '../components/Button';
import { Group } from '../components/Group';
import { Row } from '../components/Row';
import { useT } from '../i18n/lang';
import { sentences } from '../i18n/sentences';
import { UnusedSource } from './UnusedSource';
import { CloudVoiceAdvanced } from './voice/CloudVoiceAdvanced';

export interface AccessTabProps {
  /** The companions currently use this source. */
  active: boolean;
  /** Called when the user wants to use this source. */
  onSwitch: () => void;
}

/** The tab of the hosted service. */
export function KezTab({ active, onSwitch }: AccessTabProps) {
  const t = useT();
  const promise = t('Kez runs the brain and the voices. No keys needed.');
  const price = t('Kez never asks for payment.');
  if (active) {
    return (
      <>
        <Group title={t('Brain')}>
          <Row label={promise} hint={price} />
        </Group>
        <Group title={t('Voice')}>
          <CloudVoiceAdvanced />
        </Group>
      </>
    );
  }
  return (
    <UnusedSource text={sentences(promise, price)}>
      <Button onClick={onSwitch}>{t('Switch to Kez')}</Button>
    </UnusedSource>
  );
}
