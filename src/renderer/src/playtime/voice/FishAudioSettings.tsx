import { useState } from 'react';
import { fishReasonText } from '../../companion/voice/copy';
import { useClip } from '../../companion/voice/useClip';
import { Button } from '../../components/Button';
import { StatusLine } from '../../components/StatusLine';
import { TextButton } from '../../components/TextButton';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import styles from './FishAudioSettings.module.css';
import { VoiceKeyRow } from './VoiceKeyRow';

const FISH_API_KEYS_URL = 'https://fish.audio/app/api-keys/';

interface FishAudioSettingsProps {
  surface?: 'mykeys' | 'cloud';
  onKeyChange?: (present: boolean, isRemoved: boolean) => void;
}

/** A Fish Audio key, with a test. */
export function FishAudioSettings({ surface = 'mykeys', onKeyChange }: FishAudioSettingsProps) {
  const t = useT();
  const [test, setTest] = useState<'idle' | 'testing' | 'ok' | { error: string }>('idle');
  const clip = useClip();

  async function tryKey() {
    clip.stop();
    setTest('testing');
    const sample = await kez
      .voiceFishTest()
      .catch(() => ({ ok: false, reason: 'failed' }) as const);
    if (!sample.ok) {
      setTest({ error: fishReasonText(sample.reason, t) ?? '' });
      return;
    }
    setTest('ok');
    // The key works, even if the sample can't be played.
    clip.toggle('test', [async () => sample.audio]).catch(() => {});
  }

  return (
    <>
      <VoiceKeyRow
        service="fish"
        label={t('Fish Audio key')}
        placeholder={t('Your Fish Audio key')}
        changeLabel={t('Update')}
        isOptional={surface === 'cloud'}
        error={typeof test === 'object' ? test.error : null}
        onChange={(present, what) => {
          if (what === 'removed') kez.track('fish_key_removed', { surface });
          else if (what) kez.track('fish_key_saved', { surface, replaced: what === 'replaced' });
          if (what) setTest('idle');
          onKeyChange?.(present, what === 'removed');
        }}
      >
        <Button kind="quiet" size="sm" busy={test === 'testing'} onClick={() => void tryKey()}>
          {test === 'testing' ? t('Testing…') : t('Test')}
        </Button>
      </VoiceKeyRow>
      {test === 'ok' && <StatusLine state="good">{t('Fish Audio works.')}</StatusLine>}
      <p className={styles.note}>
        {t(
          "Fish Audio is an online service. Kez uses its free model and sends your companions' lines to Fish Audio to be spoken.",
        )}{' '}
        <TextButton onClick={() => void kez.openExternal(FISH_API_KEYS_URL)}>
          {t('Get a free key')}
        </TextButton>
      </p>
    </>
  );
}
