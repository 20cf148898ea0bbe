import { useEffect } from 'react';
import { useVoiceModule } from '../../call/screens/useVoiceModule';
import { Checkbox } from '../../components/Checkbox';
import { KezPixelMark } from '../../components/KezPixelMark';
import { type Translate, useT } from '../../i18n/lang';
import { changeConfig } from '../../stores/changeConfig';
import { useUiStore } from '../../stores/uiStore';
import styles from './SkinSetupScreen.module.css';
import { WizardPage } from './wizard/pages';
import { closeWizard, openWizard, useWizard } from './wizard/wizardStore';

/** Offers new users to prepare Minecraft, and then returns home. */
export default function SkinSetupScreen() {
  useEffect(() => {
    openWizard();
    const unsubscribe = useWizard.subscribe(({ step }) => {
      if (step === null) void leave();
    });
    return () => {
      unsubscribe();
      closeWizard();
    };
  }, []);
  return (
    <div className={styles.screen}>
      <h1>
        <KezPixelMark height={44} />
      </h1>
      <div className={styles.panel}>
        <WizardPage />
      </div>
      <VoiceCalls />
    </div>
  );
}

async function leave(): Promise<void> {
  // If saving fails, the next start offers it again.
  await changeConfig({ skin_setup_pending: false }).catch(() => {});
  const { view, navigate } = useUiStore.getState();
  if (view.kind === 'skin-setup') navigate({ kind: 'home' });
}

function VoiceCalls() {
  const t = useT();
  const { state, percent, install } = useVoiceModule();
  const isThere = state === 'ready' || state === 'installing';
  return (
    <div className={styles.voice}>
      <Checkbox checked={isThere} disabled={isThere || state === 'checking'} onChange={install}>
        <span>
          <b>{t('Set up voice calls too')}</b>
          <small>{hintOn(state, percent, t)}</small>
        </span>
      </Checkbox>
    </div>
  );
}

function hintOn(state: string, pct: number, t: Translate): string {
  switch (state) {
    case 'ready':
      return t('Voice module installed. You can call your companion anytime.');
    case 'installing':
      return t('Downloading the voice module… {pct}%', { pct });
    case 'failed':
      return t('Download failed. You can retry from your first call.');
    default:
      return t('Downloads the voice-recognition module (~40 MB) in the background.');
  }
}
