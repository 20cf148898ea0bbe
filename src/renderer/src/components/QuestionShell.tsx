import { type ReactNode, useEffect, useId, useRef } from 'react';
import { useT } from '../i18n/lang';
import { Button } from './Button';
import { ArrowIcon } from './icons';
import { onSingleClick } from './onSingleClick';
import styles from './QuestionShell.module.css';
import { StepDots } from './StepDots';

interface QuestionShellProps {
  title: string;
  hint?: ReactNode;
  /** For answers that need space, such as pictures. */
  wide?: boolean;
  onBack: () => void;
  backDisabled?: boolean;
  stepCount: number;
  currentStep: number;
  /** The label of a second button, such as "Skip". */
  secondaryLabel?: string;
  onSecondary?: () => void;
  nextLabel?: string;
  nextKind?: 'primary' | 'accent' | 'secondary';
  onNext: () => void;
  nextDisabled?: boolean;
  /** The answer is being processed; `nextLabel` says how. */
  nextBusy?: boolean;
  /** The controls for the answer. */
  children: ReactNode;
}

/**
 * One question of several. The buttons stay in place from step to step, so they ignore double
 * clicks, which would answer two questions.
 */
export function QuestionShell(props: QuestionShellProps) {
  const t = useT();
  const { title, hint, wide, stepCount, currentStep, secondaryLabel, children } = props;
  const answer = useRef<HTMLDivElement>(null);
  const questionId = useId();
  // biome-ignore lint/correctness/useExhaustiveDependencies: focus the answer of each new question
  useEffect(() => {
    const first = answer.current?.querySelector<HTMLElement>('input, textarea, button');
    first?.focus({ preventScroll: true });
  }, [title]);
  return (
    <div className={styles.step} data-wide={wide ? '' : undefined}>
      <section className={styles.question} key={title}>
        <h1 id={questionId}>{title}</h1>
        {hint && <p>{hint}</p>}
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset brings its own styles */}
        <div ref={answer} role="group" aria-labelledby={questionId} className={styles.answer}>
          {children}
        </div>
      </section>
      <footer className={styles.footer}>
        <Button
          kind="quiet"
          className={styles.back}
          icon={<ArrowIcon dir="left" />}
          disabled={props.backDisabled}
          onClick={onSingleClick(props.onBack)}
        >
          {t('Back')}
        </Button>
        <StepDots count={stepCount} current={currentStep} />
        <span className={styles.buttons}>
          {secondaryLabel && (
            <Button kind="quiet" onClick={onSingleClick(() => props.onSecondary?.())}>
              {secondaryLabel}
            </Button>
          )}
          <Button
            kind={props.nextKind}
            size="lg"
            disabled={props.nextDisabled}
            aria-disabled={props.nextBusy}
            onClick={onSingleClick(props.onNext)}
          >
            {props.nextLabel ?? t('Continue')}
          </Button>
        </span>
      </footer>
    </div>
  );
}
