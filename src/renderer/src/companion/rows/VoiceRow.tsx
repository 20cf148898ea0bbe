import { useEffect, useState } from 'react';
import { NO_VOICE_ID } from '#shared/voice/choice';
import { localTtsModel, speaksOnDevice } from '#shared/voice/engines';
import { voicePitchRate } from '#shared/voice/voicePitch';
import { useT } from '../../i18n/lang';
import { decimal } from '../../i18n/sentences';
import { kez } from '../../link/kez';
import { usePreferences } from '../../stores/preferences';
import { EditorBlock } from '../editing/EditorBlock';
import { useEditor } from '../editing/useEditor';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';
import { FishVoiceOverride } from '../voice/FishVoiceOverride';
import { SharedVoiceChoice } from '../voice/SharedVoiceChoice';
import { useVoiceLabel } from '../voice/useVoiceLabel';
import { VoicePicker } from '../voice/VoicePicker';
import { VoiceSampleButton } from '../voice/VoiceSampleButton';
import { paramsOf, pickFields, pickOf, voiceFromCharacter, withVoice } from '../voice/voiceDraft';
import styles from './VoiceRow.module.css';

export function VoiceRow() {
  const t = useT();
  const { companion, access } = useProfile();
  const voice = useVoiceLabel(companion);
  if (access.voice === 'edit') return <VoiceEditor />;
  const pitch = voicePitchRate(companion);
  return (
    <ProfileRow
      row="voice"
      label={t('Voice')}
      value={
        <span className={styles.voice}>
          {companion.metadata.voiceId !== NO_VOICE_ID && <VoiceSampleButton />}
          {pitch.toFixed(2) === '1.00'
            ? voice
            : t('{voice}, pitch {pitch}', { voice, pitch: decimal(pitch, 2) })}
        </span>
      }
    />
  );
}

function VoiceEditor() {
  const t = useT();
  const { companion } = useProfile();
  const preferences = usePreferences();
  const isOnDevice = speaksOnDevice(preferences);
  const isFish = isOnDevice
    ? localTtsModel(preferences) === 'fish'
    : preferences.ai_backend_kind === 'cloud-proxy' && preferences.cloud_tts_provider === 'fish';
  const [fishVoice, setFishVoice] = useFishVoice(companion.id);
  const editor = useEditor({
    section: 'voice',
    read: voiceFromCharacter,
    write: withVoice,
    together: ['voiceId', 'ownName', 'ownGender', 'isLibrary', 'voiceShared'],
    failure: t('Failed to save voice settings.'),
  });
  const { value, change } = editor;
  const pick = pickOf(value);
  return (
    <EditorBlock row="voice" label={t('Voice')} editor={editor}>
      {isOnDevice && (
        <p className={styles.hint}>
          {t(
            'Local voices are on: Kez picks a local voice that matches this companion. Tune the pitch here. Their ElevenLabs voice is kept for when you switch back.',
          )}
        </p>
      )}
      <VoicePicker
        key={`${companion.id} ${isOnDevice}`}
        value={value.voiceId}
        valueOwn={pick}
        onChange={(voiceId, own) => change({ ...value, voiceId, ...pickFields(own) })}
        params={paramsOf(value)}
        onParamsChange={({ pitch, calmness }) => change({ ...value, pitch, calmness })}
        localTtsMode={isOnDevice}
        previewCharacterId={companion.id}
        pitchBypassed={isFish && fishVoice !== null}
        surface="edit"
      />
      {isFish && (
        <FishVoiceOverride
          key={companion.id}
          characterId={companion.id}
          value={fishVoice}
          onChange={setFishVoice}
        />
      )}
      {pick && !value.isLibrary && value.voiceId && !isOnDevice && (
        <SharedVoiceChoice
          characterId={companion.id}
          ownGender={pick.gender}
          value={value.voiceShared}
          onChange={(voiceShared) => change({ ...value, voiceShared })}
          pitch={value.pitch}
        />
      )}
    </EditorBlock>
  );
}

type FishVoice = { id: string; name: string } | null;

/** Returns the Fish Audio voice set for a companion. It is stored with the settings. */
function useFishVoice(companionId: string) {
  const [voice, setVoice] = useState<FishVoice>(null);
  useEffect(() => {
    let isCancelled = false;
    setVoice(null);
    kez.getConfig().then(
      ({ fish_voice_overrides: voices }) => isCancelled || setVoice(voices?.[companionId] ?? null),
      () => {},
    );
    return () => {
      isCancelled = true;
    };
  }, [companionId]);
  return [voice, setVoice] as const;
}
