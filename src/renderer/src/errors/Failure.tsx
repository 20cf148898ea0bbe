import { useLayoutEffect, useRef } from 'react';
import { Button } from '../components/Button';
import { Empty } from '../components/Empty';
import { useT } from '../i18n/lang';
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
  const button = useRef<HTMLButtonElement>(null);
  useLayoutEffect(() => {
    // Whoever was in what has failed goes on here.
    if (document.activeElement?.matches('body, :disabled')) button.current?.focus();
  }, []);
  const again = (
    <Button ref={button} kind="secondary" onClick={onRetry}>
      {t('Try again')}
    </Button>
  );
  return (
    <Empty failed action={again}>
      {userFacingError(error, fallback)}
    </Empty>
  );
}
