import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import { CodeEntry, CodeSentTo } from './CodeEntry';
import { chatgptCodeReasonCopy } from './chatgptCopy';
import type { useChatgptLogin } from './useChatgptLogin';

/** The code that a sign-in with ChatGPT asks for at times. */
export function ChatgptCode({ chatgpt }: { chatgpt: ReturnType<typeof useChatgptLogin> }) {
  const t = useT();
  return (
    <>
      <p>{chatgptCodeReasonCopy(chatgpt.reason, t)}</p>
      <CodeSentTo email={chatgpt.emailHint} />
      <CodeEntry step={chatgpt}>
        <Button kind="quiet" onClick={chatgpt.cancel}>
          {t('Back')}
        </Button>
      </CodeEntry>
    </>
  );
}
