import { useState } from 'react';
import { userChatLanguage } from '#shared/chatLanguage';
import { speaksOnDevice } from '#shared/voice/engines';
import { isPoolVoiceId } from '#shared/voice/poolVoiceIds';
import { voicePitchRate } from '#shared/voice/voicePitch';
import { Button } from '../../components/Button';
import { PlayIcon, StopIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { usePreferences } from '../../stores/preferences';
import { useProfile } from '../profile';
import styles from '../rows/VoiceRow.module.css';
import { assetPathFor } from './sound';
import { type ClipSource, useClip } from './useClip';

/** Plays a sample of a companion whose voice can't be changed. */
export function VoiceSampleButton({ hasWords = false }: { hasWords?: boolean }) {
  const t = useT();
  const { companion, info, trackSample } = useProfile();
  const clip = useClip();
  const [error, setError] = useState('');
  const { id, metadata } = companion;
  const voiceId = info ? info.sampleVoiceId : metadata.voiceId;

  async function toggle() {
    setError('');
    const sources: ClipSource[] = [() => kez.voicePreview({ characterId: id })];
    if (
      typeof voiceId === 'string' &&
      isPoolVoiceId(voiceId) &&
      !speaksOnDevice(usePreferences.getState())
    ) {
      const language = await kez.getConfig().then(userChatLanguage, () => 'en');
      sources.unshift(assetPathFor(voiceId, language));
    }
    try {
      const sourceIndex = await clip.toggle(id, sources, voicePitchRate(companion));
      if (sourceIndex === null) return;
      const isBundled = sourceIndex < sources.length - 1;
      trackSample({ source: isBundled ? 'bundled' : 'synth', outcome: 'played' });
    } catch {
      setError(t('Sample unavailable right now.'));
      trackSample({ source: 'synth', outcome: 'failed' });
    }
  }
  const isPlaying = clip.playing === id;
  const isLoading = clip.loading === id;
  const label = isPlaying
    ? t('Stop sample')
    : isLoading
      ? t('Loading sample...')
      : hasWords
        ? t('Hear voice')
        : t('Play voice sample');
  return (
    <>
      <Button
        kind={hasWords ? 'soft' : 'quiet'}
        size="sm"
        icon={isPlaying ? <StopIcon size={10} /> : <PlayIcon size={11} />}
        busy={isLoading}
        onClick={() => void toggle()}
        {...(hasWords ? { children: label } : { 'aria-label': label })}
      />
      {error && (
        <span role="status" className={styles.hint}>
          {error}
        </span>
      )}
    </>
  );
}
