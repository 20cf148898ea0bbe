import { type ComponentProps, useState } from 'react';
import { Button } from '../components/Button';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { Field } from './Field';
import { OtherWays } from './OtherWays';
import styles from './SignInForm.module.css';
import { SignUpFields } from './SignUpFields';
import type { SignIn } from './useSignIn';

/** How a screen says what the form asks for. */
export interface Wording {
  submit: string;
  forgot: string;
  /** What to do first, when a forgotten password has no address to go with. */
  addressFirst: string;
  /** The same for an address that can't be right. */
  addressWrong?: string;
  google: string;
  birth: ComponentProps<typeof SignUpFields>['birth'];
  terms: string;
  /** What may be behind an address and a password that don't match. */
  mismatch?: string;
}

interface SignInFormProps {
  signIn: SignIn;
  wording: Wording;
  /** The fields say themselves what they are for. */
  bare?: boolean;
}

/** Everything that signing in or up asks for. */
export function SignInForm({ signIn, wording, bare = false }: SignInFormProps) {
  const t = useT();
  const { mode, answers, answer, failure, submitting } = signIn;
  const isNew = mode === 'signup';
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
        aria-invalid={failure !== null && failure.code !== 'under_13'}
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
        disabled={!submitting && !signIn.canSubmit}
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
      <OtherWays signIn={signIn} google={wording.google} />
    </form>
  );
}
