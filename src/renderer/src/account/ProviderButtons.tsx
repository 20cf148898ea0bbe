import { ContinueWithChatGPTButton } from '../chatgpt/ContinueWithChatGPTButton';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { GoogleSignInButton } from './GoogleSignInButton';
import styles from './SignInForm.module.css';
import type { SignIn } from './useSignIn';

/** Buttons to sign in with Google or ChatGPT. */
export function ProviderButtons({ signIn, google }: { signIn: SignIn; google: string }) {
  const t = useT();
  const { chatgpt, submitting } = signIn;
  const disabled = submitting || chatgpt.phase !== 'idle';
  return (
    <>
      <div className={styles.buttons}>
        <GoogleSignInButton
          fullWidth
          label={google}
          disabled={disabled}
          onClick={() => signIn.startWith('google')}
        />
        <ContinueWithChatGPTButton
          fullWidth
          disabled={disabled}
          busy={chatgpt.phase === 'browser'}
          onClick={() => signIn.startWith('chatgpt')}
        />
      </div>
      {chatgpt.phase === 'browser' && (
        <p className={styles.hint} role="status">
          {t('Finish signing in to ChatGPT in the browser tab that opened.')}{' '}
          <TextButton onClick={chatgpt.cancel}>{t('Cancel')}</TextButton>
        </p>
      )}
      {chatgpt.phase === 'idle' && chatgpt.error && (
        <p className={styles.error} role="alert">
          {chatgpt.error}
        </p>
      )}
    </>
  );
}
