import type { ComponentProps } from 'react';
import { QuestionShell } from '../../components/QuestionShell';
import styles from './AddCharacterScreen.module.css';
import type { Creation } from './useCreation';

type QuestionProps = { creation: Creation } & Omit<
  ComponentProps<typeof QuestionShell>,
  'onBack' | 'backDisabled' | 'stepCount' | 'currentStep'
>;

/** A question about the new companion, with any error of the step before. */
export const Question = ({ creation, children, ...rest }: QuestionProps) => (
  <QuestionShell
    {...rest}
    onBack={creation.back}
    backDisabled={creation.backDisabled}
    stepCount={creation.stepCount}
    currentStep={creation.currentStep}
    nextBusy={creation.busy}
  >
    {children}
    {creation.error && (
      <p role="alert" className={styles.error}>
        {creation.error}
      </p>
    )}
  </QuestionShell>
);
