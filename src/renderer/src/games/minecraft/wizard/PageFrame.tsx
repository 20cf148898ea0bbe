import { type ReactNode, useEffect, useRef } from 'react';
import { ModalFooter } from '../../../components/ModalShell';
import { StepDots } from '../../../components/StepDots';
import { useT } from '../../../i18n/lang';
import styles from './Wizard.module.css';

const STEPS = 4;

interface PageFrameProps {
  /** Which of the wizard's steps it is, from 1; what stands beside the way has none. */
  step?: number;
  title: string;
  children: ReactNode;
  /** What leads on stands last, and has the focus. */
  buttons: ReactNode;
}

/** What all pages of the wizard have in common. */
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
      // The rest of a double click was meant for the page before, whose buttons stood in the same place.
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
