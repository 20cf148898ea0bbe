import { useT } from '../i18n/lang';
import { Button } from './Button';
import { CopyIcon } from './icons';
import { useMoment } from './useMoment';

interface CopyButtonProps {
  text: string;
  tabIndex?: number;
  'aria-label': string;
}

/** Copies a text, and says so for a moment. */
export function CopyButton({ text, ...rest }: CopyButtonProps) {
  const t = useT();
  const [copied, sayCopied] = useMoment();
  const copy = () => {
    navigator.clipboard.writeText(text).then(
      sayCopied,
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
