import { useEffect, useState } from 'react';
import { useT } from '../i18n/lang';
import { Button } from './Button';
import { CopyIcon } from './icons';

const COPIED_MS = 1500;

interface CopyButtonProps {
  text: string;
  className?: string;
  tabIndex?: number;
  'aria-label': string;
}

/** Copies a text, and says so for a moment. */
export function CopyButton({ text, ...rest }: CopyButtonProps) {
  const t = useT();
  const [copied, setCopied] = useState(false);
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(setCopied, COPIED_MS, false);
    return () => clearTimeout(timer);
  }, [copied]);
  const copy = () => {
    navigator.clipboard.writeText(text).then(
      () => setCopied(true),
      // Nothing was copied, and nothing says so.
      () => {},
    );
  };
  return (
    <Button
      {...rest}
      kind="quiet"
      size="sm"
      icon={<CopyIcon size={14} />}
      title={copied ? t('Copied') : t('Copy')}
      onClick={copy}
    />
  );
}
