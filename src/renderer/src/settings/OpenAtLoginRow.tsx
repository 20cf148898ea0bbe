import { useEffect, useState } from 'react';
import type { OpenAtLoginState } from '#shared/ipc/presence';
import { Row } from '../components/Row';
import { TextButton } from '../components/TextButton';
import { Toggle } from '../components/Toggle';
import { openAtLoginFailNote } from '../errors/openAtLoginFailNote';
import { FeedbackModal } from '../feedback/FeedbackModal';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';

/** Whether to open the program at login, with the companion on the desktop. */
export function OpenAtLoginRow() {
  const t = useT();
  const [state, setState] = useState<OpenAtLoginState | null>(null);
  const [busy, setBusy] = useState(false);
  const [failed, setFailed] = useState(false);
  const [asking, setAsking] = useState(false);

  useEffect(() => {
    kez.kezlinkLoginItemGet().then(setState, () => {});
  }, []);

  async function change(next: boolean): Promise<void> {
    if (busy) return;
    setBusy(true);
    setFailed(false);
    try {
      const answer = await kez.kezlinkLoginItemSet(next, 'settings');
      setState(answer);
      setFailed(answer.enabled !== next);
    } catch {
      setFailed(true);
    }
    setBusy(false);
  }

  if (!state?.supported) return null;
  return (
    <Row
      label={t('Open on login')}
      tip={t(
        'Starts Kez in the background when you log in, so the companion on your desktop is back in their room. The Kez window stays closed until you open it.',
      )}
      tipLabel={t('About opening Kez at login')}
      hint={
        !failed &&
        state.needsApproval && (
          <span role="status">
            {t('Allow Kez in System Settings, under General > Login Items.')}
          </span>
        )
      }
      error={
        failed && (
          <>
            {t(openAtLoginFailNote())}{' '}
            <TextButton onClick={() => setAsking(true)}>{t('Contact support')}</TextButton>
          </>
        )
      }
    >
      <Toggle
        aria-label={t('Open on login')}
        aria-disabled={busy}
        on={state.enabled}
        onChange={(next) => void change(next)}
      />
      {asking && <FeedbackModal onClose={() => setAsking(false)} />}
    </Row>
  );
}
