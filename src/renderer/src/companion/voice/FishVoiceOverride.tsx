import { useState } from 'react';
import { Button } from '../../components/Button';
import { Row } from '../../components/Row';
import { TextField } from '../../components/TextField';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { fishReasonText } from './copy';
import { useClip } from './useClip';
import styles from './VoicePicker.module.css';

interface FishVoiceOverrideProps {
  characterId: string;
  /** The Fish Audio voice; `null` if Kez picks one. */
  value: { id: string; name: string } | null;
  onChange: (voice: { id: string; name: string } | null) => void;
}

/** Sets a companion's Fish Audio voice by its link. The change is saved at once. */
export function FishVoiceOverride({ characterId, value, onChange }: FishVoiceOverrideProps) {
  const t = useT();
  const clip = useClip();
  const [link, setLink] = useState('');
  const [isChecking, setChecking] = useState(false);
  const [error, setError] = useState('');
  const why = (reason: string) => fishReasonText(reason, t) ?? '';
  const isBusy = isChecking || clip.loading !== null;

  async function use() {
    if (!link.trim() || isBusy) return;
    setError('');
    setChecking(true);
    const chosen = await kez
      .voiceFishOverrideSet({ characterId, input: link })
      .catch(() => ({ ok: false, reason: 'failed' }) as const);
    setChecking(false);
    if (!chosen.ok) return setError(why(chosen.reason));
    onChange(chosen.voice);
    setLink('');
  }
  async function letKezPick() {
    setError('');
    try {
      await kez.voiceFishOverrideSet({ characterId, input: null });
      onChange(null);
    } catch {
      setError(t('Failed to save. Try again.'));
    }
  }
  async function playSample(voiceId: string) {
    setError('');
    const preview = async () => {
      const sample = await kez.voiceFishVoicePreview({ voiceId });
      if (!sample.ok) throw new Error(why(sample.reason));
      return sample.audio;
    };
    await clip
      .toggle(voiceId, [preview])
      .catch((failure: Error) => setError(failure.message || why('failed')));
  }
  return (
    <section className={styles.library}>
      <Row
        label={t('Fish Audio voice')}
        value={value?.name ?? t('Automatic')}
        hint={
          value
            ? t('This voice plays without the pitch setting. It is saved right away.')
            : t(
                'Kez picks a Fish Audio voice that matches this companion. Paste a voice link to choose your own.',
              )
        }
        error={error}
      >
        {value && (
          <>
            <Button size="sm" kind="quiet" busy={isBusy} onClick={() => void playSample(value.id)}>
              {clip.loading ? t('Loading…') : t('Preview')}
            </Button>
            <Button size="sm" kind="quiet" disabled={isBusy} onClick={() => void letKezPick()}>
              {t('Use automatic')}
            </Button>
          </>
        )}
      </Row>
      <form
        onSubmit={(event) => {
          event.preventDefault();
          void use();
        }}
      >
        <TextField
          aria-label={t('Fish Audio voice link')}
          placeholder="https://fish.audio/m/…"
          disabled={isBusy}
          value={link}
          onChange={setLink}
        />
        <Button type="submit" kind="secondary" disabled={isBusy || !link.trim()}>
          {isChecking ? t('Checking…') : t('Use voice')}
        </Button>
      </form>
    </section>
  );
}
