import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Button } from '../components/Button';
import { CloseIcon } from '../components/icons';
import { StepDots } from '../components/StepDots';
import { useT } from '../i18n/lang';
import styles from './SetupWindow.module.css';

export interface SetupStep {
  id: string;
  title: string;
  done: boolean;
  /** What to do, with one button at most, or a `StatusLine` while it waits for the game. */
  body: ReactNode;
}

/** "setup" leads through what is still to do, "help" shows all of it once more. */
type Mode = 'setup' | 'help';

/** Whether the window is open. From "setup" it closes by itself once everything is done. */
export function useSetupWindow(steps: readonly SetupStep[]) {
  const [mode, setMode] = useState<Mode | null>(null);
  if (mode === 'setup' && steps.every(({ done }) => done)) setMode(null);
  return { mode, open: setMode, close: () => setMode(null) };
}

interface SetupWindowProps {
  steps: readonly SetupStep[];
  mode: Mode;
  /** Names it for whoever can't see it. */
  'aria-label': string;
  onClose: () => void;
}

/** Leads through what a game needs, one step at a time, and goes on as soon as one is done. */
export function SetupWindow({ steps, mode, onClose, ...rest }: SetupWindowProps) {
  const t = useT();
  const body = useRef<HTMLDivElement>(null);
  const open = steps.findIndex(({ done }) => !done);
  // Where the user has turned to. It holds until another step is the next one to do.
  const [turned, setTurned] = useState(mode === 'help' ? { to: 0, open } : null);
  // Whoever opens it or turns a page reads on from there.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each turn has a page of its own
  useEffect(() => body.current?.focus(), [turned]);
  const next = open < 0 ? steps.length - 1 : open;
  const at = Math.min(turned?.open === open ? turned.to : next, steps.length - 1);
  const step = steps[at];
  if (!step) return null;
  const turn = (by: number) => setTurned({ to: at + by, open });
  return (
    <section {...rest} className={styles.window}>
      <header className={styles.head}>
        <small>{t('Step {n} of {m}', { n: at + 1, m: steps.length })}</small>
        <Button
          kind="quiet"
          size="sm"
          icon={<CloseIcon size={16} />}
          aria-label={t('Close')}
          onClick={onClose}
        />
        <h3>
          {step.done && '✓ '}
          {step.title}
        </h3>
      </header>
      <div
        key={step.id}
        ref={body}
        className={styles.body}
        // When a button goes with what it was for, the keyboard stays here.
        data-focus-home=""
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it from here
        tabIndex={0}
      >
        {step.body}
      </div>
      <footer className={styles.foot}>
        <Button kind="quiet" size="sm" disabled={at === 0} onClick={() => turn(-1)}>
          {t('Back')}
        </Button>
        <span aria-hidden="true">
          <StepDots count={steps.length} current={at} isDone={(i) => steps[i]?.done ?? false} />
        </span>
        <Button kind="quiet" size="sm" disabled={at === steps.length - 1} onClick={() => turn(1)}>
          {t('Next')}
        </Button>
      </footer>
    </section>
  );
}
