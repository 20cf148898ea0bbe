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
  /** What the system's own bars leave of the page. */
  workArea: Rect;
  name: string;
  /** Her room has nothing in it yet. */
  isPlain: boolean;
}

/** The buttons beside her. They are pressed on the desktop, and hear of it from the host. */
export function HostDock({ workArea, name, isPlain }: HostDockProps) {
  const { deafened, offer } = useHost(({ dock }) => dock);
  const isNear = useHost(({ isNearDock }) => isNearDock);
  const t = useT();
  const [isAsking, setAsking] = useFor(false);
  const [caption, setCaption] = useFor<string | null>(null);
  const [pressed, setPressed] = useFor<DockAction | null>(null);
  const [isRecent, notePress] = useMoment(AWAKE_MS);

  const press = useEffectEvent((id: DockAction) => {
    setPressed(id, PRESSED_MS);
    notePress();
    const asks = id === 'moveout' && !isAsking;
    setAsking(asks, CONFIRM_MS);
    if (asks) return;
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

/** A value that goes back to the first one after a while. */
function useFor<T>(first: T): [T, (value: T, ms: number) => void] {
  const [now, setNow] = useState({ value: first, ms: 0 });
  useEffect(() => {
    if (now.ms === 0) return;
    const timer = setTimeout(setNow, now.ms, { value: first, ms: 0 });
    return () => clearTimeout(timer);
  }, [now, first]);
  return [now.value, (value, ms) => setNow({ value, ms })];
}

/** Where a button is when it isn't pressed, which makes it smaller. */
function boxOf(button: HTMLElement): DockButton {
  const { x, y, width, height } = button.getBoundingClientRect();
  const [w, h] = [button.offsetWidth, button.offsetHeight];
  const id = button.dataset.dock as DockAction;
  return { id, x: x + (width - w) / 2, y: y + (height - h) / 2, w, h };
}

/** Sends the host the places of the buttons, since it receives the clicks on them. */
function useButtonBoxes(dock: RefObject<HTMLElement | null>): void {
  const told = useRef<DockButton[]>([]);
  const sendButtonBoxes = useEffectEvent(() => {
    const buttons = [...(dock.current?.querySelectorAll<HTMLElement>('[data-dock]') ?? [])];
    const boxes = buttons.map(boxOf);
    const isSame = (box: DockButton, i: number) =>
      box.id === told.current[i]?.id && isSameBox(box, told.current[i]);
    if (boxes.length === told.current.length && boxes.every(isSame)) return;
    told.current = boxes;
    roomHost.setDock(boxes);
  });
  useEffect(() => sendButtonBoxes());
  useEffect(() => {
    // A font that comes late makes them wider.
    const observer = new ResizeObserver(() => sendButtonBoxes());
    if (dock.current) observer.observe(dock.current);
    return () => {
      observer.disconnect();
      told.current = [];
      roomHost.setDock(null);
    };
  }, [dock]);
}
