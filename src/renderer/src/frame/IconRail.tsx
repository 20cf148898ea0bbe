import { MAX_COMPANION_SLOTS } from '#shared/limits';
import { useVoiceStore } from '../call/controller/voiceStore';
import { AvatarButton } from '../components/AvatarButton';
import { CompassIcon, PlusIcon, RosterIcon, SettingsIcon, StarIcon } from '../components/icons';
import { KEYS } from '../components/keys';
import { useT } from '../i18n/lang';
import { useDataStore } from '../stores/dataStore';
import { useHomeCompanions } from '../stores/party';
import { isGoingOn, usePlaying } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { UpdateRailButton } from '../updates/UpdateRailButton';
import { prefetch } from '../world/browseStore';
import styles from './IconRail.module.css';
import { RailButton } from './RailButton';

/** The rail with buttons for all screens, and the user's companions. */
export function IconRail() {
  const t = useT();
  const kind = useUiStore(({ view }) => view.kind);
  const shown = useUiStore(({ view }) => ('characterId' in view ? view.characterId : null));
  const { navigate } = useUiStore.getState();
  const plays = usePlaying((state) => state.plays);
  const party = useHomeCompanions();
  const onCall = useVoiceStore((state) => state.participants);
  const isKnown = useDataStore(({ loading }) => !loading) || party.length > 0;

  return (
    <nav className={styles.rail} aria-label={t('Primary')}>
      <RailButton
        title={t('Home')}
        active={kind === 'home'}
        onClick={() => navigate({ kind: 'home' })}
        dataTutorial="rail-home"
      >
        <RosterIcon />
      </RailButton>
      <RailButton
        title={t('World')}
        active={kind === 'world'}
        onApproach={prefetch}
        onClick={() => navigate({ kind: 'world' })}
      >
        <CompassIcon />
      </RailButton>
      <hr className={styles.divider} />
      <div className={styles.party}>
        {party.map((companion, at) => {
          const stage = plays.find(
            (play) => play.characterId === companion.id && isGoingOn(play),
          )?.stage;
          return (
            <AvatarButton
              key={companion.id}
              characterId={companion.id}
              characterName={companion.name}
              portraitImage={companion.portrait_image}
              active={shown === companion.id}
              summoned={stage !== undefined}
              activity={onCall.includes(companion.id) ? 'call' : stage === 'on' ? 'game' : null}
              keys={KEYS.companion(at + 1)}
              onClick={() => navigate({ kind: 'chat', characterId: companion.id })}
            />
          );
        })}
        {isKnown && party.length < MAX_COMPANION_SLOTS && (
          <RailButton
            title={t('Awaken')}
            label={t('Awaken a companion')}
            active={kind === 'awaken' || kind === 'add-character'}
            onClick={() => navigate({ kind: 'awaken' })}
          >
            <PlusIcon />
          </RailButton>
        )}
      </div>
      <RailButton
        title={t('Playtime')}
        active={kind === 'credits'}
        onClick={() => navigate({ kind: 'credits' })}
      >
        <StarIcon />
      </RailButton>
      <RailButton
        title={t('Settings')}
        active={kind === 'settings'}
        keys={KEYS.settings}
        onClick={() => navigate({ kind: 'settings' })}
      >
        <SettingsIcon />
      </RailButton>
      <UpdateRailButton />
    </nav>
  );
}
