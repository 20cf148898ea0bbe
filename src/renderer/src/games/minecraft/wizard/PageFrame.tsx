import { type ReactNode, useEffect, useRef } from 'react';
import { ModalFooter } from '../../../components/ModalShell';
import { StepDots } from '../../../components/StepDots';
import { useT } from '../../../i18n/lang';
import styles from './Wizard.module.css';

const STEPS = 4;

interface PageFrameProps {
  /** The number of the wizard's step, from 1. Pages outside the main sequence have none. */
  step?: number;
  title: string;
  children: ReactNode;
  /** The button to continue is the last one, and gets the focus. */
  buttons: ReactNode;
}

/** The layout of all pages of the wizard. */
export function PageFrame({ step, title, children, buttons }: PageFrameProps) {
  const t = useT();
  const page = useRef<HTMLElement>(null);
  useEffect(() => {
    const all = page.current?.querySelectorAll<HTMLElement>('button:enabled') ?? [];
    [...all].at(-1)?.focus({ preventScroll: true });
  }, []);
  return (
    <section
      ref={page}
      className={styles.page}
      aria-label={title}
      // Ignore the second click of a double click on the previous page's buttons.
      onClickCapture={(event) => {
        const isButton = (event.target as Element).closest('button') !== null;
        if (isButton && event.detail > 1) event.stopPropagation();
      }}
    >
      {step && (
        <header className={styles.count}>
          <small>{t('Step {n} of {m}', { n: step, m: STEPS })}</small>
          <span aria-hidden="true">
            <StepDots count={STEPS} current={step - 1} />
          </span>
        </header>
      )}
      <h2>{title}</h2>
      <div className={styles.body}>{children}</div>
      <ModalFooter>{buttons}</ModalFooter>
    </section>
  );
}
