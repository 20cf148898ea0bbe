import type { ComponentProps } from 'react';
import { GatherPixels } from '../../components/GatherPixels';
import { ArrowIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { wayTo } from '../../stores/uiStore';
import { BackButton } from '../BackButton';
import styles from './AwakenScreen.module.css';
import { wayToNew } from './wayToNew';

/** The ways to a new companion. */
export default function AwakenScreen() {
  const t = useT();
  const world = wayTo({ kind: 'world' });
  return (
    <div className={styles.screen}>
      <BackButton to={{ kind: 'home' }} />
      <div className={styles.ways}>
        <GatherPixels cycle="a" large />
        <h1>{t('Awaken a companion')}</h1>
        <Way
          {...world}
          title={t('Explore available companions')}
          onClick={() => {
            kez.track('world_browsed');
            world.onClick();
          }}
        >
          {t('Browse companions shared by others in World.')}
        </Way>
        <Way {...wayToNew({ kind: 'add-character' })} title={t('Create new companion')}>
          {t("Design your AI's personality, voice, and appearance.")}
        </Way>
        <Way
          {...wayToNew({ kind: 'add-character', importFirst: true })}
          title={t('Connect existing companion')}
        >
          {t('Import your companion from another platform.')}
        </Way>
      </div>
    </div>
  );
}

const Way = ({ title, children, ...button }: ComponentProps<'button'>) => (
  <button {...button} type="button" className={styles.way}>
    <span>
      <b>{title}</b>
      {children}
    </span>
    <ArrowIcon />
  </button>
);
