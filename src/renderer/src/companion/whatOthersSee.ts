import { t } from '../i18n/lang';
import { sentences } from '../i18n/sentences';

/** Returns what other users learn about a public companion. */
export const whatOthersSee = (): string =>
  sentences(
    t('Others will see its persona and your name.'),
    t('Companion memory will not be shared.'),
  );
