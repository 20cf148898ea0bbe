import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type Message, msg } from '#shared/i18n/message';
import { Button } from '../../components/Button';
import { ClickIcon, MonitorIcon } from '../../components/icons';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import styles from './LiveCard.module.css';
import { canMinimizeOthers, minimizeOthers, system } from './otherWindows';
import { liveHintDone } from './profileFlags';

/** How to show the desktop on each system. */
const INSTRUCTIONS: Record<typeof system, Message> = {
  windows: msg('Press Win+D to show your desktop any time.'),
  mac: msg('Press F11 to show your desktop any time. On a laptop keyboard, press fn+F11.'),
  linux: msg('Minimize your windows to show your desktop.'),
};

export type LiveCardEnd = 'dismissed' | 'minimized' | 'show_desktop';

interface LiveCardProps {
  characterId: string;
  name: string;
  /** Where the card is: beside the companion at the end of the film, or in the window. */
  surface: 'intro_end' | 'app_window';
  onDone: (end: LiveCardEnd) => void;
}

/** Explains once that the companion now lives behind all windows, and how to see her. */
export function LiveCard({ characterId, name, surface, onDone }: LiveCardProps) {
  const t = useT();
  const [isBusy, setBusy] = useState(false);
  const isDone = useRef(false);
  const track = (action: 'shown' | LiveCardEnd) =>
    kez.track('kezlink_live_hint', { character_id: characterId, action, surface, os: system });

  const finish = (end: LiveCardEnd) => {
    if (isDone.current) return;
    isDone.current = true;
    liveHintDone.set();
    track(end);
    onDone(end);
  };
  const trackShown = useEffectEvent(() => track('shown'));
  const onVisibility = useEffectEvent(() => {
    if (document.hidden) finish('show_desktop');
  });
  useEffect(() => {
    trackShown();
    const listener = () => onVisibility();
    document.addEventListener('visibilitychange', listener);
    return () => document.removeEventListener('visibilitychange', listener);
  }, []);

  const isAside = surface === 'intro_end';
  return (
    <ModalShell
      title={t('{name} lives on your desktop now', { name })}
      width={isAside ? 384 : 480}
      tier="stacked"
      aside={isAside}
      escClose={false}
    >
      <p className={styles.lead}>
        {t('{name} is part of your wallpaper, so open windows cover the room.', { name })}
      </p>
      <ul className={styles.ways}>
        <li>
          <MonitorIcon />
          {t(INSTRUCTIONS[system])}
        </li>
        <li>
          <ClickIcon />
          {t('Click {name} for a quick hello. Double-click to open your chat.', { name })}
        </li>
      </ul>
      <ModalFooter>
        {canMinimizeOthers && (
          <Button
            kind="secondary"
            busy={isBusy}
            onClick={async () => {
              setBusy(true);
              await minimizeOthers('live_card');
              finish('minimized');
            }}
          >
            {system === 'mac' ? t('Hide other apps') : t('Minimize other windows')}
          </Button>
        )}
        <Button disabled={isBusy} onClick={() => finish('dismissed')}>
          {t('Got it')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
