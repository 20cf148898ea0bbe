import { useT } from '../i18n/lang';
import { Button } from './Button';
import { CopyIcon } from './icons';
import { useMoment } from './useMoment';

interface CopyButtonProps {
  text: string;
  tabIndex?: number;
  'aria-label': string;
}

/** Copies a text, and confirms it for a moment. */
export function CopyButton({ text, ...rest }: CopyButtonProps) {
  const t = useT();
  const [copied, showCopied] = useMoment();
  const copy = () => {
    navigator.clipboard.writeText(text).then(
      showCopied,
      // If copying failed, the label simply doesn't change.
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
