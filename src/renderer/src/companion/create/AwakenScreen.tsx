import type { ReactNode } from 'react';
import type { View } from '../../app/screens';
import { GatherPixels } from '../../components/GatherPixels';
import { ArrowIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import { BackButton } from '../BackButton';
import styles from './AwakenScreen.module.css';
import { wayToNew } from './wayToNew';

/** The ways to a new companion. */
export default function AwakenScreen() {
  const t = useT();
  return (
    <div className={styles.screen}>
      <BackButton to={{ kind: 'home' }} />
      <div className={styles.ways}>
        <GatherPixels cycle="a" large />
        <h1>{t('Awaken a companion')}</h1>
        <Way to={{ kind: 'add-character' }} title={t('Create new companion')}>
          {t("Design your AI's personality, voice, and appearance.")}
        </Way>
        <Way
          to={{ kind: 'add-character', importFirst: true }}
          title={t('Connect existing companion')}
        >
          {t('Import your companion from another platform.')}
        </Way>
      </div>
    </div>
  );
}

interface WayProps {
  to: View;
  title: string;
  children: ReactNode;
}

const Way = ({ to, title, children }: WayProps) => (
  <button type="button" className={styles.way} {...wayToNew(to)}>
    <span>
      <b>{title}</b>
      {children}
    </span>
    <ArrowIcon />
  </button>
);
