import { useEffect, useState } from 'react';
import { findListed, modelVision, type ProviderKind, pickModel } from '#shared/models';
import { regionProviderLabel } from '#shared/providerRegion';
import { Button } from '../components/Button';
import { Select } from '../components/Select';
import { TextButton } from '../components/TextButton';
import { TextField } from '../components/TextField';
import { useT } from '../i18n/lang';
import { decimal } from '../i18n/sentences';
import { kez } from '../link/kez';
import { useModelListing } from '../playtime/models';
import { testFailureText } from './keyProbe';
import styles from './Panel.module.css';

interface ModelStepProps {
  provider: ProviderKind;
  model: string;
  setModel: (model: string) => void;
  onBack: () => void;
  onNext: () => void;
}

interface Test {
  modelId: string;
  /** Missing while the test runs. */
  result?: Awaited<ReturnType<typeof kez.llmTest>>;
}

/** A choice of the provider's model, with a test. */
export function ModelStep({ provider, model, setModel, onBack, onNext }: ModelStepProps) {
  const t = useT();
  const { models, isWaiting } = useModelListing(provider);
  const [test, setTest] = useState<Test | null>(null);
  const id = model.trim();
  const offered = pickModel(
    provider,
    model,
    models.map((it) => it.id),
  );
  const suggestion = models.length > 0 && offered !== model ? offered : null;
  // The provider may have ended the model that is usually suggested.
  useEffect(() => {
    if (suggestion) setModel(suggestion);
  }, [suggestion, setModel]);
  const current = findListed(models, model);
  const vision = current?.vision ?? modelVision(provider, id);

  const pick = (next: string) => {
    setModel(next);
    setTest(null);
  };
  const run = async () => {
    setTest({ modelId: id });
    const result = await kez
      .llmTest(provider, id)
      .catch(() => ({ ok: false as const, error: 'unknown' }));
    // Ignore the result if another model was chosen since.
    setTest((now) => (now?.modelId === id ? { modelId: id, result } : now));
  };

  const isTesting = test !== null && !test.result;
  const result = test?.result;
  return (
    <div className={styles.panel}>
      <h2>{t('Pick the model your companions will think with.')}</h2>
      {isWaiting ? (
        <p className={styles.note} role="status">
          {t('Loading the model list...')}
        </p>
      ) : models.length > 0 ? (
        <Select
          kind="field"
          aria-label={t('Model')}
          value={current?.id ?? model}
          options={[...(current ? [] : [{ id: model, label: model }]), ...models].map(
            ({ id, label }) => ({ value: id, label: label || id }),
          )}
          onChange={pick}
        />
      ) : (
        <>
          <TextField
            monospace
            aria-label={t('Model')}
            value={model}
            onChange={pick}
            onEnter={() => id && onNext()}
          />
          <p className={styles.note}>
            {t("Couldn't load the model list. Keep the suggested model or type a model id.")}
          </p>
        </>
      )}
      {vision === 'no' && (
        <p className={styles.note}>
          {t('This model cannot see images. Screen sharing and Draw! need a vision model.')}
        </p>
      )}
      {isTesting && (
        <p className={styles.note} role="status">
          {provider === 'deepseek'
            ? t('Testing... DeepSeek can take up to a minute to answer.')
            : t('Testing...')}
        </p>
      )}
      {result && (
        <p className={result.ok ? styles.note : styles.error} role={result.ok ? 'status' : 'alert'}>
          {result.ok
            ? t('Connection works ({seconds}s).', { seconds: decimal(result.latencyMs / 1000, 1) })
            : t(testFailureText(provider, result.error), {
                provider: regionProviderLabel(provider),
              })}
        </p>
      )}
      <div className={styles.pair}>
        <Button
          kind="secondary"
          size="lg"
          disabled={!id}
          busy={isTesting}
          onClick={() => void run()}
        >
          {t('Test')}
        </Button>
        <Button kind="accent" size="lg" disabled={!id} onClick={onNext}>
          {t('Continue')}
        </Button>
      </div>
      <TextButton onClick={onBack}>{t('Back')}</TextButton>
    </div>
  );
}
