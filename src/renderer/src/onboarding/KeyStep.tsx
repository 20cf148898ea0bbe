import { useState } from 'react';
import type { ProviderKind } from '#shared/models';
import { regionProviderLabel } from '#shared/providerRegion';
import { Button } from '../components/Button';
import { ProviderSelect } from '../components/ProviderSelect';
import { TextButton } from '../components/TextButton';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { changeConfig } from '../stores/changeConfig';
import { KeyInput } from './KeyInput';
import { doubtText, type KeyDoubt, probeKey } from './keyProbe';
import styles from './Panel.module.css';

/** How the keys of each provider start. */
const KEY_STARTS: Partial<Record<ProviderKind, string>> = {
  anthropic: 'sk-ant-...',
  gemini: 'AIza...',
  grok: 'xai-...',
  openrouter: 'sk-or-...',
};

interface KeyStepProps {
  provider: ProviderKind;
  onProvider: (provider: ProviderKind) => void;
  value: string;
  onChange: (key: string) => void;
  onBack: () => void;
  /** `doubt` is why the key may not work, if the user continues anyway. */
  onReady: (doubt?: KeyDoubt) => void;
}

/** Asks for a provider's key, and tests it. */
export function KeyStep({ provider, onProvider, value, onChange, onBack, onReady }: KeyStepProps) {
  const t = useT();
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState('');
  const [doubt, setDoubt] = useState<KeyDoubt | null>(null);
  const key = value.trim();
  const isKeyless = provider === 'ollama';
  const canSubmit = key !== '' || isKeyless;

  const submit = async () => {
    if (isBusy || !canSubmit) return;
    setBusy(true);
    setError('');
    try {
      // Save the provider first: the key is stored for the current one, and deleted with a change.
      await changeConfig({ provider });
      if (key) await kez.saveApiKey(key);
      const found = await probeKey(provider);
      if (found) setDoubt(found);
      else onReady();
    } catch (reason) {
      setError(userFacingError(reason, t('Something went wrong.')));
    }
    setBusy(false);
  };

  if (doubt) {
    return (
      <div className={styles.panel}>
        <h2 role="alert">
          {t(doubtText(provider, doubt), { provider: regionProviderLabel(provider) })}
        </h2>
        <p className={styles.note}>
          {doubt === 'unreachable'
            ? t('We may not be able to match you with a unique companion.')
            : t('We will not be able to match you with a unique companion.')}
        </p>
        <Button kind="accent" size="lg" fullWidth onClick={() => setDoubt(null)}>
          {t('Back')}
        </Button>
        <TextButton onClick={() => onReady(doubt)}>{t('Continue anyway')}</TextButton>
      </div>
    );
  }
  return (
    <div className={styles.panel}>
      <h2>
        {isKeyless
          ? t('Pick your model provider.')
          : t('Pick your model provider and paste your API key.')}
      </h2>
      <ProviderSelect value={provider} disabled={isBusy} onChange={onProvider} />
      {isKeyless ? (
        <p className={styles.note}>{t('Ollama runs on your computer and needs no API key.')}</p>
      ) : (
        <KeyInput
          label={t('API key')}
          invalid={error !== ''}
          placeholder={KEY_STARTS[provider] ?? 'sk-...'}
          value={value}
          onChange={onChange}
          onEnter={() => void submit()}
        />
      )}
      {isBusy && (
        <p className={styles.note} role="status">
          {t('Checking your key...')}
        </p>
      )}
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
        disabled={!canSubmit}
        onClick={() => void submit()}
      >
        {t('Continue')}
      </Button>
      <TextButton disabled={isBusy} onClick={onBack}>
        {t('Back')}
      </TextButton>
    </div>
  );
}
