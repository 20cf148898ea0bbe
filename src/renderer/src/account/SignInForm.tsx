import { type ComponentProps, useState } from 'react';
import { Button } from '../components/Button';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { Field } from './Field';
import { ProviderButtons } from './ProviderButtons';
import styles from './SignInForm.module.css';
import { SignUpFields } from './SignUpFields';
import type { SignIn } from './useSignIn';

/** The texts of the form on a screen. */
export interface Wording {
  submit: string;
  forgot: string;
  /** Asks for an address before a password can be reset. */
  addressFirst: string;
  /** Asks to correct an invalid address. */
  addressWrong?: string;
  google: string;
  birth: ComponentProps<typeof SignUpFields>['birth'];
  terms: string;
  /** Suggests why the address and the password don't match. */
  mismatch?: string;
}

interface SignInFormProps {
  signIn: SignIn;
  wording: Wording;
  /** Shows labels inside the fields. */
  bare?: boolean;
}

/** The form to sign in or sign up. */
export function SignInForm({ signIn, wording, bare = false }: SignInFormProps) {
  const t = useT();
  const { mode, answers, answer, failure, submitting } = signIn;
  const isNew = mode === 'signup';
  const isWrong = (...codes: string[]) => codes.includes(failure?.code ?? '');
  const [knowsEmail] = useState(answers.email !== '');
  const newPassword = isNew ? t('At least 8 characters') : undefined;
  return (
    <form
      className={styles.form}
      aria-label={wording.submit}
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        void signIn.submit();
      }}
    >
      <Field
        label={t('Email')}
        bare={bare}
        type="email"
        autoComplete="email"
        autoFocus={!knowsEmail}
        placeholder={bare ? undefined : 'sam@example.com'}
        aria-invalid={isWrong('invalid_email')}
        value={answers.email}
        onChange={(email) => answer({ email })}
      />
      <Field
        label={t('Password')}
        bare={bare}
        type="password"
        autoComplete={isNew ? 'new-password' : 'current-password'}
        autoFocus={knowsEmail}
        placeholder={newPassword}
        aria-invalid={isWrong('weak_password', 'invalid_credentials')}
        value={answers.password}
        onChange={(password) => answer({ password })}
      />
      {isNew && <SignUpFields signIn={signIn} birth={wording.birth} terms={wording.terms} />}
      {failure && (
        <p className={styles.error} role="alert">
          {failure.text}
        </p>
      )}
      {failure?.code === 'invalid_credentials' && wording.mismatch && (
        <p className={styles.hint}>{wording.mismatch}</p>
      )}
      <Button
        type="submit"
        kind="accent"
        size="lg"
        fullWidth
        busy={submitting}
        aria-disabled={!signIn.canSubmit}
        title={submitting || signIn.canSubmit ? undefined : t('Fill in everything above first.')}
      >
        {submitting ? (isNew ? t('Creating account…') : t('Signing in…')) : wording.submit}
      </Button>
      {!isNew && (
        <TextButton
          className={styles.aside}
          disabled={submitting}
          onClick={() => signIn.forgotPassword(wording.addressFirst, wording.addressWrong)}
        >
          {wording.forgot}
        </TextButton>
      )}
      <div className={styles.or}>{t('or')}</div>
      <ProviderButtons signIn={signIn} google={wording.google} />
    </form>
  );
}
