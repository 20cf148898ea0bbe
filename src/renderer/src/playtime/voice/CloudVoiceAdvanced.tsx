import { useRef, useState } from 'react';
import { Row } from '../../components/Row';
import { Seg } from '../../components/Seg';
import { StatusLine } from '../../components/StatusLine';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { usePreference } from '../../stores/preferences';
import styles from './CloudVoiceAdvanced.module.css';
import { ElevenKeyRow } from './ElevenKeyRow';
import { FishAudioSettings } from './FishAudioSettings';

/** The choice of a voice provider in addition to the hosted service. */
export function CloudVoiceAdvanced() {
  const t = useT();
  const [provider, setProvider] = usePreference('cloud_tts_provider');
  const [isOpen, setOpen] = useState(false);
  const [needsKey, setNeedsKey] = useState(false);
  const hasFishKey = useRef(false);

  async function save(next: typeof provider, via: 'choice' | 'key_removed') {
    if (await setProvider(next)) {
      kez.track('playtime_cloud_voice_provider_switched', { to: next, via });
    }
  }
  function choose(next: typeof provider) {
    const isBlocked = next === 'fish' && !hasFishKey.current;
    setNeedsKey(isBlocked);
    if (isBlocked) kez.track('playtime_cloud_voice_provider_blocked', { reason: 'no_key' });
    else void save(next, 'choice');
  }
  return (
    <details
      className={styles.advanced}
      onToggle={({ currentTarget: { open } }) => {
        setOpen(open);
        if (open) kez.track('playtime_voice_advanced_opened', { provider });
      }}
    >
      <summary>
        {t('Advanced')}
        {!isOpen && provider === 'fish' && <span>Fish Audio</span>}
      </summary>
      {isOpen && (
        <>
          <ElevenKeyRow isOptional />
          <Row label={t('Voice provider')}>
            <Seg
              aria-label={t('Voice provider')}
              value={provider}
              options={[
                { value: 'kez', label: t('Kez voices') },
                { value: 'fish', label: 'Fish Audio' },
              ]}
              onChange={choose}
            />
          </Row>
          {needsKey && (
            <StatusLine state="failed">{t('Add your Fish Audio key first.')}</StatusLine>
          )}
          <FishAudioSettings
            surface="cloud"
            onKeyChange={(present, isRemoved) => {
              hasFishKey.current = present;
              if (present) setNeedsKey(false);
              else if (isRemoved && provider === 'fish') void save('kez', 'key_removed');
            }}
          />
        </>
      )}
    </details>
  );
}
