import { TextField } from '../../components/TextField';
import { useT } from '../../i18n/lang';
import styles from './AddCharacterScreen.module.css';
import { Question } from './Question';
import type { Creation } from './useCreation';

export function NameStep({ creation }: { creation: Creation }) {
  const t = useT();
  const { answers, answer, openNextStep } = creation;
  const named = answers.name.trim() !== '';
  return (
    <Question
      creation={creation}
      title={t("What is your companion's name?")}
      nextDisabled={!named}
      onNext={openNextStep}
    >
      <TextField
        className={styles.name}
        aria-label={t('Companion name')}
        value={answers.name}
        onChange={(name) => answer({ name })}
        onEnter={() => named && void openNextStep()}
      />
    </Question>
  );
}
