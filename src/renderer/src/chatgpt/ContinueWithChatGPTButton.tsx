import { useT } from '../i18n/lang';
import { ChatgptLogo } from './ChatgptLogo';
import styles from './ContinueWithChatGPTButton.module.css';

interface ContinueWithChatGPTButtonProps {
  onClick: () => void;
  disabled?: boolean;
  /** A sign-in is under way. */
  busy?: boolean;
  /** Its ground, where the theme's own won't do. */
  format?: 'black' | 'white';
  fullWidth?: boolean;
}

/** The button as ChatGPT wants it to look everywhere. */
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
      // A button that is really disabled would lose the focus to nowhere.
      aria-disabled={disabled || busy || undefined}
      aria-busy={busy || undefined}
      onClick={disabled || busy ? undefined : onClick}
    >
      <ChatgptLogo />
      {t('Continue with ChatGPT')}
    </button>
  );
}
