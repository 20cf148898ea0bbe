import { type SyntheticEvent, useEffect, useState } from 'react';
import { MAX_COMPANION_SLOTS } from '#shared/character';
import type { UserConfig } from '#shared/config';
import { kez } from '../app/kez';
import { useHomeCompanions } from '../home/party';
import { useT } from '../i18n/lang';
import { useDataStore } from '../stores/dataStore';
import { useUiStore } from '../stores/uiStore';
import { AvatarButton } from './AvatarButton';
import styles from './IconRail.module.css';
import { CompassIcon, PlusIcon, RosterIcon, SettingsIcon, StarIcon } from './icons';
import { RailButton } from './RailButton';

/** The way to every screen, and the faces of the user's companions. */
export function IconRail() {
  const t = useT();
  const { view, homeTab, navigate, setHomeTab } = useUiStore();
  const summons = useDataStore((state) => state.summons);
  const party = useHomeCompanions();
  const backend = useBackendKind();
  const { tip, watch } = useTip();

  const atHome = ['home', 'character', 'add-character'].includes(view.kind);
  const shown =
    view.kind === 'character'
      ? view.id
      : view.kind === 'chat' || view.kind === 'voice-call'
        ? view.characterId
        : null;
  const openTab = (tab: typeof homeTab) => {
    setHomeTab(tab);
    navigate({ kind: 'home' });
  };

  return (
    <nav className={styles.rail} aria-label={t('Primary')} {...watch}>
      <RailButton
        title={t('Home')}
        active={atHome && homeTab === 'home'}
        onClick={() => openTab('home')}
        dataTutorial="rail-home"
      >
        <RosterIcon />
      </RailButton>
      <RailButton
        title={t('World')}
        active={atHome && homeTab === 'world'}
        onClick={() => openTab('world')}
      >
        <CompassIcon />
      </RailButton>
      <hr className={styles.divider} />
      <div className={styles.party}>
        {party.map((companion) => {
          const summon = summons[companion.id]?.kind;
          return (
            <AvatarButton
              key={companion.id}
              characterId={companion.id}
              characterName={companion.name}
              portraitImage={companion.portrait_image}
              active={shown === companion.id}
              summoned={summon === 'online' || summon === 'connecting'}
              activity={summon === 'online' ? 'game' : null}
              onClick={() => navigate({ kind: 'chat', characterId: companion.id })}
            />
          );
        })}
        {party.length < MAX_COMPANION_SLOTS && (
          <RailButton
            title={t('Awaken')}
            label={t('Awaken a companion')}
            active={view.kind === 'awaken' || view.kind === 'add-character'}
            onClick={() => navigate({ kind: 'awaken' })}
          >
            <PlusIcon />
          </RailButton>
        )}
      </div>
      {backend && (
        <RailButton
          title={t('Playtime')}
          active={view.kind === 'credits'}
          onClick={() => navigate({ kind: 'credits' })}
        >
          <StarIcon />
        </RailButton>
      )}
      <RailButton
        title={t('Settings')}
        active={view.kind === 'settings'}
        onClick={() => navigate({ kind: 'settings' })}
      >
        <SettingsIcon size={22} />
      </RailButton>
      {tip && (
        <div role="tooltip" className={styles.tip} style={{ top: tip.y }}>
          {tip.label}
        </div>
      )}
    </nav>
  );
}

/** The name beside whichever button is under the pointer or has the focus. */
function useTip() {
  const [tip, setTip] = useState<{ label: string; y: number } | null>(null);
  const show = ({ target }: SyntheticEvent) => {
    const button = (target as Element).closest<HTMLElement>('[data-tip]');
    if (!button?.dataset.tip) return setTip(null);
    const { top, height } = button.getBoundingClientRect();
    setTip({ label: button.dataset.tip, y: top + height / 2 });
  };
  const hide = () => setTip(null);
  return {
    tip,
    watch: {
      onPointerOver: show,
      onFocus: show,
      onPointerLeave: hide,
      onBlur: hide,
      onClick: hide,
    },
  };
}

/** Whose model answers: the hosted service or the user's own; unknown until the first word of it. */
function useBackendKind() {
  const [kind, setKind] = useState<UserConfig['ai_backend_kind']>();
  useEffect(() => {
    const stop = kez.onAiBackendKindChanged((change) => setKind(change.kind));
    kez.getConfig().then(
      (config) => setKind((known) => known ?? config.ai_backend_kind),
      () => {},
    );
    return stop;
  }, []);
  return kind;
}
