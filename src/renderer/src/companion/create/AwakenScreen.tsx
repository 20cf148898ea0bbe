import type { ComponentProps } from 'react';
import { GatherPixels } from '../../components/GatherPixels';
import { ArrowIcon } from '../../components/icons';
import { TextButton } from '../../components/TextButton';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useUser } from '../../stores/authStore';
import { usePreferences } from '../../stores/preferences';
import { useUiStore, wayTo } from '../../stores/uiStore';
import { BackButton } from '../BackButton';
import styles from './AwakenScreen.module.css';
import { creationLink } from './creationLink';

/** The choice of ways to get a new companion. */
export default function AwakenScreen() {
  const t = useT();
  const isSignedIn = useUser() !== null;
  const world = wayTo({ kind: 'world' });
  return (
    <div className={styles.screen}>
      <BackButton to={{ kind: 'home' }} />
      <div className={styles.tiles}>
        <h1>{t('Awaken a companion')}</h1>
        <MeetTile />
        <ChoiceTile
          {...world}
          title={t('Explore available companions')}
          onClick={() => {
            kez.track('world_browsed');
            world.onClick();
          }}
        >
          {t('Browse companions shared by others in World.')}
        </ChoiceTile>
        <ChoiceTile {...creationLink({ kind: 'add-character' })} title={t('Create new companion')}>
          {t("Design your AI's personality, voice, and appearance.")}
        </ChoiceTile>
        <ChoiceTile
          {...creationLink({ kind: 'add-character', importFirst: true })}
          title={t('Connect existing companion')}
        >
          {t('Import your companion from another platform.')}
        </ChoiceTile>
        {isSignedIn && (
          <TextButton
            className={styles.preferences}
            {...wayTo({ kind: 'juk-prefs', next: 'awaken' })}
          >
            {t('Update my preferences')}
          </TextButton>
        )}
      </div>
    </div>
  );
}

/** A tile to have the guide cast a companion. That needs an account and the hosted service. */
function MeetTile() {
  const t = useT();
  const isSignedIn = useUser() !== null;
  const isHosted = usePreferences((state) => state.ai_backend_kind !== 'local');
  const signIn = () =>
    useUiStore
      .getState()
      .openModal({ kind: 'sign-in', framingLabel: t('meet your unique companion') });
  const next = !isSignedIn
    ? { label: t('Sign In'), onClick: signIn }
    : isHosted
      ? { label: t('Begin'), ...wayTo({ kind: 'juk-meet' }) }
      : { label: t('Switch to Kez'), ...wayTo({ kind: 'credits', tab: 'kez' }) };
  const { label, ...way } = next;
  return (
    <button type="button" className={styles.way} data-first="" {...way}>
      <GatherPixels cycle="a" className={styles.creature} />
      <span>
        <b>{t('Meet my companion')}</b>
        {isSignedIn && !isHosted
          ? t("Match with a unique AI companion. This needs Kez's own AI.")
          : t('Match with a unique AI companion.')}
      </span>
      <span className={styles.begin}>{label}</span>
    </button>
  );
}

const ChoiceTile = ({ title, children, ...button }: ComponentProps<'button'>) => (
  <button {...button} type="button" className={styles.way}>
    <span>
      <b>{title}</b>
      {children}
    </span>
    <ArrowIcon />
  </button>
);
