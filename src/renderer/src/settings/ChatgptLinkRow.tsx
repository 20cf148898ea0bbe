import { useEffect, useState } from 'react';
import type { ChatgptLoginFailure, ChatgptLoginStatus } from '#shared/account';
import { chatgptLoginErrorCopy } from '../chatgpt/loginTexts';
import { Button } from '../components/Button';
import { Row } from '../components/Row';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';

const NOT_LINKED = { linked: false, email: null };

/** Links a ChatGPT account for signing in, or removes it. */
export function ChatgptLinkRow() {
  const t = useT();
  const [status, setStatus] = useState<Pick<ChatgptLoginStatus, 'linked' | 'email'>>(NOT_LINKED);
  const [work, setWork] = useState<'linking' | 'unlinking' | null>(null);
  const [error, setError] = useState<string | null>(null);

  useEffect(() => {
    kez.chatgptLoginStatus().then(setStatus, () => {});
  }, []);

  const isLinking = work === 'linking';
  useEffect(() => {
    if (!isLinking) return;
    return () => void kez.cancelChatgptLogin().catch(() => {});
  }, [isLinking]);

  async function link(): Promise<void> {
    setWork('linking');
    setError(null);
    const answer = await kez
      .linkChatgptAccount()
      .catch(() => ({ ok: false, reason: 'sign_in_failed' }) as const);
    if (answer.ok) setStatus({ linked: true, email: answer.email });
    else setError(chatgptLoginErrorCopy(answer.reason, t, 'link'));
    setWork(null);
  }

  async function unlink(): Promise<void> {
    setWork('unlinking');
    setError(null);
    const answer = await kez
      .unlinkChatgptAccount()
      .catch(() => ({ ok: false, reason: 'unavailable' }) as const);
    if (answer.ok) setStatus(NOT_LINKED);
    else setError(unlinkErrorCopy(answer.reason));
    setWork(null);
  }

  const unlinkErrorCopy = (reason: ChatgptLoginFailure) =>
    reason === 'unavailable' || reason === 'sign_in_failed'
      ? t("Couldn't unlink right now. Try again later.")
      : chatgptLoginErrorCopy(reason, t, 'link');

  const label = t('ChatGPT sign-in');
  if (status.linked) {
    return (
      <Row label={label} value={status.email ?? t('Linked')} error={error}>
        <Button kind="secondary" size="sm" busy={work !== null} onClick={unlink}>
          {t('Unlink')}
        </Button>
      </Row>
    );
  }
  if (isLinking) {
    return (
      <Row label={label} value={t('Finish in your browser')}>
        <Button kind="quiet" size="sm" onClick={() => kez.cancelChatgptLogin().catch(() => {})}>
          {t('Cancel')}
        </Button>
      </Row>
    );
  }
  return (
    <Row label={label} error={error}>
      <Button kind="secondary" size="sm" onClick={link}>
        {t('Link ChatGPT')}
      </Button>
    </Row>
  );
}
