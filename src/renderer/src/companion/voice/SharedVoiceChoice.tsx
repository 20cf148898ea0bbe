import { useEffect, useState } from 'react';
import { userChatLanguage } from '#shared/chatLanguage';
import { Row } from '../../components/Row';
import { Select } from '../../components/Select';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { ClipButton } from './ClipButton';
import { groupVoices } from './lists';
import {
  effectiveSharedVoice,
  poolVoiceLabel,
  useSharedVoiceInfo,
  validSharedVoice,
} from './sharedVoice';
import { assetPathFor } from './sound';
import { useClip } from './useClip';

interface SharedVoiceChoiceProps {
  characterId: string;
  /** The gender of the own voice that was just chosen. */
  ownGender?: string;
  /** The chosen voice; `null` for the most similar one. */
  value: string | null;
  onChange: (voiceId: string | null) => void;
  pitch?: number;
  disabled?: boolean;
}

/** Chooses the voice that other users hear, because an own voice needs the user's key. */
export function SharedVoiceChoice({
  characterId,
  ownGender,
  value,
  onChange,
  pitch = 1,
  disabled = false,
}: SharedVoiceChoiceProps) {
  const t = useT();
  const { pool, defaultId } = useSharedVoiceInfo(characterId, ownGender);
  const clip = useClip();
  const { stop } = clip;
  const [error, setError] = useState('');
  const sharedVoiceId = effectiveSharedVoice(value, defaultId, pool);
  // biome-ignore lint/correctness/useExhaustiveDependencies: stop the sample when the voice changes
  useEffect(() => stop, [sharedVoiceId, stop]);

  async function playSample(voiceId: string) {
    setError('');
    const language = await kez.getConfig().then(userChatLanguage, () => 'en');
    const sources = [assetPathFor(voiceId, language), () => kez.voicePreview({ voiceId })];
    await clip
      .toggle(voiceId, sources, pitch)
      .catch(() => setError(t('Sample unavailable right now.')));
  }
  const name = poolVoiceLabel(sharedVoiceId, pool) ?? t('Kez voice');
  const closest = poolVoiceLabel(defaultId, pool);
  const chosen = validSharedVoice(value, pool);
  return (
    <Row
      label={t(
        "Your voice is from your ElevenLabs account, so others can't play it. Others will hear:",
      )}
      error={error}
    >
      <ClipButton
        clip={clip}
        id={sharedVoiceId ?? ''}
        labels={[t('Play {name} sample', { name }), t('Stop {name} sample', { name })]}
        disabled={!sharedVoiceId}
        onClick={() => sharedVoiceId && void playSample(sharedVoiceId)}
      />
      <Select
        aria-label={t('Voice others will hear')}
        disabled={disabled}
        value={chosen && chosen !== defaultId ? chosen : ''}
        options={[
          {
            value: '',
            label: closest
              ? t('Closest Kez voice ({name})', { name: closest })
              : t('Closest Kez voice'),
          },
          ...groupVoices(pool).flatMap(({ title, voices }) =>
            voices
              .filter(({ id }) => id !== defaultId)
              .map(({ id, label }) => ({ value: id, label, group: t(title) })),
          ),
        ]}
        onChange={(picked) => onChange(validSharedVoice(picked, pool))}
      />
    </Row>
  );
}
