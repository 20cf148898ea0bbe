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
  return (
    <div className={styles.failure} role="alert">
      <p>{userFacingError(error, fallback)}</p>
      <Button kind="secondary" onClick={onRetry}>
        {t('Try again')}
      </Button>
    </div>
  );
}
