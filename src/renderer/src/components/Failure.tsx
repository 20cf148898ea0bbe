import { userFacingError } from '../app/userFacingError';
import { useT } from '../i18n/lang';
import { Button } from './Button';
import styles from './Failure.module.css';

interface FailureProps {
  error: unknown;
  /** What to say of a failure that has no words for the user. */
  fallback?: string;
  onRetry: () => void;
}

/** Stands where something should be that couldn't be loaded. */
export function Failure({ error, fallback, onRetry }: FailureProps) {
  const t = useT();
  return (
    <div className={styles.failure} role="alert">
      <p>{userFacingError(error, fallback)}</p>
      <Button kind="secondary" onClick={onRetry}>
        {t('Try again')}
      </Button>
    </div>
  );
}
