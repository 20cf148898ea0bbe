import { useId, useState } from 'react';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { Field } from './Field';
import styles from './SignInForm.module.css';
import { MIN_PASSWORD_LEN } from './useSignIn';

const min = MIN_PASSWORD_LEN;

/** Sets a new password after a mailed code has confirmed the address. */
export default function SetNewPasswordModal({ onClose }: { onClose: () => void }) {
  const t = useT();
  const formId = useId();
  const [password, setPassword] = useState('');
  const [again, setAgain] = useState('');
  const [submitting, setSubmitting] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [done, setDone] = useState(false);

  async function save(): Promise<void> {
    if (submitting || !password || !again) return;
    if (password.length < min) {
      return setError(t('Password must be at least {min} characters.', { min }));
    }
    if (password !== again) return setError(t("Those passwords don't match."));
    setError(null);
    setSubmitting(true);
    try {
      const answer = await kez.updatePassword({ password });
      if (answer.ok) setDone(true);
      else setError(userFacingError(answer.message));
    } catch (failure) {
      setError(userFacingError(failure, t('Something went wrong.')));
    }
    setSubmitting(false);
  }

  if (done) {
    return (
      <ModalShell tier="recovery" title={t('Password updated')} escClose={false}>
        <p>{t("You can sign in with your new password next time. You're all set for now.")}</p>
        <ModalFooter>
          <Button kind="accent" onClick={onClose}>
            {t('Back to Kez')}
          </Button>
        </ModalFooter>
      </ModalShell>
    );
  }
  return (
    <ModalShell tier="recovery" title={t('Choose a new password')} escClose={false}>
      <form
        id={formId}
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          void save();
        }}
      >
        <p className={styles.lead}>
          {t('Enter a new password for your Kez account. At least {min} characters.', { min })}
        </p>
        <Field
          label={t('New password')}
          type="password"
          autoComplete="new-password"
          autoFocus
          placeholder={t('At least {min} characters', { min })}
          aria-invalid={error !== null}
          value={password}
          onChange={setPassword}
        />
        <Field
          label={t('Confirm password')}
          type="password"
          autoComplete="new-password"
          placeholder={t('Re-enter your new password')}
          aria-invalid={error !== null}
          value={again}
          onChange={setAgain}
        />
        {error && (
          <p className={styles.error} role="alert">
            {error}
          </p>
        )}
      </form>
      <ModalFooter>
        <Button
          type="submit"
          form={formId}
          kind="accent"
          busy={submitting}
          disabled={!password || !again}
        >
          {submitting ? t('Saving…') : t('Save new password')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
