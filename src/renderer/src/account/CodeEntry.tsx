import type { ReactNode } from 'react';
import { Button } from '../components/Button';
import { CodeInput } from '../components/CodeInput';
import { fmtNodes } from '../i18n/fmtNodes';
import { useT } from '../i18n/lang';
import styles from './CodeEntry.module.css';

/** The state of entering a mailed code, from `useEmailCode` or `useChatgptLogin`. */
export interface CodeStep {
  code: string;
  setCode: (code: string) => void;
  error: string | null;
  note: string | null;
  submitting: boolean;
  resending: boolean;
  submit: (candidate?: string) => Promise<void>;
  resend: () => Promise<void>;
}

interface CodeEntryProps {
  step: CodeStep;
  /** The back button. */
  children: ReactNode;
}

/** The boxes for a mailed code, with buttons to submit it and to request another. */
export function CodeEntry({ step, children }: CodeEntryProps) {
  const t = useT();
  const { code, error, note, submitting, resending } = step;
  return (
    <>
      <CodeInput
        aria-label={t('Verification code')}
        autoFocus
        value={code}
        onChange={step.setCode}
        onComplete={step.submit}
        disabled={submitting}
        invalid={error !== null}
      />
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
      {note && (
        <p className={styles.note} role="status">
          {note}
        </p>
      )}
      <div className={styles.actions}>
        <Button
          kind="accent"
          size="lg"
          fullWidth
          busy={submitting}
          disabled={!code}
          onClick={() => step.submit()}
        >
          {submitting ? t('Checking…') : t('Verify')}
        </Button>
        <Button kind="quiet" busy={resending} onClick={step.resend}>
          {resending ? t('Sending…') : t('Send a new code')}
        </Button>
        {children}
      </div>
    </>
  );
}

/** Names the address to which the code was sent. */
export function CodeSentTo({ email }: { email: string }) {
  const t = useT();
  return (
    <p className={styles.sent} role="status">
      {fmtNodes(t('We sent a 6-digit code to {email}. Check spam if it is not there.'), {
        email: <strong>{email}</strong>,
      })}
    </p>
  );
}
