import { useEffect } from 'react';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { ChatgptCode } from './ChatgptCode';
import { CodeEntry, CodeSentTo } from './CodeEntry';
import { OAuthInterstitialModal } from './OAuthInterstitialModal';
import { SignInForm } from './SignInForm';
import styles from './SignInModal.module.css';
import { useHasArrived } from './useHasArrived';
import { useRegion } from './useRegion';
import { type SignIn, useSignIn } from './useSignIn';
import { useFormWording } from './wording';

interface SignInModalProps {
  /** What needs the account, such as "share this companion". */
  framingLabel?: string;
  /** A sentence on what signing in does without asking again. */
  consequence?: string;
  onClose: () => void;
}

/** A dialog to sign in, for features that need an account. */
export default function SignInModal({ framingLabel, consequence, onClose }: SignInModalProps) {
  const t = useT();
  const region = useRegion();
  const signIn = useSignIn({ onSignedIn: onClose, onRegionBlocked: region.block });
  const { chatgpt, codeAddress, mode } = signIn;
  const wording = useFormWording(mode);

  // A code for a new password also signs in. The dialog for the password then opens by itself.
  const hasArrived = useHasArrived();
  useEffect(() => {
    if (hasArrived) onClose();
  }, [hasArrived, onClose]);

  const title = mode === 'signup' ? t('Create your Kez account') : t('Sign in to Kez');
  const frame = {
    width: 460,
    panelClassName: styles.frame,
    onClose: signIn.isBusy ? undefined : onClose,
  };

  if (region.blocked) {
    return (
      <ModalShell {...frame} title={title}>
        <p className={styles.text}>
          {t('Our servers do not currently support your region. Please continue with local mode.')}
        </p>
        <ModalFooter>
          <Button kind="quiet" busy={region.checking} onClick={region.check}>
            {t('Check again')}
          </Button>
          <Button kind="accent" onClick={onClose}>
            {t('Got it')}
          </Button>
        </ModalFooter>
      </ModalShell>
    );
  }
  if (chatgpt.phase === 'code' || chatgpt.phase === 'verifying') {
    return (
      <ModalShell {...frame} title={t('Enter your code')}>
        <ChatgptCode chatgpt={chatgpt} />
      </ModalShell>
    );
  }
  if (codeAddress) {
    return (
      <ModalShell {...frame} title={t('Enter your code')}>
        <CodeSentTo email={codeAddress} />
        <CodeEntry step={signIn.emailCode}>
          <Button kind="quiet" onClick={onClose}>
            {t('Back to Kez')}
          </Button>
        </CodeEntry>
      </ModalShell>
    );
  }
  return (
    <>
      <ModalShell {...frame} title={title}>
        <div className={styles.lead}>
          {framingLabel && <p>{t('Sign in to {action}', { action: framingLabel })}</p>}
          {consequence && <p>{consequence}</p>}
          <ModeLink signIn={signIn} />
        </div>
        <SignInForm signIn={signIn} wording={wording} />
        <ModalFooter>
          <Button kind="quiet" disabled={signIn.submitting} onClick={onClose}>
            {t('Back to Kez')}
          </Button>
        </ModalFooter>
      </ModalShell>
      {signIn.googleOpen && (
        <OAuthInterstitialModal
          onCancel={signIn.closeGoogle}
          onResult={() => {
            signIn.closeGoogle();
            onClose();
          }}
        />
      )}
    </>
  );
}

/** Switches between signing in and signing up. */
export function ModeLink({ signIn: { mode, switchMode } }: { signIn: SignIn }) {
  const t = useT();
  return (
    <TextButton onClick={switchMode}>
      {mode === 'signin' ? t('New here? Create an account') : t('Already have an account? Sign in')}
    </TextButton>
  );
}
