import type { DstInstallProgress } from '#shared/dontstarve/install';
import { Button } from '../../components/Button';
import { Row } from '../../components/Row';
import {
  installHelper,
  isHelperReady,
  lookForInstall,
  useInstall,
  useLookingForInstall,
} from '../../games/dontstarve/install';
import { type Translate, useT } from '../../i18n/lang';

/** The state of Kez's mod in Don't Starve Together, and actions for it. */
export function DstSection() {
  const t = useT();
  const install = useInstall((found) => found.install);
  useLookingForInstall(false);
  const found = install?.kind === 'found' ? install : null;
  return (
    <>
      <Row label={t('Helper mod')} value={<span role="status">{statusText(install, t)}</span>}>
        {install?.kind === 'not_found' && (
          <Button kind="quiet" size="sm" onClick={lookForInstall}>
            {t('Check again')}
          </Button>
        )}
        {install?.kind === 'error' && (
          <Button size="sm" onClick={installHelper}>
            {t('Try again')}
          </Button>
        )}
        {found && !isHelperReady(found) && (
          <Button size="sm" onClick={installHelper}>
            {!found.modInstalled ? t('Add') : !found.enabled ? t('Enable') : t('Update helper')}
          </Button>
        )}
      </Row>
      {found && <Row label={t('Game folder')} value={found.installPath} />}
    </>
  );
}

function statusText(install: DstInstallProgress | null, t: Translate): string {
  switch (install?.kind) {
    case undefined:
      return t('Checking...');
    case 'not_found':
      return t('Game not found');
    case 'installing':
      return t("Adding Kez's helper...");
    case 'error':
      return t('Setup failed');
    case 'found':
      if (!install.modInstalled) return t('Game found, helper not installed');
      return install.enabled
        ? t('Helper installed (v{version})', { version: install.modVersion ?? '?' })
        : t('Helper installed, not enabled');
  }
}
