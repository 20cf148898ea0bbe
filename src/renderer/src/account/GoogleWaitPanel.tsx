import { Button } from '../components/Button';
import { TextButton } from '../components/TextButton';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { RegionPanel } from './RegionPanel';
import styles from './SignInForm.module.css';
import { useGoogleSignIn } from './useGoogleSignIn';

interface GoogleWaitPanelProps {
  /** Called when the wait ends, even without a sign-in. */
  onDone: () => void;
  onLocal?: () => void;
}

/** The panel of the first run that waits for a sign-in with Google. */
export function GoogleWaitPanel({ onDone, onLocal }: GoogleWaitPanelProps) {
  const t = useT();
  const { failure, start, cancel } = useGoogleSignIn(onDone);
  if (failure?.reason === 'region_blocked') {
    return (
      <RegionPanel onLocal={onLocal}>
        <TextButton onClick={onDone}>{t('Back')}</TextButton>
      </RegionPanel>
    );
  }
  return (
    <div className={styles.form}>
      {failure ? (
        <>
          <p className={styles.error} role="alert">
            {userFacingError(failure.message, t("Sign-in didn't finish. Try again."))}
          </p>
          <Button kind="accent" size="lg" fullWidth onClick={start}>
            {t('Try again')}
          </Button>
        </>
      ) : (
        <p role="status">
          {t(
            "We opened a browser tab to finish signing in with Google. Come back when you're done; this picks up on its own.",
          )}
        </p>
      )}
      <TextButton onClick={cancel}>{t('Cancel sign-in')}</TextButton>
    </div>
  );
}
