import { type ReactNode, useEffect, useState } from 'react';
import { Button } from '../../components/Button';
import { KeyField } from '../../components/KeyField';
import { Row } from '../../components/Row';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import styles from '../BrainSection.module.css';

/** The functions to store a key for each voice service. No page can read it again. */
const SERVICES = {
  eleven: {
    status: () => kez.voiceElevenKeyStatus(),
    set: (key: string | null) => kez.voiceElevenKeySet({ key }),
    bullets: '•'.repeat(16),
  },
  fish: {
    status: () => kez.voiceFishKeyStatus(),
    set: (key: string | null) => kez.voiceFishKeySet({ key }),
    bullets: '•'.repeat(24),
  },
};

interface VoiceKeyRowProps {
  service: keyof typeof SERVICES;
  label: string;
  placeholder: string;
  /** The label of the button that replaces the key. */
  changeLabel: string;
  tip?: string;
  tipLabel?: string;
  /** Companions can speak without this key. */
  isOptional?: boolean;
  error?: string | null;
  /** Called after the key was saved or removed. `what` is `null` when the row first loads. */
  onChange?: (present: boolean, what: 'saved' | 'replaced' | 'removed' | null) => void;
  /** Further buttons while there is a key. */
  children?: ReactNode;
}

/** A row for the user's key of a voice service. */
export function VoiceKeyRow({
  service,
  label,
  placeholder,
  changeLabel,
  tip,
  tipLabel,
  isOptional = false,
  error: otherError,
  onChange,
  children,
}: VoiceKeyRowProps) {
  const t = useT();
  const { status, set, bullets } = SERVICES[service];
  const [present, setPresent] = useState(false);
  const [isEditing, setEditing] = useState(false);
  const [isSaving, setSaving] = useState(false);
  const [error, setError] = useState('');

  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first value has to be loaded
  useEffect(() => {
    let isCancelled = false;
    status().then(
      ({ present }) => {
        if (isCancelled) return;
        setPresent(present);
        onChange?.(present, null);
      },
      () => !isCancelled && onChange?.(false, null),
    );
    return () => {
      isCancelled = true;
    };
  }, [service]);

  const close = () => {
    setEditing(false);
    setError('');
  };
  async function save(key: string) {
    if (!key) return setError(t('Key cannot be empty.'));
    setSaving(true);
    try {
      await set(key);
      const now = await status();
      setPresent(now.present);
      onChange?.(now.present, present ? 'replaced' : 'saved');
      close();
    } catch (reason) {
      setError(userFacingError(reason, t('Failed to save key. Try again.')));
    }
    setSaving(false);
  }
  async function remove() {
    try {
      await set(null);
      setPresent(false);
      setError('');
      onChange?.(false, 'removed');
    } catch (reason) {
      console.error(`[Playtime] the ${service} key was not removed`, reason);
      setError(t('Failed to remove key. Try again.'));
    }
  }

  return (
    <Row label={label} tip={tip} tipLabel={tipLabel} error={error || otherError}>
      {isEditing ? (
        <KeyField
          label={label}
          placeholder={placeholder}
          invalid={error !== ''}
          busy={isSaving}
          onChange={() => setError('')}
          onSave={(key) => void save(key)}
          onCancel={close}
        />
      ) : (
        <>
          <span className={styles.key} data-missing={present || isOptional ? undefined : ''}>
            {present ? bullets : t('Not set')}
          </span>
          {present && children}
          {present && (
            <Button kind="quiet" size="sm" onClick={() => void remove()}>
              {t('Remove')}
            </Button>
          )}
          <Button kind="secondary" size="sm" onClick={() => setEditing(true)}>
            {present ? changeLabel : t('Set')}
          </Button>
        </>
      )}
    </Row>
  );
}
