import { type ReactNode, useState } from 'react';
import { spokenLanguage } from '#shared/chatLanguage';
import type { UserConfig } from '#shared/config';
import { packKnows, type SpeechPackId, voicePackFor } from '#shared/voice/packs';
import { Button } from '../components/Button';
import { onSingleClick } from '../components/onSingleClick';
import { TextButton } from '../components/TextButton';
import { uiLanguage, useT } from '../i18n/lang';
import { useDataStore } from '../stores/dataStore';
import { ElevenKeyPanel } from './ElevenKeyPanel';
import { PackDownloadPanel } from './PackDownloadPanel';
import styles from './Panel.module.css';

type SttEngine = UserConfig['stt_engine'];
type Voices = Pick<UserConfig, 'tts_engine' | 'local_tts_model'>;

interface StepProps<Engine> {
  hasElevenKey: boolean;
  onElevenKey: () => void;
  /** Gets `undefined` if the user decides later. */
  onPick: (engine?: Engine) => void;
  onBack: () => void;
}

const languageOfUser = () =>
  spokenLanguage({
    ui_language: uiLanguage(),
    system_language: useDataStore.getState().systemLanguage,
  });

/** A choice of the speech recognition for calls. */
export function SttStep(props: StepProps<SttEngine>) {
  const t = useT();
  return (
    <EngineStep
      {...props}
      question={t('Voice calls: how should companions hear you?')}
      note={t(
        'Whisper and SenseVoice run on your computer. Whisper downloads itself on first use.',
      )}
      keyed={{ engine: 'scribe', label: t('ElevenLabs Scribe (your ElevenLabs key)') }}
      packed={
        packKnows('stt-sensevoice', languageOfUser()) && {
          engine: 'sensevoice',
          label: t('SenseVoice (best for Chinese)'),
          packId: 'stt-sensevoice',
          title: t('SenseVoice runs on your computer.'),
        }
      }
    >
      <Way onClick={() => props.onPick('whisper')}>Whisper</Way>
    </EngineStep>
  );
}

/** A choice of the companions' voices. */
export function TtsStep(props: StepProps<Voices>) {
  const t = useT();
  const packId = voicePackFor(languageOfUser());
  const model = packId === 'tts-kokoro' ? 'kokoro' : 'fast';
  return (
    <EngineStep
      {...props}
      question={t('And how should companions speak?')}
      keyed={{
        engine: { tts_engine: 'elevenlabs' },
        label: t('ElevenLabs voices (your ElevenLabs key)'),
      }}
      packed={
        packId && {
          engine: { tts_engine: 'local', local_tts_model: model },
          label: t('Local voices'),
          packId,
          title: t('Local voices run on your computer.'),
        }
      }
    />
  );
}

interface EngineStepProps<Engine> extends StepProps<Engine> {
  question: string;
  note?: string;
  /** The engine that needs the user's ElevenLabs key. */
  keyed: { engine: Engine; label: string };
  /** The engine that has to be downloaded first, if it knows the user's language. */
  packed?: { engine: Engine; label: string; packId: SpeechPackId; title: string } | false;
  /** Other options between the two. */
  children?: ReactNode;
}

function EngineStep<Engine>(props: EngineStepProps<Engine>) {
  const { question, note, keyed, packed, hasElevenKey, onElevenKey, onPick, onBack } = props;
  const t = useT();
  const [way, setWay] = useState<'key' | 'pack' | null>(null);
  const toChoice = () => setWay(null);
  if (way === 'key') {
    const onSaved = () => {
      onElevenKey();
      onPick(keyed.engine);
    };
    return <ElevenKeyPanel onBack={toChoice} onSaved={onSaved} />;
  }
  if (way === 'pack' && packed) {
    return (
      <PackDownloadPanel
        packIds={[packed.packId]}
        title={packed.title}
        onBack={toChoice}
        onDone={() => onPick(packed.engine)}
      />
    );
  }
  return (
    <div className={styles.panel}>
      <h2>{question}</h2>
      <Way onClick={() => (hasElevenKey ? onPick(keyed.engine) : setWay('key'))}>{keyed.label}</Way>
      {props.children}
      {packed && <Way onClick={() => setWay('pack')}>{packed.label}</Way>}
      {note && <p className={styles.note}>{note}</p>}
      <TextButton onClick={onSingleClick(() => onPick())}>{t('Decide later')}</TextButton>
      <TextButton onClick={onBack}>{t('Back')}</TextButton>
    </div>
  );
}

const Way = ({ onClick, children }: { onClick: () => void; children: string }) => (
  <Button kind="secondary" size="lg" fullWidth onClick={onSingleClick(onClick)}>
    {children}
  </Button>
);
