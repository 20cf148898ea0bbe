import { useRef, useState } from 'react';
import { OVERLAY_ROOM, type ShownOverlay } from '#shared/calls';
import { clamp } from '#shared/numbers';
import {
  CaptionsIcon,
  CheckIcon,
  MicIcon,
  MicOffIcon,
  MoveIcon,
  PencilIcon,
  ScreenShareOffIcon,
  StopIcon,
} from '../../components/icons';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { Corners } from './Corners';
import { followDrag } from './drag';
import styles from './OverlayRoot.module.css';
import { OverlayTile } from './OverlayTile';
import { useOverlayPointer } from './useOverlayPointer';
import { useOverlayState } from './useOverlayState';

// Distinguishes this window from the main one in a list of windows to share.
document.title = 'Kez avatar overlay';

const clampSize = (size: number) => clamp(Math.round(size), 48, 1024);

/** The overlay window. Shows only the companions' faces until the pointer is over it. */
export function Root() {
  const state = useOverlayState();
  return state && <Overlay state={state} />;
}

function Overlay({ state }: { state: ShownOverlay }) {
  const { participants, cameras } = state;
  const [isEditing, setEditing] = useState(false);
  const tools = useRef<HTMLDivElement>(null);
  const { isOver, pointerHandlers } = useOverlayPointer(tools, isEditing);

  function toggleEditing() {
    setEditing(!isEditing);
    void kez.avatarOverlayEditing(!isEditing);
  }
  return (
    <div className={styles.overlay}>
      <div className={styles.row} data-editing={isEditing || undefined}>
        {participants.map((participant) => (
          <OverlayTile
            key={participant.id}
            participant={participant}
            isEditing={isEditing}
            camera={cameras[participant.id]}
          />
        ))}
        {isEditing && (
          <Corners
            onPull={({ width, height }, anchor, commit) => {
              const { gap, side, top } = OVERLAY_ROOM;
              const row = width - 2 * side - gap * (participants.length - 1);
              void kez.avatarOverlayResize({
                width: clampSize(row / participants.length),
                size: clampSize(height - top),
                anchor,
                commit,
              });
            }}
          />
        )}
      </div>
      {isOver && (
        <div ref={tools} className={styles.tools} {...pointerHandlers}>
          <Tools state={state} isEditing={isEditing} onEdit={toggleEditing} />
        </div>
      )}
    </div>
  );
}

interface ToolsProps {
  state: ShownOverlay;
  isEditing: boolean;
  onEdit: () => void;
}

function Tools({ state, isEditing, onEdit }: ToolsProps) {
  const { onCall, sharing, muted, captionsOn } = state;
  const t = useT();
  const move = (phase: 'move' | 'end') => (dx: number, dy: number) =>
    void kez.avatarOverlayMove({ phase, dx, dy });
  return (
    <>
      <button
        type="button"
        data-on={isEditing || undefined}
        aria-label={isEditing ? t('Done') : t('Edit')}
        onClick={onEdit}
      >
        {isEditing ? <CheckIcon size={14} /> : <PencilIcon size={13} />}
      </button>
      <button
        type="button"
        aria-label={t('Hold to move')}
        onPointerDown={(event) => {
          void kez.avatarOverlayMove({ phase: 'start' });
          followDrag(event, { onMove: move('move'), onEnd: move('end') });
        }}
      >
        <MoveIcon size={14} />
      </button>
      {onCall && (
        <>
          <button
            type="button"
            data-on={muted || undefined}
            aria-label={muted ? t('Unmute') : t('Mute')}
            onClick={() => kez.avatarOverlayMuteToggle()}
          >
            {muted ? <MicOffIcon size={14} /> : <MicIcon size={14} />}
          </button>
          <button
            type="button"
            aria-label={t('Interrupt')}
            onClick={() => kez.avatarOverlayInterrupt()}
          >
            <StopIcon size={10} />
          </button>
          <button
            type="button"
            data-on={captionsOn || undefined}
            aria-label={captionsOn ? t('Hide captions') : t('Show captions')}
            onClick={() => kez.avatarOverlayCaptionsToggle()}
          >
            <CaptionsIcon size={14} />
          </button>
        </>
      )}
      {sharing && (
        <button
          type="button"
          aria-label={t('Stop sharing')}
          onClick={() => kez.avatarOverlayStopSharing()}
        >
          <ScreenShareOffIcon size={14} />
        </button>
      )}
    </>
  );
}
