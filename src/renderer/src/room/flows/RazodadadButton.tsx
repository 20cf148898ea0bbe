import { useEffect, useEffectEvent } from 'react';
import { Button } from '../../components/Button';
import { KezlinkIcon } from '../../components/icons';
import { onSingleClick } from '../../components/onSingleClick';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useHasRooms, useResident } from '../../stores/kezlinkStore';
import { usePlayOf } from '../../stores/playing';
import { useUiStore } from '../../stores/uiStore';
import { useIsFirstMoment } from '../../tour/firstMomentStore';
import { useIsTouring } from '../../tour/tutorialStore';
import { useRoomTourStore } from '../tour/tourOffer';
import { useFlowStore } from './flowStore';
import { openKezlink } from './moves';
import { introSeen } from './profileFlags';
import styles from './RazodadadButton.module.css';
import { noteTipShown, retireTip, useTipRetired } from './tip';

interface RazodadadButtonProps {
  characterId: string;
  name: string;
}

/** The button that opens the companion's room on the desktop. */
export function RazodadadButton({ characterId, name }: RazodadadButtonProps) {
  const t = useT();
  const hasRooms = useHasRooms();
  const isOnDesktop = useResident() === characterId;
  const isTipDue = useIsTipDue(characterId);
  if (!hasRooms) return null;
  const track = (action: 'shown' | 'opened' | 'dismissed') =>
    kez.track('feature_tip', { target: 'razodadad', action, character_id: characterId });
  return (
    <div className={styles.place}>
      <Button
        kind={isOnDesktop ? 'soft' : 'quiet'}
        icon={<KezlinkIcon />}
        aria-label={t('RazodAdad (beta)')}
        aria-pressed={isOnDesktop}
        data-tutorial="kezlink-btn"
        onClick={onSingleClick(() => {
          if (isTipDue) track('opened');
          void openKezlink(characterId, 'button');
        })}
      />
      {isTipDue && (
        <Tip
          name={name}
          onShown={() => track('shown')}
          onDismiss={() => {
            track('dismissed');
            retireTip();
          }}
        />
      )}
    </div>
  );
}

/** Whether to show the tip: the user doesn't know the button, and nothing else is going on. */
function useIsTipDue(characterId: string): boolean {
  const isRetired = useTipRetired();
  const resident = useResident();
  const isInChat = useUiStore(({ view, modal }) => view.kind === 'chat' && !modal);
  const isPlaying = usePlayOf(characterId) !== undefined;
  const isTouring = useIsTouring();
  const isFirstMoment = useIsFirstMoment();
  const isInTour = useRoomTourStore(({ tour }) => tour !== null);
  const isInFlow = useFlowStore(
    ({ isMoving, intro, liveHint, desktopHint }) =>
      isMoving || Boolean(intro ?? liveHint ?? desktopHint),
  );
  const isKnown = isRetired || resident !== null || introSeen.isSet();
  const isBusy = isTouring || isFirstMoment || isInTour || isInFlow || isPlaying;
  return !isKnown && isInChat && !isBusy;
}

interface TipProps {
  name: string;
  onShown: () => void;
  onDismiss: () => void;
}

function Tip({ name, onShown, onDismiss }: TipProps) {
  const t = useT();
  const reportShown = useEffectEvent(onShown);
  useEffect(() => {
    if (noteTipShown()) reportShown();
  }, []);
  return (
    <aside className={styles.tip} aria-label={t('RazodAdad (beta)')}>
      <KezlinkIcon />
      <div>
        <strong>
          {t('RazodAdad (beta)')} <small>{t('NEW')}</small>
        </strong>
        <p>{t('{name} can move onto your desktop and live on your wallpaper.', { name })}</p>
        <Button kind="secondary" size="sm" onClick={onDismiss}>
          {t('Got it')}
        </Button>
      </div>
    </aside>
  );
}
