import {
  type CSSProperties,
  type RefObject,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import type { PopupAction, StartupPopup } from '#shared/ipc/program';
import { Button } from '../components/Button';
import { CloseIcon } from '../components/icons';
import { useModality } from '../components/modality';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { runChatgptPlan } from '../playtime/chatgptPlan';
import { isDialogOpen } from '../tour/calm';
import styles from './PopupCard.module.css';

const POPUP_LOAD_TIMEOUT_MS = 20_000;
const POPUP_ACTION_ARM_MS = 500;

const ACTIONS: Record<PopupAction, () => Promise<void>> = { 'chatgpt-plan': runChatgptPlan };

/** Below all dialogs, because they are more important. */
const LAYER = 900;

interface PopupCardProps {
  popup: StartupPopup;
  /** The popup may still appear. */
  isWelcome: boolean;
  onClose: () => void;
}

/** Loads the popup's page hidden, and shows it after the main process has checked it. */
export default function PopupCard({ popup, isWelcome, onClose }: PopupCardProps) {
  const { id, url, width, height } = popup;
  const t = useT();
  const scrim = useRef<HTMLDivElement>(null);
  const [phase, setPhase] = useState<'loading' | 'loaded' | 'shown'>('loading');
  const isShown = phase === 'shown';

  const giveUp = useEffectEvent(onClose);
  useEffect(() => {
    if (phase !== 'loading') return;
    if (!isWelcome) return giveUp();
    const timer = setTimeout(() => giveUp(), POPUP_LOAD_TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, [phase, isWelcome]);

  async function onLoad() {
    if (phase !== 'loading') return;
    if (isDialogOpen()) return onClose();
    // The main process now counts it as shown, so don't give up any more.
    setPhase('loaded');
    const isSound = await kez.startupPopupLoaded(id).catch(() => false);
    if (isSound) setPhase('shown');
    else onClose();
  }

  return createPortal(
    // biome-ignore lint/a11y/noStaticElementInteractions: Escape does the same for the keyboard
    <div
      ref={scrim}
      className={styles.scrim}
      data-shown={isShown}
      style={{ zIndex: LAYER }}
      onMouseDown={(event) => {
        if (event.target === event.currentTarget) onClose();
      }}
    >
      <div
        className={styles.card}
        data-sized={width !== undefined}
        style={{ '--width': width, '--height': height } as CSSProperties}
        {...(isShown && { role: 'dialog', 'aria-modal': true, 'aria-label': t('Announcement') })}
        tabIndex={-1}
      >
        {isShown && <CloseButton scrim={scrim} onClose={onClose} />}
        <iframe
          className={styles.page}
          src={url}
          title={t('Announcement')}
          sandbox="allow-popups"
          referrerPolicy="no-referrer"
          onLoad={onLoad}
        />
      </div>
    </div>,
    document.body,
  );
}

interface CloseButtonProps {
  scrim: RefObject<HTMLDivElement | null>;
  onClose: () => void;
}

/** The close button. While it is mounted, Escape and the page's own buttons also close the card. */
function CloseButton({ scrim, onClose }: CloseButtonProps) {
  const t = useT();
  useModality(scrim, LAYER, onClose);

  const onEscape = useEffectEvent(() => {
    if (!scrim.current?.inert) onClose();
  });
  const onAction = useEffectEvent((action: PopupAction) => {
    onClose();
    void ACTIONS[action]();
  });
  useEffect(() => {
    // Ignore clicks that were meant for the content below.
    const armedAt = performance.now() + POPUP_ACTION_ARM_MS;
    const stops = [
      kez.onStartupPopupEscape(() => onEscape()),
      kez.onStartupPopupAction((action) => {
        if (performance.now() >= armedAt) onAction(action);
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);

  return (
    <div className={styles.close}>
      <Button kind="secondary" icon={<CloseIcon />} aria-label={t('Close')} onClick={onClose} />
    </div>
  );
}
