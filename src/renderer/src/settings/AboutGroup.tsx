import { useState } from 'react';
import { openSite } from '../account/site';
import { Button } from '../components/Button';
import { Group } from '../components/Group';
import { Row } from '../components/Row';
import { useT } from '../i18n/lang';
import { sentences, withLabel } from '../i18n/sentences';
import { DmcaContactModal } from './DmcaContactModal';
import { FacepackDevRow } from './FacepackDevRow';
import { SpeechCreditsRow } from './SpeechCreditsRow';
import { ExperimentalUpdatesRow, VersionRow } from './UpdateRows';

/** Feedback, legal texts and privacy. */
export function AboutGroup() {
  const t = useT();
  const [open, setOpen] = useState(false);
  const linkRow = (label: string, onClick: () => void, tip?: string) => (
    <Row label={label} tip={tip} tipLabel={t('Your privacy')}>
      <Button kind="secondary" size="sm" aria-label={withLabel(t('Open'), label)} onClick={onClick}>
        {t('Open')}
      </Button>
    </Row>
  );
  return (
    <Group title={t('About')}>
      <VersionRow />
      <ExperimentalUpdatesRow />
      {linkRow(t('Terms of Service'), () => openSite('terms'))}
      {linkRow(
        t('Privacy Policy'),
        () => openSite('privacy'),
        sentences(
          t(
            'Chats are kept in files on this computer, not in your account. The service chosen under {playtime} reads them to answer.',
            { playtime: t('Playtime') },
          ),
          t('Kez listens only during calls, and sees your screen only while you share it.'),
        ),
      )}
      {linkRow(t('Report copyright infringement (DMCA)'), () => setOpen(true))}
      <SpeechCreditsRow />
      <FacepackDevRow />
      {open && <DmcaContactModal onClose={() => setOpen(false)} />}
    </Group>
  );
}
