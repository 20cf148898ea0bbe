import { useT } from '../i18n/lang';
import { ChatgptLogo } from './ChatgptLogo';
import styles from './ContinueWithChatGPTButton.module.css';

interface ContinueWithChatGPTButtonProps {
  onClick: () => void;
  disabled?: boolean;
  /** A sign-in is in progress. */
  busy?: boolean;
  /** The background, if the theme's own doesn't fit. */
  format?: 'black' | 'white';
  fullWidth?: boolean;
}

/** A button that follows ChatGPT's design rules. */
export function ContinueWithChatGPTButton({
  onClick,
  disabled,
  busy,
  format,
  fullWidth,
}: ContinueWithChatGPTButtonProps) {
  const t = useT();
  return (
    <button
      type="button"
      className={styles.button}
      data-format={format}
      data-full-width={fullWidth ? '' : undefined}
      // `disabled` would lose the focus.
      aria-disabled={disabled || busy || undefined}
      aria-busy={busy || undefined}
      onClick={disabled || busy ? undefined : onClick}
    >
      <ChatgptLogo />
      {t('Continue with ChatGPT')}
    </button>
  );
}
