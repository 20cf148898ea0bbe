import { useState } from 'react';
import { type Message, msg } from '#shared/i18n/message';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import type { PlaytimeTab } from '../stores/places';
import { switchModelAccess, usePlaytimeSetup } from './modelAccess';

type Outcome = 'ok' | 'failed' | 'cancelled';

const WORDS: Readonly<Record<PlaytimeTab, { title: Message; body: Message; confirm: Message }>> = {
  kez: {
    title: msg('Switch to Kez?'),
    body: msg('Your companions will think and speak with Kez Cloud.'),
    confirm: msg('Switch to Kez'),
  },
  chatgpt: {
    title: msg('Use your ChatGPT plan?'),
    body: msg('Your companions will think with ChatGPT.'),
    confirm: msg('Use ChatGPT plan'),
  },
  mykeys: {
    title: msg('Switch to my keys?'),
    body: msg('Your companions will think with your own key or model.'),
    confirm: msg('Switch to my keys'),
  },
};

interface SwitchDialogProps {
  to: PlaytimeTab;
  onDone: (outcome: Outcome) => void;
}

/** Asks for confirmation, and then switches the companions to another source of models. */
export function SwitchDialog({ to, onDone }: SwitchDialogProps) {
  const t = useT();
  const from = usePlaytimeSetup();
  const [busy, setBusy] = useState(false);
  const { title, body, confirm } = WORDS[to];

  const end = (result: Outcome) => {
    kez.track('playtime_backend_switch', { from, to, result });
    onDone(result);
  };
  const apply = () => {
    setBusy(true);
    switchModelAccess(to).then(
      () => end('ok'),
      (error) => {
        console.error('[Playtime] switch failed', error);
        end('failed');
      },
    );
  };
  return (
    <ConfirmDialog
      title={t(title)}
      confirm={busy ? t('Switching…') : t(confirm)}
      busy={busy}
      scrimClose
      onConfirm={apply}
      onCancel={() => end('cancelled')}
    >
      {t(body)}
    </ConfirmDialog>
  );
}
