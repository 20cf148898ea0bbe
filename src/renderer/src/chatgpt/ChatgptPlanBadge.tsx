import { chatgptReady } from '#shared/chatgpt';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { ChatgptLogo } from './ChatgptLogo';
import styles from './ChatgptPlanBadge.module.css';
import { useChatgptStore } from './chatgptStore';
import { openChatgptUsage } from './openChatgptUsage';
import { useIsChatgptChosen } from './useIsChatgptChosen';

/** Shows that companions answer with the user's ChatGPT plan. */
export function ChatgptPlanBadge() {
  const t = useT();
  const isChosen = useIsChatgptChosen();
  const status = useChatgptStore((state) => state.status);
  if (!isChosen || !chatgptReady(status)) return null;
  return (
    <p className={styles.badge}>
      <ChatgptLogo size={12} />
      <span>
        {status?.usageLimited ? t('ChatGPT plan usage limit reached') : t('Using ChatGPT plan')}
      </span>
      <TextButton onClick={openChatgptUsage}>{t('Manage usage')}</TextButton>
    </p>
  );
}
