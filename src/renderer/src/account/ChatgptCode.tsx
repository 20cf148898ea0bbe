import { chatgptCodeReasonCopy } from '../chatgpt/loginTexts';
import type { useChatgptLogin } from '../chatgpt/useChatgptLogin';
import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import { CodeEntry, CodeSentTo } from './CodeEntry';

/** The field for a code that signing in with ChatGPT may ask for. */
export function ChatgptCode({ chatgpt }: { chatgpt: ReturnType<typeof useChatgptLogin> }) {
  const t = useT();
  return (
    <>
      <p>{chatgptCodeReasonCopy(chatgpt.reason, t)}</p>
      <CodeSentTo email={chatgpt.emailHint} />
      <CodeEntry step={{ ...chatgpt, submitting: chatgpt.phase === 'verifying' }}>
        <Button kind="quiet" onClick={chatgpt.cancel}>
          {t('Back')}
        </Button>
      </CodeEntry>
    </>
  );
}
