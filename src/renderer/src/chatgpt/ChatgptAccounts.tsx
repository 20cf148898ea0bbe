import type { ChatgptSignInOptions } from '#shared/chatgpt';
import { Button } from '../components/Button';
import { Row } from '../components/Row';
import { useT } from '../i18n/lang';
import { switchChatgptAccount, useChatgptStore } from './chatgptStore';

interface ChatgptAccountsProps {
  onSignIn: (options: ChatgptSignInOptions) => void;
}

/** A choice between the user's ChatGPT accounts, if there are several. */
export function ChatgptAccounts({ onSignIn }: ChatgptAccountsProps) {
  const t = useT();
  const status = useChatgptStore((state) => state.status);
  if (!status || status.accounts.length < 2) return null;
  return (
    <ul aria-label={t('ChatGPT accounts')}>
      {status.accounts.map(({ id, label, signedIn }) => (
        <li key={id}>
          <Row label={label} value={id === status.activeId ? t('active') : undefined}>
            {id !== status.activeId &&
              (signedIn ? (
                <Button kind="secondary" size="sm" onClick={() => void switchChatgptAccount(id)}>
                  {t('Switch')}
                </Button>
              ) : (
                <Button
                  kind="secondary"
                  size="sm"
                  disabled={status.signingIn}
                  onClick={() => onSignIn({ accountId: id })}
                >
                  {t('Sign in')}
                </Button>
              ))}
          </Row>
        </li>
      ))}
    </ul>
  );
}
