import { useEffect, useEffectEvent, useRef } from 'react';
import { CodeEntry, CodeSentTo } from '../account/CodeEntry';
import { useEmailCode } from '../account/useEmailCode';
import { Button } from '../components/Button';
import { ModalShell } from '../components/ModalShell';
import { useT } from '../i18n/lang';

/** Mails a code, and asks for it. */
export function VerifyEmailModal({ email, onClose }: { email: string; onClose: () => void }) {
  const t = useT();
  const step = useEmailCode(email, onClose);
  const sent = useRef(false);
  const sendOnce = useEffectEvent(() => {
    if (sent.current) return;
    sent.current = true;
    void step.resend();
  });
  useEffect(() => sendOnce(), []);
  return (
    <ModalShell
      width={460}
      title={t('Verify your email')}
      onClose={step.submitting ? undefined : onClose}
    >
      <CodeSentTo email={email} />
      <CodeEntry step={step}>
        <Button kind="quiet" onClick={onClose}>
          {t('Back to Kez')}
        </Button>
      </CodeEntry>
    </ModalShell>
  );
}
