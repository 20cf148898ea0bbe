import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import { sentences } from '../i18n/sentences';
import { BrainSection } from './BrainSection';
import type { AccessTabProps } from './KezTab';
import { SpendSection } from './SpendSection';
import { UnusedSource } from './UnusedSource';
import { VoicePanel } from './voice/VoicePanel';

/** The tab for the user's own key, or a model on their computer. */
export function MyKeysTab({ active, onSwitch }: AccessTabProps) {
  const t = useT();
  if (active) {
    return (
      <>
        <BrainSection />
        <SpendSection />
        <VoicePanel mode="mykeys" />
      </>
    );
  }
  return (
    <UnusedSource
      text={sentences(
        t('Use your own API key or a model on your computer.'),
        t("Your key's provider charges for each reply."),
      )}
    >
      <Button onClick={onSwitch}>{t('Switch to my keys')}</Button>
    </UnusedSource>
  );
}
