import { useT } from '../i18n/lang';
import type { Wording } from './SignInForm';
import type { SignInMode } from './useSignIn';

/** Returns the texts of the sign-in dialog and of the screen without an account. */
export function useFormWording(mode: SignInMode): Wording {
  const t = useT();
  const isNew = mode === 'signup';
  return {
    submit: isNew ? t('Create Account') : t('Sign In'),
    forgot: t('Forgot your password?'),
    addressFirst: t('Enter your email above, then tap "Forgot your password?"'),
    google: isNew ? t('Sign up with Google') : t('Sign in with Google'),
    birth: {
      group: t('Date of birth'),
      month: t('Month of birth'),
      day: t('Day of birth'),
      year: t('Year of birth'),
    },
    terms: t('Terms of Service'),
    mismatch: t('Signed up with Google or ChatGPT? Use that button, or reset your password.'),
  };
}

/** Returns the shorter texts of the first run. */
export function usePanelWording(mode: SignInMode, canStartFresh: boolean): Wording {
  const t = useT();
  return {
    submit: mode === 'signup' ? t('Create account') : t('Sign in'),
    forgot: t('Forgot password?'),
    addressFirst: t('Enter your email above first.'),
    addressWrong: t("That doesn't look like a valid email address."),
    google: t('Continue with Google'),
    birth: {
      group: t('Birthday'),
      month: t('Birth month'),
      day: t('Birth day'),
      year: t('Birth year'),
    },
    terms: t('Terms'),
    mismatch: canStartFresh
      ? t('No account with that email yet? Press "I\'m new here" below.')
      : undefined,
  };
}
