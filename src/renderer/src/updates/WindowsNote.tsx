import { useT } from '../i18n/lang';
import { kez } from '../link/kez';

/** How long the user will be without the program, where that takes a while. */
export function WindowsNote({ className }: { className?: string }) {
  const t = useT();
  if (kez.platform !== 'win32') return null;
  return (
    <p className={className}>
      {t('Updating takes about a minute on Windows. Kez reopens by itself.')}
    </p>
  );
}
