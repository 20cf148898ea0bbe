import { useState } from 'react';
import { packKnows, type SpeechPackId, voicePackFor } from '#shared/voice/packs';
import { Button } from '../../components/Button';
import { Group } from '../../components/Group';
import { Row } from '../../components/Row';
import { Seg } from '../../components/Seg';
import { Select } from '../../components/Select';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { inProfile } from '../../link/profileStore';
import { savePreferences, usePreferences } from '../../stores/preferences';
import { useChatLanguage } from '../../stores/useChatLanguage';
import { useReport } from '../../stores/useReport';
import { DownloadConfirmModal } from './DownloadConfirmModal';
import { ElevenKeyRow } from './ElevenKeyRow';
import { FishAudioSettings } from './FishAudioSettings';
import { packFailureText, showTtsPackRow, TTS_PACK_ROWS, useSpeechPacks } from './speechPacks';

type Changes = Parameters<typeof savePreferences>[0];
type Source = 'device' | 'elevenlabs' | 'fish';

const KOKORO: Changes = { tts_engine: 'local', local_tts_model: 'kokoro' };
const SENSEVOICE: Changes = { stt_engine: 'sensevoice' };

/** A download to confirm, and the settings to change after it. */
interface PendingDownload {
  packId: SpeechPackId;
  name: string;
  change?: Changes;
}

/** The choice of the companions' voices and of the speech recognition. */
export function VoicePanel({ mode }: { mode: 'chatgpt' | 'mykeys' }) {
  const t = useT();
  const engine = usePreferences((state) => state.tts_engine);
  const localModel = usePreferences((state) => state.local_tts_model);
  const recogniser = usePreferences((state) => state.stt_engine);
  const packs = useSpeechPacks();
  const language = useChatLanguage();
  const voicePack = voicePackFor(language);
  const [pending, setPending] = useState<PendingDownload | null>(null);
  const [error, setError] = useState('');
  const report = useReport(setError);

  const isFish = engine === 'local' && localModel === 'fish';
  const chosen: Source = engine !== 'local' ? 'elevenlabs' : isFish ? 'fish' : 'device';
  const source = mode === 'chatgpt' && isFish ? 'device' : chosen;
  const sources: { value: Source; label: string }[] = [
    { value: 'device', label: t('On this device') },
    { value: 'elevenlabs', label: t('ElevenLabs key') },
  ];
  if (mode === 'mykeys') sources.push({ value: 'fish', label: t('Fish Audio key') });

  function chooseSource(next: Source) {
    if (next === 'elevenlabs') void savePreferences({ tts_engine: 'elevenlabs' });
    else if (next === 'fish') {
      void savePreferences({ tts_engine: 'local', local_tts_model: 'fish' });
    } else {
      const model = localModel === 'fish' ? 'fast' : localModel;
      if (voicePack === 'tts-kokoro') chooseModel('kokoro');
      else void savePreferences({ tts_engine: 'local', local_tts_model: model });
    }
  }
  function chooseModel(next: typeof localModel) {
    if (next === 'kokoro' && packs['tts-kokoro']?.state !== 'ready') {
      setPending({ packId: 'tts-kokoro', name: t('Kokoro voices'), change: KOKORO });
    } else void savePreferences({ tts_engine: 'local', local_tts_model: next });
  }
  function chooseRecogniser(next: typeof recogniser) {
    if (next === recogniser) return;
    if (next === 'sensevoice' && packs['stt-sensevoice']?.state !== 'ready') {
      setPending({ packId: 'stt-sensevoice', name: 'SenseVoice', change: SENSEVOICE });
    } else void savePreferences({ stt_engine: next });
  }

  async function download({ packId, change = {} }: PendingDownload) {
    setPending(null);
    setError('');
    const before = usePreferences.getState();
    try {
      // The download may take longer than the profile is open.
      await inProfile(kez.speechPackDownload({ packId }));
    } catch (reason) {
      console.error('[Playtime] speechPackDownload failed', reason);
      const usual = t('Download failed. Check your connection and try again.');
      report(packFailureText(reason, usual));
      return;
    }
    const now = usePreferences.getState();
    const keys = Object.keys(change) as (keyof Changes)[];
    // Keep settings that the user has changed during the download.
    if (keys.length && keys.every((key) => now[key] === before[key])) await savePreferences(change);
  }
  async function uninstall(packId: SpeechPackId) {
    setError('');
    try {
      await kez.speechPackRemove({ packId });
    } catch (reason) {
      console.error('[Playtime] speechPackRemove failed', reason);
      setError(t('Failed to uninstall. Try again.'));
    }
  }

  // Offer only what knows the user's language, and what they have chosen already.
  const models = [
    { value: 'fast' as const, label: t('Fast'), fits: voicePack !== 'tts-kokoro' },
    { value: 'kokoro' as const, label: 'Kokoro', fits: packKnows('tts-kokoro', language) },
    { value: 'fish' as const, label: 'Fish Audio', fits: false },
  ].filter(({ value, fits }) => fits || value === localModel);
  const recognisers = [
    { value: 'scribe' as const, label: 'ElevenLabs Scribe', fits: true },
    { value: 'whisper' as const, label: t('Local Whisper'), fits: true },
    {
      value: 'sensevoice' as const,
      label: 'SenseVoice',
      fits: packKnows('stt-sensevoice', language),
    },
  ].filter(({ value, fits }) => fits || value === recogniser);
  const progress = (packId: SpeechPackId) =>
    packs[packId]?.state === 'downloading'
      ? t('Downloading… {pct}%', { pct: packs[packId].pct ?? 0 })
      : undefined;
  const pendingPack = pending && packs[pending.packId];

  return (
    <Group title={t('Voice')}>
      <Row
        label={t('Voice')}
        error={error}
        hint={
          source === 'device' && !voicePack && t('No voice on this device speaks your language.')
        }
      >
        <Seg aria-label={t('Voice')} value={source} options={sources} onChange={chooseSource} />
        {source === 'device' && (
          <Select
            aria-label={t('Voice engine')}
            value={localModel}
            options={models}
            onChange={chooseModel}
          />
        )}
      </Row>
      {source === 'elevenlabs' && <ElevenKeyRow />}
      {source === 'device' &&
        TTS_PACK_ROWS.map(({ packId, label }) => {
          const state = packs[packId]?.state;
          if (!showTtsPackRow(packId, localModel, packs['tts-kokoro']?.state)) return null;
          return (
            <Row
              key={packId}
              label={t(label)}
              value={state === 'ready' ? t('Ready') : progress(packId)}
            >
              {state === 'ready' && (
                <Button kind="quiet" size="sm" onClick={() => void uninstall(packId)}>
                  {t('Uninstall')}
                </Button>
              )}
              {state !== 'ready' && state !== 'downloading' && (
                <Button
                  kind="secondary"
                  size="sm"
                  disabled={state === undefined}
                  onClick={() => setPending({ packId, name: t(label) })}
                >
                  {t('Download…')}
                </Button>
              )}
            </Row>
          );
        })}
      <Row label={t('Voice recognition')} value={progress('stt-sensevoice')}>
        <Select
          aria-label={t('Voice recognition')}
          value={recogniser}
          options={recognisers}
          onChange={chooseRecogniser}
        />
      </Row>
      {source === 'fish' && <FishAudioSettings />}
      {pending && pendingPack && (
        <DownloadConfirmModal
          name={pending.name}
          bytes={pendingPack.bytes}
          onConfirm={() => void download(pending)}
          onClose={() => setPending(null)}
        />
      )}
    </Group>
  );
}
