import { type ReactNode, useState } from 'react';
import type { UserConfig } from '#shared/config';
import type { UiLanguage } from '#shared/i18n/languages';
import type { SpeechPackId } from '#shared/voice/packs';
import { Button } from '../components/Button';
import { TextButton } from '../components/TextButton';
import { uiLanguage, useT } from '../i18n/lang';
import { ElevenKeyPanel } from './ElevenKeyPanel';
import { PackDownloadPanel } from './PackDownloadPanel';
import styles from './Panel.module.css';

type SttEngine = UserConfig['stt_engine'];
type TtsEngine = 'elevenlabs' | 'local';

interface StepProps<Engine> {
  hasElevenKey: boolean;
  onElevenKey: () => void;
  /** Undefined for whoever decides later. */
  onPick: (engine?: Engine) => void;
  onBack: () => void;
}

/** The voices that understand the interface's language. */
const ttsPackIdsFor = (language: UiLanguage): SpeechPackId[] => [
  language === 'zh' ? 'tts-zh' : 'tts-en',
];

/** Who understands the user on calls. */
export function SttStep({ hasElevenKey, onElevenKey, onPick, onBack }: StepProps<SttEngine>) {
  const t = useT();
  const [way, setWay] = useState<'key' | 'pack' | null>(null);
  const toChoice = () => setWay(null);
  if (way === 'key') {
    return (
      <ElevenKeyPanel
        onBack={toChoice}
        onSaved={() => {
          onElevenKey();
          onPick('scribe');
        }}
      />
    );
  }
  if (way === 'pack') {
    return (
      <PackDownloadPanel
        packIds={['stt-sensevoice']}
        title={t('SenseVoice runs on your computer.')}
        onBack={toChoice}
        onDone={() => onPick('sensevoice')}
      />
    );
  }
  return (
    <Choice
      question={t('Voice calls: how should companions hear you?')}
      note={t('These options run on your computer. Whisper downloads itself on first use.')}
      onLater={() => onPick()}
      onBack={onBack}
    >
      <Way onClick={() => (hasElevenKey ? onPick('scribe') : setWay('key'))}>
        {t('ElevenLabs Scribe (your ElevenLabs key)')}
      </Way>
      <Way onClick={() => onPick('whisper')}>Whisper</Way>
      <Way onClick={() => setWay('pack')}>{t('SenseVoice (best for Chinese)')}</Way>
    </Choice>
  );
}

/** What speaks for the companions. */
export function TtsStep({ hasElevenKey, onElevenKey, onPick, onBack }: StepProps<TtsEngine>) {
  const t = useT();
  const [way, setWay] = useState<'key' | 'pack' | null>(null);
  const toChoice = () => setWay(null);
  if (way === 'key') {
    return (
      <ElevenKeyPanel
        onBack={toChoice}
        onSaved={() => {
          onElevenKey();
          onPick('elevenlabs');
        }}
      />
    );
  }
  if (way === 'pack') {
    return (
      <PackDownloadPanel
        packIds={ttsPackIdsFor(uiLanguage())}
        title={t('Local voices run on your computer.')}
        onBack={toChoice}
        onDone={() => onPick('local')}
      />
    );
  }
  return (
    <Choice
      question={t('And how should companions speak?')}
      onLater={() => onPick()}
      onBack={onBack}
    >
      <Way onClick={() => (hasElevenKey ? onPick('elevenlabs') : setWay('key'))}>
        {t('ElevenLabs voices (your ElevenLabs key)')}
      </Way>
      <Way onClick={() => setWay('pack')}>{t('Local voices')}</Way>
    </Choice>
  );
}

interface ChoiceProps {
  question: string;
  note?: string;
  onLater: () => void;
  onBack: () => void;
  children: ReactNode;
}

function Choice({ question, note, onLater, onBack, children }: ChoiceProps) {
  const t = useT();
  return (
    <div className={styles.panel}>
      <h2>{question}</h2>
      {children}
      {note && <p className={styles.note}>{note}</p>}
      <TextButton onClick={onLater}>{t('Decide later')}</TextButton>
      <TextButton onClick={onBack}>{t('Back')}</TextButton>
    </div>
  );
}

const Way = (way: { onClick: () => void; children: string }) => (
  <Button kind="secondary" size="lg" fullWidth {...way} />
);
