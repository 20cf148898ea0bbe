import { useLayoutEffect, useRef } from 'react';
import { Button } from '../components/Button';
import { Empty } from '../components/Empty';
import { useT } from '../i18n/lang';
import { userFacingError } from './userFacingError';

interface FailureProps {
  error: unknown;
  /** The text for a failure without a readable message. */
  fallback?: string;
  onRetry: () => void;
}

/** Replaces content that couldn't be loaded, with a button to try again. */
export function Failure({ error, fallback, onRetry }: FailureProps) {
  const t = useT();
  const button = useRef<HTMLButtonElement>(null);
  useLayoutEffect(() => {
    // Take over the focus from the content that has failed.
    if (document.activeElement?.matches('body, :disabled')) button.current?.focus();
  }, []);
  const retryButton = (
    <Button ref={button} kind="secondary" onClick={onRetry}>
      {t('Try again')}
    </Button>
  );
  return (
    <Empty failed action={retryButton}>
      {userFacingError(error, fallback)}
    </Empty>
  );
}
