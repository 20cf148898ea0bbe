import { useLayoutEffect, useRef } from 'react';
import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import styles from './Failure.module.css';
import { userFacingError } from './userFacingError';

interface FailureProps {
  error: unknown;
  /** What to say of a failure that has no words for the user. */
  fallback?: string;
  onRetry: () => void;
}

/** Stands where something should be that couldn't be loaded. */
export function Failure({ error, fallback, onRetry }: FailureProps) {
  const t = useT();
  const place = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    // Whoever was in what has failed goes on here.
    if (document.activeElement === document.body) place.current?.querySelector('button')?.focus();
  }, []);
  return (
    <div ref={place} className={styles.failure} role="alert">
      <p>{userFacingError(error, fallback)}</p>
      <Button kind="secondary" onClick={onRetry}>
        {t('Try again')}
      </Button>
    </div>
  );
}
