import { Fragment } from 'react';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { useT } from '../i18n/lang';
import { type Block, readChangelog, withoutTitle } from './changelog';
import styles from './UpdatePopup.module.css';
import { closePopup, type UpdatePopupState, updateNow } from './updateStore';
import { WindowsNote } from './WindowsNote';

/** Offers a new version, announces a forced one, or shows what is new. */
export function UpdatePopup({ popup }: { popup: UpdatePopupState }) {
  const t = useT();
  const frame = { width: 460, tier: 'stacked' } as const;
  if (popup.kind === 'forced') {
    return (
      <ModalShell {...frame} title={t('Update ready')} escClose={false}>
        <p>{t('Applying the update. Kez will restart in a moment…')}</p>
        <WindowsNote className={styles.note} />
      </ModalShell>
    );
  }
  if (popup.kind === 'whats-new') {
    const { version, changelog } = popup;
    const title = t('What’s new in {version}', { version });
    const notes = withoutTitle(changelog, [title, `What's new in ${version}`]);
    return (
      <ModalShell {...frame} title={title} onClose={closePopup}>
        <Changelog text={notes} />
        <ModalFooter>
          <Button onClick={closePopup}>{t('Got it')}</Button>
        </ModalFooter>
      </ModalShell>
    );
  }
  const { latestVersion: latest, currentVersion: current, changelog } = popup;
  return (
    <ModalShell {...frame} title={t('Update available')} onClose={closePopup}>
      <p>{t('Kez {latest} is ready. You’re on {current}.', { latest, current })}</p>
      {changelog && <Changelog text={changelog} />}
      <ModalFooter>
        <Button kind="quiet" onClick={closePopup}>
          {t('Later')}
        </Button>
        <Button onClick={updateNow}>{t('Update now')}</Button>
      </ModalFooter>
    </ModalShell>
  );
}

function Changelog({ text }: { text: string }) {
  const draw = (block: Block) => {
    if (block.kind !== 'list') {
      return block.kind === 'heading' ? <h3>{block.text}</h3> : <p>{block.text}</p>;
    }
    return (
      <ul>
        {block.items.map((item) => (
          <li key={item}>{item}</li>
        ))}
      </ul>
    );
  };
  return (
    <div className={styles.changelog}>
      {readChangelog(text).map((block, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the text never changes
        <Fragment key={at}>{draw(block)}</Fragment>
      ))}
    </div>
  );
}
