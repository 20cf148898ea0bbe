import { useEffect, useState } from 'react';
import { type ProviderKind, pickModel } from '#shared/models';
import { Button } from '../components/Button';
import { Group } from '../components/Group';
import { ProviderSelect } from '../components/ProviderSelect';
import { Row } from '../components/Row';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { savePreferences, usePreferences } from '../stores/preferences';
import styles from './BrainSection.module.css';
import { KeyEditor } from './KeyEditor';
import { llmErrorText } from './llmErrorText';
import { ModelSelect } from './ModelSelect';
import { chooseModel, useChosenModel, useModelListing } from './models';

/** ChatGPT accounts have their own tab. */
const NO_CHATGPT = ['chatgpt'] as const;
const KEY_BULLETS = '•'.repeat(16);

/** The provider, key and model for the companions' answers. */
export function BrainSection() {
  const t = useT();
  const provider = usePreferences((preferences) => preferences.provider);
  const chosen = useChosenModel(provider);
  const keyless = provider === 'ollama';
  const [hasKey, setHasKey] = useState(false);
  const [editing, setEditing] = useState(false);
  const [keyError, setKeyError] = useState('');
  const { models, error } = useModelListing(provider, keyless || (hasKey && !editing));
  const model = pickModel(
    provider,
    chosen,
    models.map(({ id }) => id),
  );

  const askForKey = () => kez.hasApiKey().then(setHasKey, () => {});
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first value has to be loaded
  useEffect(() => void askForKey(), []);

  const changeProvider = async (next: ProviderKind) => {
    // Changing the provider deletes the old key.
    setHasKey(false);
    setKeyError('');
    if (await savePreferences({ provider: next })) setEditing(next !== 'ollama');
    else await askForKey();
  };

  return (
    <Group title={t('Brain')}>
      <Row
        label={
          <ProviderSelect
            compact
            value={provider}
            exclude={NO_CHATGPT}
            onChange={(next) => void changeProvider(next)}
          />
        }
        error={editing ? keyError : error && llmErrorText(error, provider, t)}
      >
        {editing ? (
          <KeyEditor
            key={provider}
            error={keyError}
            onError={setKeyError}
            onSaved={() => {
              setHasKey(true);
              setEditing(false);
            }}
            onCancel={() => {
              setKeyError('');
              setEditing(false);
            }}
          />
        ) : (
          <>
            <ModelSelect
              model={model}
              offered={models}
              onPick={(picked) => chooseModel(provider, picked)}
            />
            {keyless ? (
              <span className={styles.key}>{t('No key needed')}</span>
            ) : (
              <>
                <span className={styles.key} data-missing={hasKey ? undefined : ''}>
                  {hasKey ? KEY_BULLETS : t('Not set')}
                </span>
                <Button kind="secondary" size="sm" onClick={() => setEditing(true)}>
                  {hasKey ? t('Change key') : t('Add key')}
                </Button>
              </>
            )}
          </>
        )}
      </Row>
    </Group>
  );
}
