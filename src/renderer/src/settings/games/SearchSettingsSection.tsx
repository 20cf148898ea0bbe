import { useState } from 'react';
import { Button } from '../../components/Button';
import { KeyField } from '../../components/KeyField';
import { Row } from '../../components/Row';
import { Seg } from '../../components/Seg';
import { useT } from '../../i18n/lang';
import { savePreferences, usePreference } from '../../stores/preferences';
import styles from './SearchSettingsSection.module.css';

const KEY_BULLETS = '•'.repeat(24);

const OWN_KEY = [
  { value: 'brave', label: 'Brave' },
  { value: 'tavily', label: 'Tavily' },
  { value: 'serper', label: 'Serper' },
] as const;

/** The web search service for companions. */
export function SearchSettingsSection() {
  const t = useT();
  const [stored] = usePreference('web_search_provider');
  const provider = OWN_KEY.find(({ value }) => value === stored)?.value ?? 'auto';
  return (
    <>
      <p className={styles.intro}>
        {t(
          'Companions can look things up on the web while you chat or play. This works out of the box for free. Add your own search API key only if lookups keep failing.',
        )}
      </p>
      <Row
        label={t('Search provider')}
        tip={t(
          'Auto uses free public search with no account. Brave, Tavily and Serper need an API key from their website; each has a free tier.',
        )}
        tipLabel={t('About search providers')}
      >
        <Seg
          aria-label={t('Search provider')}
          value={provider}
          options={[{ value: 'auto', label: t('Auto (free)') }, ...OWN_KEY]}
          // Delete the key, which belongs to the previous service.
          onChange={(next) =>
            savePreferences({ web_search_provider: next, web_search_api_key: '' })
          }
        />
      </Row>
      {provider !== 'auto' && <KeyRow key={provider} />}
    </>
  );
}

function KeyRow() {
  const t = useT();
  const [key, setKey] = usePreference('web_search_api_key');
  const [editing, setEditing] = useState(false);
  const save = async (next: string) => {
    if (await setKey(next)) setEditing(false);
  };
  return (
    <Row
      label={t('Search API key')}
      value={editing ? undefined : key ? KEY_BULLETS : t('Not set')}
      hint={!key && t('Without a key, search falls back to the free providers.')}
    >
      {editing ? (
        <KeyField
          label={t('Search API key')}
          placeholder={t('Paste your key')}
          onSave={(typed) => typed && save(typed)}
          onCancel={() => setEditing(false)}
        />
      ) : (
        <>
          <Button kind="secondary" size="sm" onClick={() => setEditing(true)}>
            {key ? t('Update') : t('Set')}
          </Button>
          {key && (
            <Button kind="quiet" size="sm" onClick={() => save('')}>
              {t('Clear')}
            </Button>
          )}
        </>
      )}
    </Row>
  );
}
