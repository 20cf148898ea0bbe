import { Checkbox } from '../components/Checkbox';
import { Select } from '../components/Select';
import { fmtNodes } from '../i18n/fmtNodes';
import { uiLocale, useT } from '../i18n/lang';
import styles from './SignInForm.module.css';
import { SiteLink } from './SiteLink';
import type { SignIn } from './useSignIn';

const YEARS = 100;

const numbers = (from: number, to: number) => {
  const step = from < to ? 1 : -1;
  return Array.from({ length: Math.abs(to - from) + 1 }, (_, i) => String(from + i * step));
};

interface SignUpFieldsProps {
  signIn: SignIn;
  /** What the group and its three choices are called. */
  birth: { group: string; month: string; day: string; year: string };
  /** What the terms of service are called. */
  terms: string;
}

/** What only a new account is asked. */
export function SignUpFields({ signIn, birth, terms }: SignUpFieldsProps) {
  const t = useT();
  const { answers, answer } = signIn;
  const thisYear = new Date().getFullYear();
  const monthName = new Intl.DateTimeFormat(uiLocale(), { month: 'short' });
  const options = (first: string, values: string[], label = (value: string) => value) => [
    { value: '', label: first },
    ...values.map((value) => ({ value, label: label(value) })),
  ];
  return (
    <>
      <fieldset className={styles.birth}>
        <legend>
          {birth.group} <small>{t('Only to check that you are 13 or older.')}</small>
        </legend>
        <Select
          kind="field"
          aria-label={birth.month}
          value={answers.month}
          options={options(t('Month'), numbers(1, 12), (month) =>
            monthName.format(new Date(2000, Number(month) - 1, 1)),
          )}
          onChange={(month) => answer({ month })}
        />
        <Select
          kind="field"
          aria-label={birth.day}
          value={answers.day}
          options={options(t('Day'), numbers(1, 31))}
          onChange={(day) => answer({ day })}
        />
        <Select
          kind="field"
          aria-label={birth.year}
          value={answers.year}
          options={options(t('Year'), numbers(thisYear, thisYear - YEARS + 1))}
          onChange={(year) => answer({ year })}
        />
      </fieldset>
      <Checkbox checked={answers.agreed} onChange={(agreed) => answer({ agreed })}>
        <span>
          {fmtNodes(t('I agree to the {terms} and {privacy}'), {
            terms: <SiteLink to="terms">{terms}</SiteLink>,
            privacy: <SiteLink to="privacy">{t('Privacy Policy')}</SiteLink>,
          })}
        </span>
      </Checkbox>
    </>
  );
}
