import { type ReactNode, type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { DockAction, DockButton } from '#shared/entrance/dock';
import type { Rect } from '#shared/entrance/rect';
import { Button } from '../../components/Button';
import { FloatBar } from '../../components/FloatBar';
import { useMoment } from '../../components/useMoment';
import { type Translate, useT } from '../../i18n/lang';
import { BrushIcon, BubbleIcon, BubbleOffIcon, MoveOutIcon } from '../icons';
import styles from './HostDock.module.css';
import { isSameBox, useHost } from './hostStore';
import { roomHost } from './roomHost';

const PRESSED_MS = 180;
const AWAKE_MS = 1200;
const CONFIRM_MS = 4000;
const CAPTION_MS = 2600;
const LATER_CAPTION_MS = 5000;

interface HostDockProps {
  /** The part of the page that isn't covered by the system's bars. */
  workArea: Rect;
  name: string;
  /** The room is still empty. */
  isPlain: boolean;
}

/**
 * The buttons beside the companion. The host receives the clicks on the desktop, and passes them
 * on.
 */
export function HostDock({ workArea, name, isPlain }: HostDockProps) {
  const { deafened, offer } = useHost(({ dock }) => dock);
  const isNear = useHost(({ isNearDock }) => isNearDock);
  const t = useT();
  const [isAsking, setAsking] = useTemporaryValue(false);
  const [caption, setCaption] = useTemporaryValue<string | null>(null);
  const [pressed, setPressed] = useTemporaryValue<DockAction | null>(null);
  const [isRecent, notePress] = useMoment(AWAKE_MS);

  const press = useEffectEvent((id: DockAction) => {
    setPressed(id, PRESSED_MS);
    notePress();
    const needsConfirmation = id === 'moveout' && !isAsking;
    setAsking(needsConfirmation, CONFIRM_MS);
    if (needsConfirmation) return;
    if (id !== 'moveout') {
      const text = captionOf(t, id, deafened, isPlain);
      setCaption(text, id === 'later' ? LATER_CAPTION_MS : CAPTION_MS);
    }
    roomHost.dockAction(id);
  });
  useEffect(() => roomHost.onDockPress((id) => press(id)), []);

  const dock = useRef<HTMLDivElement>(null);
  useButtonBoxes(dock);

  const isOffering = offer !== 'none';
  const isAwake = isNear || isAsking || caption !== null || isOffering || isRecent;
  const button = (id: DockAction, icon: ReactNode) => ({
    ...({ icon, size: 'sm', tabIndex: -1, 'data-dock': id } as const),
    'data-dock-pressed': pressed === id || undefined,
  });
  return (
    <div
      className={styles.corner}
      style={{ left: workArea.x, top: workArea.y, width: workArea.w, height: workArea.h }}
    >
      <div ref={dock} className={styles.dock} data-dock-awake={isAwake ? 1 : 0}>
        {offer === 'prompt' && <p className={styles.question}>{questionOf(t, name, isPlain)}</p>}
        {!isOffering && caption && (
          <p key={caption} className={styles.caption} role="status">
            {caption}
          </p>
        )}
        <FloatBar size="sm" className={styles.bar} aria-label={t('Desktop room')}>
          {isOffering ? (
            <>
              <Button {...button('decorate', <BrushIcon size={14} />)}>
                {isPlain ? t('Set up together') : t('Decorate together')}
              </Button>
              <Button {...button('later', null)} kind="quiet">
                {t('Not now')}
              </Button>
            </>
          ) : (
            <>
              <Button
                {...button('edit', <BrushIcon size={15} />)}
                kind="quiet"
                aria-label={t('Edit room')}
              />
              <Button
                {...button(
                  'deafen',
                  deafened ? <BubbleOffIcon size={15} /> : <BubbleIcon size={15} />,
                )}
                kind="quiet"
                data-off={deafened || undefined}
                aria-label={deafened ? t('Turn idle lines on') : t('Mute idle lines')}
              />
              <Button
                {...button('moveout', <MoveOutIcon size={15} />)}
                kind={isAsking ? 'primary' : 'quiet'}
                aria-label={t('Move out')}
              >
                {isAsking && t('Move out?')}
              </Button>
            </>
          )}
        </FloatBar>
      </div>
    </div>
  );
}

function questionOf(t: Translate, name: string, isPlain: boolean): string {
  if (!name) return isPlain ? t('Set up the room together?') : t('Decorate the room together?');
  return isPlain
    ? t("Set up {name}'s room together?", { name })
    : t("Decorate {name}'s room together?", { name });
}

function captionOf(
  t: Translate,
  id: Exclude<DockAction, 'moveout'>,
  deafened: boolean,
  isPlain: boolean,
): string {
  if (id === 'deafen') return deafened ? t('Idle lines on') : t('Idle lines off');
  if (id !== 'later') return t('Opening the room editor');
  return isPlain
    ? t('Set up the room anytime with the brush.')
    : t('Decorate anytime with the brush.');
}

/** Returns a value that returns to the first one after a while. */
function useTemporaryValue<T>(first: T): [T, (value: T, ms: number) => void] {
  const [now, setNow] = useState({ value: first, ms: 0 });
  useEffect(() => {
    if (now.ms === 0) return;
    const timer = setTimeout(setNow, now.ms, { value: first, ms: 0 });
    return () => clearTimeout(timer);
  }, [now, first]);
  return [now.value, (value, ms) => setNow({ value, ms })];
}

/** Returns a button's normal box: a pressed one is drawn smaller. */
function boxOf(button: HTMLElement): DockButton {
  const { x, y, width, height } = button.getBoundingClientRect();
  const [w, h] = [button.offsetWidth, button.offsetHeight];
  const id = button.dataset.dock as DockAction;
  return { id, x: x + (width - w) / 2, y: y + (height - h) / 2, w, h };
}

/** Sends the positions of the buttons to the host, which receives their clicks. */
function useButtonBoxes(dock: RefObject<HTMLElement | null>): void {
  const sentBoxes = useRef<DockButton[]>([]);
  const sendButtonBoxes = useEffectEvent(() => {
    const buttons = [...(dock.current?.querySelectorAll<HTMLElement>('[data-dock]') ?? [])];
    const boxes = buttons.map(boxOf);
    const isSame = (box: DockButton, i: number) =>
      box.id === sentBoxes.current[i]?.id && isSameBox(box, sentBoxes.current[i]);
    if (boxes.length === sentBoxes.current.length && boxes.every(isSame)) return;
    sentBoxes.current = boxes;
    roomHost.setDock(boxes);
  });
  useEffect(() => sendButtonBoxes());
  useEffect(() => {
    // The buttons get wider when their font has loaded.
    const observer = new ResizeObserver(() => sendButtonBoxes());
    if (dock.current) observer.observe(dock.current);
    return () => {
      observer.disconnect();
      sentBoxes.current = [];
      roomHost.setDock(null);
    };
  }, [dock]);
}
