import { useT } from '../i18n/lang';
import { kez } from '../link/kez';

/** Says how long an update takes on Windows. */
export function WindowsNote({ className }: { className?: string }) {
  const t = useT();
  if (kez.platform !== 'win32') return null;
  return (
    <p className={className}>
      {t('Updating takes about a minute on Windows. Kez reopens by itself.')}
    </p>
  );
}
