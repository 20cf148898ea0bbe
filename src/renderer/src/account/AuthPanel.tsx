import { useEffect, useEffectEvent, useState } from 'react';
import { Button } from '../components/Button';
import { KezPixelMark } from '../components/KezPixelMark';
import { TextButton } from '../components/TextButton';
import { fmtNodes } from '../i18n/fmtNodes';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useLapsedUser } from '../stores/authStore';
import { AnalyticsNotice } from './AnalyticsNotice';
import { ChatgptCode } from './ChatgptCode';
import { CodeEntry } from './CodeEntry';
import { GoogleWaitPanel } from './GoogleWaitPanel';
import { RegionPanel } from './RegionPanel';
import { readProfile } from './readProfile';
import { SignInForm } from './SignInForm';
import styles from './SignInForm.module.css';
import { SiteLink } from './SiteLink';
import { useRegion } from './useRegion';
import { type SignInMode, useSignIn } from './useSignIn';
import { usePanelWording } from './wording';

export type AuthSubStep = 'form' | 'code' | 'oauth_wait' | 'region_blocked';

interface AuthPanelProps {
  /** "returning" starts with signing in, "new" with signing up. */
  mode: 'new' | 'returning';
  /** The account still has to accept the current terms. */
  needsTos: boolean;
  onAgreeTos: () => void;
  /** Called when the user starts to sign in, with the way. */
  onIntent?: (how: SignInMode | 'oauth') => void;
  onSubStep?: (step: AuthSubStep) => void;
  /** Starts over, for a user who has no account after all. */
  onStartFresh?: () => void;
  /** Continues without an account. */
  onLocal: () => void;
}

/** The sign-in panel of the first run. The parent component continues after it. */
export function AuthPanel(props: AuthPanelProps) {
  const { mode, needsTos, onLocal } = props;
  const onStartFresh = mode === 'returning' ? props.onStartFresh : undefined;
  const t = useT();
  const region = useRegion();
  const lapsed = useLapsedUser();
  const signIn = useSignIn({
    startsWith: mode === 'new' ? 'signup' : 'signin',
    email: mode === 'new' ? undefined : lapsed?.email,
    onRegionBlocked: region.block,
    onIntent: props.onIntent,
  });
  const wording = usePanelWording(signIn.mode, onStartFresh !== undefined);
  const { chatgpt, codeAddress, googleOpen } = signIn;
  const asksChatgptCode = chatgpt.phase === 'code' || chatgpt.phase === 'verifying';

  const isChatgptRefused = chatgpt.failure === 'region_blocked';
  const blockRegion = useEffectEvent(() => {
    region.block();
    chatgpt.cancel();
  });
  useEffect(() => {
    if (isChatgptRefused) blockRegion();
  }, [isChatgptRefused]);

  const step = subStep();
  const reportSubStep = useEffectEvent((step: AuthSubStep) => props.onSubStep?.(step));
  useEffect(() => reportSubStep(step), [step]);

  if (needsTos) return <TermsPanel onAgree={props.onAgreeTos} />;
  if (region.blocked) {
    return (
      <RegionPanel onLocal={onLocal}>
        <p className={styles.hint}>{t('Local mode can also use your ChatGPT plan.')}</p>
        <TextButton disabled={region.checking} onClick={region.check}>
          {t('Check again')}
        </TextButton>
      </RegionPanel>
    );
  }
  if (codeAddress) {
    return (
      <>
        <p className={styles.lead} role="status">
          {t('Enter the 6-digit code we emailed you. Check spam if it is not there.')}
          <br />
          <strong>{codeAddress}</strong>
        </p>
        <CodeEntry step={signIn.emailCode}>
          <Button kind="quiet" onClick={signIn.leaveCode}>
            {t('Back')}
          </Button>
        </CodeEntry>
      </>
    );
  }
  if (googleOpen) return <GoogleWaitPanel onDone={signIn.closeGoogle} onLocal={onLocal} />;
  if (asksChatgptCode) return <ChatgptCode chatgpt={chatgpt} />;
  if (chatgpt.phase === 'browser') {
    return (
      <div className={styles.form}>
        <p role="status">
          {t(
            "We opened a browser tab to finish signing in with ChatGPT. Come back when you're done; this picks up on its own.",
          )}
        </p>
        <TextButton onClick={chatgpt.cancel}>{t('Cancel sign-in')}</TextButton>
      </div>
    );
  }
  return (
    <>
      <div className={styles.name}>
        <KezPixelMark height={30} />
      </div>
      {lapsed && mode === 'returning' && (
        <p className={styles.lead} role="status">
          {t("You've been signed out. Sign in again to pick up where you left off.")}
        </p>
      )}
      <SignInForm bare signIn={signIn} wording={wording} />
      <div className={styles.switch}>
        {mode === 'new' && (
          <TextButton disabled={signIn.submitting} onClick={signIn.switchMode}>
            {signIn.mode === 'signup'
              ? t('I already have an account')
              : t('New here? Create an account')}
          </TextButton>
        )}
        {onStartFresh && (
          <TextButton disabled={signIn.submitting} onClick={onStartFresh}>
            {t("I'm new here")}
          </TextButton>
        )}
        <TextButton disabled={signIn.submitting} onClick={onLocal}>
          {t('Use my own API key')}
        </TextButton>
        {lapsed && mode === 'returning' && (
          <LeaveAccount disabled={signIn.submitting} onLeft={onLocal} />
        )}
      </div>
    </>
  );

  function subStep(): AuthSubStep {
    if (region.blocked) return 'region_blocked';
    if (codeAddress || asksChatgptCode) return 'code';
    return googleOpen || chatgpt.phase === 'browser' ? 'oauth_wait' : 'form';
  }
}

/**
 * Moves companions out of an account that no longer opens, for example because it was deleted
 * elsewhere.
 */
function LeaveAccount({ disabled, onLeft }: { disabled: boolean; onLeft: () => void }) {
  const t = useT();
  const [state, setState] = useState<'ready' | 'leaving' | 'failed'>('ready');
  async function leave(): Promise<void> {
    setState('leaving');
    try {
      await kez.profileLeaveAccount();
      await readProfile();
      onLeft();
    } catch {
      setState('failed');
    }
  }
  return (
    <>
      <TextButton
        disabled={disabled || state === 'leaving'}
        data-tip={t(
          'Its companions and chats on this computer come along. You can bring them to another account later.',
        )}
        onClick={() => void leave()}
      >
        {t('Go on without this account')}
      </TextButton>
      {state === 'failed' && <p role="alert">{t('Something went wrong. Please try again.')}</p>}
    </>
  );
}

function TermsPanel({ onAgree }: { onAgree: () => void }) {
  const t = useT();
  return (
    <div className={styles.form}>
      <p>
        {fmtNodes(t('One more thing: the {terms} and {privacy}.'), {
          terms: <SiteLink to="terms">{t('Terms of Service')}</SiteLink>,
          privacy: <SiteLink to="privacy">{t('Privacy Policy')}</SiteLink>,
        })}
      </p>
      <AnalyticsNotice />
      <Button kind="accent" size="lg" fullWidth onClick={onAgree}>
        {t('I agree')}
      </Button>
      <TextButton className={styles.aside} onClick={() => void kez.signOut()}>
        {t('Sign out')}
      </TextButton>
    </div>
  );
}
