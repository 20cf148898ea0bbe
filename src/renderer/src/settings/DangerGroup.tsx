import { useState } from 'react';
import { Button } from '../components/Button';
import { Group } from '../components/Group';
import { Row } from '../components/Row';
import { useT } from '../i18n/lang';
import { useUser } from '../stores/authStore';
import { useUiStore } from '../stores/uiStore';
import { FactoryResetConfirmModal } from './FactoryResetConfirmModal';
import { ResetMemoriesRow } from './ResetMemoriesRow';

/** Actions that can't be undone. */
export function DangerGroup() {
  const t = useT();
  const user = useUser();
  const [resetting, setResetting] = useState(false);
  const { openModal } = useUiStore.getState();
  return (
    <Group title={t('Danger')} danger>
      <ResetMemoriesRow />
      {user && (
        <Row
          label={t('Delete account')}
          hint={t('Permanently deletes your cloud data within 30 days. Local files stay.')}
        >
          <Button
            kind="dangerSoft"
            size="sm"
            onClick={() => openModal({ kind: 'delete-account', accountEmail: user.email })}
          >
            {t('Delete account…')}
          </Button>
        </Row>
      )}
      <Row
        label={t('Factory reset')}
        tip={t('Do this before you uninstall Kez, or your data stays on this device.')}
        hint={t(
          'Erases everything on this device and restarts Kez like a fresh install. Cloud data stays on your account.',
        )}
      >
        <Button kind="dangerSoft" size="sm" onClick={() => setResetting(true)}>
          {t('Factory reset…')}
        </Button>
      </Row>
      {resetting && <FactoryResetConfirmModal onClose={() => setResetting(false)} />}
    </Group>
  );
}
