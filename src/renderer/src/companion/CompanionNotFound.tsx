import { Button } from '../components/Button';
import { CompanionPane } from '../components/CompanionPane';
import { Empty } from '../components/Empty';
import { Skeleton } from '../components/Skeleton';
import { useT } from '../i18n/lang';
import type { View } from '../stores/places';
import { wayTo } from '../stores/uiStore';
import { BackButton } from './BackButton';
import styles from './CharacterPage.module.css';

interface CompanionNotFoundProps {
  searching: boolean;
  /** The search has failed, so the companion may exist. */
  failed: boolean;
  /** The screen that opened this one. */
  back: View;
}

/** A placeholder while the companion is searched, or a message that there is none. */
export function CompanionNotFound({ searching, failed, back }: CompanionNotFoundProps) {
  const t = useT();
  const home = wayTo({ kind: 'home' });
  if (!searching) {
    return (
      <div className={styles.missing}>
        <Empty failed action={<Button {...home}>{t('Back to home')}</Button>}>
          {failed
            ? t(
                "Couldn't load this companion. You may be offline, or the companion may have been deleted.",
              )
            : t('Companion not found.')}
        </Empty>
      </div>
    );
  }
  return (
    <div className={styles.page} aria-busy="true" aria-label={t('Loading companion')} role="status">
      <div className={styles.words}>
        <header className={styles.header}>
          <BackButton to={back} />
          <div className={styles.bones}>
            <Skeleton width={180} height={26} />
            <Skeleton />
            <Skeleton />
            <Skeleton width="60%" />
            <Skeleton width={120} height={34} />
          </div>
        </header>
      </div>
      <CompanionPane aria-hidden>
        <div className={styles.face} />
      </CompanionPane>
    </div>
  );
}
