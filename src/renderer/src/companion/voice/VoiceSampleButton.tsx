import { useState } from 'react';
import type { Character } from '#shared/character';
import { userChatLanguage } from '#shared/chatLanguage';
import { speaksOnDevice } from '#shared/voice/engines';
import { isPoolVoiceId } from '#shared/voice/poolVoiceIds';
import { voicePitchRate } from '#shared/voice/voicePitch';
import { Button } from '../../components/Button';
import { PlayIcon, StopIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { usePreferences } from '../../stores/preferences';
import styles from '../rows/VoiceRow.module.css';
import { assetPathFor } from './sound';
import { type ClipSource, useClip } from './useClip';

interface VoiceSampleButtonProps {
  companion: Character;
  onResult?: (result: { source: 'bundled' | 'synth'; outcome: 'played' | 'failed' }) => void;
}

/** Has a companion heard whose voice can't be changed. */
export function VoiceSampleButton({ companion, onResult }: VoiceSampleButtonProps) {
  const t = useT();
  const clip = useClip();
  const [error, setError] = useState('');
  const { id, metadata } = companion;

  async function toggle() {
    setError('');
    const sources: ClipSource[] = [() => kez.voicePreview({ characterId: id })];
    const { voiceId } = metadata;
    if (
      typeof voiceId === 'string' &&
      isPoolVoiceId(voiceId) &&
      !speaksOnDevice(usePreferences.getState())
    ) {
      const language = await kez.getConfig().then(userChatLanguage, () => 'en');
      sources.unshift(assetPathFor(voiceId, language));
    }
    try {
      const place = await clip.toggle(id, sources, voicePitchRate(companion));
      if (place === null) return;
      const isBundled = place < sources.length - 1;
      onResult?.({ source: isBundled ? 'bundled' : 'synth', outcome: 'played' });
    } catch {
      setError(t('Sample unavailable right now.'));
      onResult?.({ source: 'synth', outcome: 'failed' });
    }
  }
  const isPlaying = clip.playing === id;
  return (
    <>
      <Button
        kind="quiet"
        size="sm"
        icon={isPlaying ? <StopIcon size={10} /> : <PlayIcon size={11} />}
        aria-label={isPlaying ? t('Stop sample') : t('Play voice sample')}
        busy={clip.loading === id}
        onClick={() => void toggle()}
      />
      {error && (
        <span role="status" className={styles.hint}>
          {error}
        </span>
      )}
    </>
  );
}
