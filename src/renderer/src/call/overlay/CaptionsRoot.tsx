import { useEffect, useMemo, useState } from 'react';
import type { ShownOverlay } from '#shared/calls';
import { clamp } from '#shared/numbers';
import { useT } from '../../i18n/lang';
import { withLabel } from '../../i18n/sentences';
import { kez } from '../../link/kez';
import { SpokenLine } from '../screens/SpokenLine';
import styles from './CaptionsRoot.module.css';
import { Corners } from './Corners';
import { capacityOf, captionChunks, readingMs } from './captionChunks';
import { followDrag } from './drag';
import { useOverlayState } from './useOverlayState';

// Distinguishes this window from the main one in a list of windows to share.
document.title = 'Kez captions';

const INSET = 8;
const PADDING = { across: 14, down: 10 };
const LINGER_MS = 1500;

/** The captions window. Shows the spoken lines in pieces that are easy to read. */
export function Root() {
  const t = useT();
  const state = useOverlayState();
  const [{ editing, fontSize }, setInfo] = useState({ editing: false, fontSize: 18 });
  useEffect(() => {
    const load = () => kez.avatarCaptionGet().then(setInfo, () => {});
    void load();
    return kez.onAvatarCaptionEditState(load);
  }, []);
  const { width, height } = useWindowSize();
  const chunk = useChunk(state ? lineOf(state) : '', {
    isSpeaking: state?.participants.some(({ speaking }) => speaking) ?? false,
    capacity: capacityOf(
      Math.max(40, width - 2 * (INSET + PADDING.across)),
      Math.max(20, height - 2 * (INSET + PADDING.down)),
      fontSize,
    ),
  });
  const text = chunk || (editing ? t('Captions appear here') : '');
  const changeFont = (step: 1 | -1) => () =>
    kez.avatarCaptionFont(step).then((fontSize) => setInfo({ editing, fontSize }));
  const move = (phase: 'move' | 'end') => (dx: number, dy: number) =>
    void kez.avatarCaptionMove({ phase, dx, dy });
  return (
    <div
      className={styles.box}
      data-editing={editing || undefined}
      style={{ fontSize }}
      onPointerDown={(event) => {
        if (!editing) return;
        void kez.avatarCaptionMove({ phase: 'start' });
        followDrag(event, { onMove: move('move'), onEnd: move('end') });
      }}
    >
      {text && (
        <SpokenLine key={text} className={styles.text}>
          {text}
        </SpokenLine>
      )}
      {editing && (
        <>
          <fieldset className={styles.sizes} onPointerDown={(event) => event.stopPropagation()}>
            <button type="button" aria-label={t('Smaller text')} onClick={changeFont(-1)}>
              A−
            </button>
            <button type="button" aria-label={t('Larger text')} onClick={changeFont(1)}>
              A+
            </button>
          </fieldset>
          <Corners
            onPull={({ width, height }, anchor, commit) => {
              void kez.avatarCaptionResize({
                width: clamp(width, 160, 1600),
                height: clamp(height, 60, 800),
                anchor,
                commit,
              });
            }}
          />
        </>
      )}
    </div>
  );
}

function useWindowSize() {
  const [size, setSize] = useState({ width: innerWidth, height: innerHeight });
  useEffect(() => {
    const update = () => setSize({ width: innerWidth, height: innerHeight });
    addEventListener('resize', update);
    return () => removeEventListener('resize', update);
  }, []);
  return size;
}

/** Returns the latest line, with the speaker's name in a group. */
function lineOf({ participants, lastSpoken, lastSpokenId }: ShownOverlay): string {
  const speaker = participants.length > 1 && participants.find(({ id }) => id === lastSpokenId);
  return speaker && lastSpoken ? withLabel(speaker.name, lastSpoken) : (lastSpoken ?? '');
}

/** Returns the current piece of a line while it is spoken, and '' soon afterwards. */
function useChunk(
  line: string,
  { isSpeaking, capacity }: { isSpeaking: boolean; capacity: number },
) {
  const chunks = useMemo(() => captionChunks(line, capacity), [line, capacity]);
  const [position, setPosition] = useState({ line, index: 0 });
  const index = position.line === line ? position.index : 0;
  const chunk = chunks[index] ?? '';
  const [isOver, setOver] = useState(true);
  useEffect(() => {
    if (!isSpeaking || index >= chunks.length - 1) return;
    const timer = setTimeout(() => setPosition({ line, index: index + 1 }), readingMs(chunk));
    return () => clearTimeout(timer);
  }, [isSpeaking, index, chunks, chunk, line]);
  useEffect(() => {
    if (isSpeaking) {
      setOver(false);
      return;
    }
    const timer = setTimeout(() => setOver(true), LINGER_MS);
    return () => clearTimeout(timer);
  }, [isSpeaking]);
  return isOver ? '' : chunk;
}
