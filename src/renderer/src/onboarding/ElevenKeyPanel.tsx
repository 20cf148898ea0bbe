import { useState } from 'react';
import { Button } from '../components/Button';
import { TextButton } from '../components/TextButton';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { KeyInput } from './KeyInput';
import styles from './Panel.module.css';

const KEY_MIN = 8;

/** Asks for an ElevenLabs key, which serves for listening and speaking. */
export function ElevenKeyPanel({ onSaved, onBack }: { onSaved: () => void; onBack: () => void }) {
  const t = useT();
  const [text, setText] = useState('');
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState('');
  const key = text.trim();

  async function save() {
    if (isBusy || key.length < KEY_MIN) return;
    setBusy(true);
    setError('');
    try {
      await kez.voiceElevenKeySet({ key });
      onSaved();
    } catch (failure) {
      setError(userFacingError(failure, t('Something went wrong.')));
      setBusy(false);
    }
  }
  return (
    <div className={styles.panel}>
      <h2>
        {t('Paste your ElevenLabs API key. It powers Scribe recognition and ElevenLabs voices.')}
      </h2>
      <KeyInput
        label={t('ElevenLabs API key')}
        invalid={error !== ''}
        placeholder="sk_..."
        value={text}
        onChange={setText}
        onEnter={() => void save()}
      />
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
      <Button
        kind="accent"
        size="lg"
        fullWidth
        busy={isBusy}
        disabled={key.length < KEY_MIN}
        onClick={() => void save()}
      >
        {t('Save')}
      </Button>
      <TextButton onClick={onBack}>{t('Back')}</TextButton>
    </div>
  );
}
