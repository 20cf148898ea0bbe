import { useEffect, useState } from 'react';
import { openSite } from '../account/site';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { TextButton } from '../components/TextButton';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import styles from './dialogs.module.css';

const DIRECTORY_LISTING_URL = 'https://dmca.copyright.gov/osp/';

/** The contact for copyright complaints. */
export function DmcaContactModal({ onClose }: { onClose: () => void }) {
  const t = useT();
  const [agent, setAgent] = useState('');
  useEffect(() => {
    kez.getSite().then(
      ({ copyrightAgent }) => setAgent(copyrightAgent),
      () => {},
    );
  }, []);
  return (
    <ModalShell width={460} title={t('DMCA Designated Agent')} scrimClose onClose={onClose}>
      <div className={styles.words}>
        <p>
          {t(
            'To report copyright infringement on a Kez companion, send a written DMCA notice to our designated agent at:',
          )}{' '}
          <TextButton onClick={() => kez.openExternal(`mailto:${agent}`)}>{agent}</TextButton>
        </p>
        <p>
          {t(
            "Our agent's full statutory contact details (name, mailing address, phone) are published in the public US Copyright Office Designated Agent Directory and on our Terms of Service page.",
          )}
        </p>
      </div>
      <ModalFooter>
        <Button kind="quiet" onClick={() => kez.openExternal(DIRECTORY_LISTING_URL)}>
          {t('Open USCO directory listing')}
        </Button>
        <Button kind="quiet" onClick={() => openSite('copyright')}>
          {t('Open Terms §7')}
        </Button>
        <Button kind="accent" onClick={onClose}>
          {t('Close')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
