import { useEffect, useEffectEvent } from 'react';
import { Button } from '../components/Button';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useUiStore } from '../stores/uiStore';
import { isDialogOpen } from '../tour/calm';
import { ChatgptCode } from './ChatgptCode';
import { CodeEntry, CodeSentTo } from './CodeEntry';
import { OAuthInterstitialModal } from './OAuthInterstitialModal';
import { isSkinSetupDue } from './openProfile';
import { Sheet } from './Sheet';
import { SignInForm } from './SignInForm';
import styles from './SignInForm.module.css';
import { ModeLink } from './SignInModal';
import { useSignIn } from './useSignIn';
import { useFormWording } from './wording';

/** Continues without an account. Without a stored key, the user has to choose a model first. */
async function chooseLocal(): Promise<void> {
  const hasKey = await kez.hasApiKey().catch(() => false);
  const config = await kez.getConfig().catch(() => null);
  const home = config && isSkinSetupDue(config) ? 'skin-setup' : 'home';
  useUiStore.getState().navigate({ kind: hasKey ? home : 'onboarding' });
}

/** The screen to sign in, sign up, or continue without an account. */
export default function AuthChoiceScreen() {
  const t = useT();
  const signIn = useSignIn({});
  const wording = useFormWording(signIn.mode);
  const { chatgpt, codeAddress, googleOpen } = signIn;

  const onEscape = useEffectEvent((event: KeyboardEvent) => {
    const isWaiting = signIn.isBusy || codeAddress || googleOpen || chatgpt.phase !== 'idle';
    if (event.key !== 'Escape' || event.isComposing || isWaiting || isDialogOpen()) return;
    // Escape first closes an open list.
    if (!(event.target as Element).closest?.('select')) void chooseLocal();
  });
  useEffect(() => {
    window.addEventListener('keydown', onEscape);
    return () => window.removeEventListener('keydown', onEscape);
  }, []);

  if (chatgpt.phase === 'code' || chatgpt.phase === 'verifying') {
    return (
      <Sheet title={t('Enter your code')}>
        <ChatgptCode chatgpt={chatgpt} />
      </Sheet>
    );
  }
  const locally = <TextButton onClick={chooseLocal}>{t('Continue locally →')}</TextButton>;
  if (codeAddress) {
    return (
      <Sheet title={t('Enter your code')} below={locally}>
        <CodeSentTo email={codeAddress} />
        <CodeEntry step={signIn.emailCode}>
          <Button kind="quiet" onClick={signIn.leaveCode}>
            {t('Back')}
          </Button>
        </CodeEntry>
      </Sheet>
    );
  }
  return (
    <Sheet below={locally}>
      <SignInForm signIn={signIn} wording={wording} />
      <div className={styles.switch}>
        <ModeLink signIn={signIn} />
      </div>
      {googleOpen && (
        <OAuthInterstitialModal onCancel={signIn.closeGoogle} onResult={signIn.closeGoogle} />
      )}
    </Sheet>
  );
}
