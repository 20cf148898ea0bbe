import { useEffect, useState } from 'react';
import { AuthPanel } from '../account/AuthPanel';
import { Button } from '../components/Button';
import { KezPixelMark } from '../components/KezPixelMark';
import { PercentBar } from '../components/PercentBar';
import { ScreenBoundary } from '../errors/ScreenBoundary';
import { GuideScene, type Line } from '../guide/GuideScene';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useUser } from '../stores/authStore';
import { useUiStore } from '../stores/uiStore';
import { markAttributionAsked, shouldAskAttribution } from './attribution';
import { LineAnswers } from './LineAnswers';
import { LocalSetupPanel } from './LocalSetupPanel';
import { moveIn } from './moveIn';
import styles from './Panel.module.css';
import {
  type LineKey,
  READY_TO_MEET,
  READY_WITHOUT_MODEL,
  SCRIPT,
  SKIPPED_THIRD_SIGNED_IN,
} from './script';
import { type Onboarding, useOnboard } from './useOnboard';

interface OnboardScreenProps {
  /** Asks a returning user to sign in, without the guide's introduction. */
  signin?: boolean;
}

/** The first run, or the sign-in of a returning user. Changing between them starts over. */
export default function OnboardScreen({ signin = false }: OnboardScreenProps) {
  return (
    <ScreenBoundary around={() => <OpenPlainScreen />}>
      <Flow key={String(signin)} signin={signin} />
    </ScreenBoundary>
  );
}

/** Opens the plain first run if the guide's scene has failed. */
function OpenPlainScreen() {
  useEffect(() => useUiStore.getState().navigate({ kind: 'onboarding' }), []);
  return null;
}

function Flow({ signin }: { signin: boolean }) {
  const t = useT();
  const flow = useOnboard({
    signin,
    onStartFresh: () => useUiStore.getState().navigate({ kind: 'onboard' }),
    onSkipIntroduction: () => useUiStore.getState().navigate({ kind: 'onboarding' }),
    onComplete: (welcome) => void moveIn(welcome),
  });
  useEffect(() => {
    // The window's buttons would be over the sky.
    kez.windowSetButtonsVisible(false).catch(() => {});
    return () => void kez.windowSetButtonsVisible(true).catch(() => {});
  }, []);
  const { phase } = flow;
  const id = phase.kind === 'line' ? phase.id : null;
  useEffect(() => {
    if (id === 'heardQ') markAttributionAsked();
  }, [id]);

  return (
    <GuideScene
      guide={flow.guide}
      line={useLine(flow)}
      answers={id && <LineAnswers line={id} flow={flow} />}
      isFading={phase.kind === 'fade'}
      closeLabel={t('Quit Kez')}
      onClose={() => void kez.appQuit()}
    >
      <Panel flow={flow} />
    </GuideScene>
  );
}

/** The next line after one that needs no answer. */
const NEXT: Partial<Record<LineKey, LineKey>> = {
  hey: 'runPlace',
  runPlace: 'newQ',
  noAccount: 'newQ',
  notSetUp: 'nameQ',
  noProfile: 'nameQ',
  job: 'fiveQs',
  fiveQs: 'qDyn',
  allDone: 'dots',
  dots: 'ahh',
};

const SHOUT_MS = 1200;

function useLine({
  phase,
  name,
  hasCompanion,
  hasDoubtfulModel,
  ...flow
}: Onboarding): Line | null {
  const t = useT();
  const isSignedIn = useUser() !== null;
  if (phase.kind !== 'line') return null;
  const { id } = phase;
  const {
    text,
    asks,
    hintAfterMs,
  }: { text: typeof READY_TO_MEET; asks?: true; hintAfterMs?: number } = SCRIPT[id];

  const next = () => {
    if (id === 'welcomeBack') return flow.walkOff('returning');
    if (id === 'skippedThird') return flow.walkOff('new');
    if (id === 'ready') return flow.finish();
    if (id === 'iSee') return flow.say(shouldAskAttribution() ? 'heardQ' : 'job');
    if (id === 'nameQ' && name.trim()) return flow.say('iSee');
    if (id === 'noAccount' || id === 'notSetUp' || id === 'noProfile') flow.mark('complete');
    const to = NEXT[id];
    if (to) flow.say(to);
  };
  const variant = () => {
    if (id === 'skippedThird' && isSignedIn) return SKIPPED_THIRD_SIGNED_IN;
    if (id !== 'ready') return text;
    if (hasCompanion) return READY_TO_MEET;
    return hasDoubtfulModel ? READY_WITHOUT_MODEL : text;
  };
  return {
    text: t(variant(), { name: name.trim() }),
    onNext: next,
    staysOnClick: asks,
    hintAfterMs,
    autoAdvance:
      id === 'ahh' ? { afterMs: SHOUT_MS, to: () => flow.say('skippedThird') } : undefined,
    shocked: id === 'ahh' || id === 'skippedThird',
    loud: id === 'ahh',
  };
}

/** The panel shown while the guide is away. */
function Panel({ flow }: { flow: Onboarding }) {
  const t = useT();
  const { phase } = flow;
  switch (phase.kind) {
    case 'auth':
      return <AuthSheet mode={phase.mode} flow={flow} />;
    case 'local-setup':
      return (
        <div className={styles.sheet}>
          <LocalSetupPanel
            onStep={flow.setLocalStep}
            onDecideLater={() => flow.mark('skip')}
            onBack={flow.leaveLocalSetup}
            onDone={(model) => void flow.setUp(model)}
          />
        </div>
      );
    case 'setup':
      if (flow.setupError) {
        return (
          <div className={styles.sheet}>
            <div className={styles.panel}>
              <p role="alert">{flow.setupError}</p>
              <Button kind="accent" size="lg" fullWidth onClick={flow.retrySetup}>
                {t('Try again')}
              </Button>
            </div>
          </div>
        );
      }
      return <Waiting words={t('Setting up...')} />;
    case 'welcome-existing':
      return (
        <div className={styles.sheet} role="status">
          {t('Welcome back! You already have an account with this login. Signing you in...')}
        </div>
      );
    default:
      return null;
  }
}

/** The sign-in panel, shown until the account's profile is open. */
function AuthSheet({ mode, flow }: { mode: 'new' | 'returning'; flow: Onboarding }) {
  const t = useT();
  const user = useUser();
  const [wasSignedIn] = useState(user !== null);
  const { needsTos } = flow;
  // A user who was already signed in only waits for the profile.
  if (wasSignedIn && user && !needsTos) return <Waiting words={t('Signing in…')} />;
  return (
    <div className={styles.sheet}>
      <AuthPanel
        mode={mode}
        needsTos={needsTos}
        onAgreeTos={() => void flow.agreeToTerms()}
        onIntent={flow.setIntent}
        onSubStep={flow.setAuthStep}
        onStartFresh={flow.startFresh}
        onLocal={() => void flow.goLocal(mode)}
      />
    </div>
  );
}

/** Shown while there is nothing to do but wait. Most users never see it. */
const Waiting = ({ words }: { words: string }) => (
  <div className={styles.waiting} role="status">
    <KezPixelMark height={44} />
    <PercentBar value={null} label={words} />
    <p>{words}</p>
  </div>
);
