import { setRoomTime } from '#shared/rooms/edits';
import { Button } from '../components/Button';
import { FloatBar } from '../components/FloatBar';
import { CheckIcon, CloseIcon } from '../components/icons';
import { useT } from '../i18n/lang';
import { AutoIcon, DayIcon, DuskIcon, NightIcon, UndoIcon } from '../room/icons';
import { edit, requestClose, saveRoom, undoEdit, useEditorStore, useRoom } from './editorStore';
import { canUndo, isDirty } from './history';
import styles from './TopBar.module.css';

const TIMES = [
  { time: 'auto', label: 'Auto', Icon: AutoIcon },
  { time: 'day', label: 'Daytime', Icon: DayIcon },
  { time: 'dusk', label: 'Dusk', Icon: DuskIcon },
  { time: 'night', label: 'Night', Icon: NightIcon },
] as const;

/** The time of day, and actions for the whole room. */
export function TopBar() {
  return (
    <div className={styles.top}>
      <TimeOfDay />
      <Actions />
    </div>
  );
}

function TimeOfDay() {
  const t = useT();
  const { state } = useRoom();
  return (
    <FloatBar role="radiogroup" size="md" aria-label={t('Time of day')}>
      {TIMES.map(({ time, label, Icon }) => (
        <label key={time} className={styles.time} data-tip={t(label)}>
          <input
            type="radio"
            name="room-time"
            aria-label={t(label)}
            checked={state.time === time}
            onChange={() => edit((room) => setRoomTime(room, time))}
          />
          <Icon />
          {state.time === time && <span aria-hidden="true">{t(label)}</span>}
        </label>
      ))}
    </FloatBar>
  );
}

function Actions() {
  const t = useT();
  const isSaving = useEditorStore(({ saving }) => saving === 'saving');
  const hasPast = useEditorStore(({ history }) => history !== null && canUndo(history));
  const dirty = useEditorStore(({ history }) => history !== null && isDirty(history));
  return (
    <FloatBar size="md" aria-label={t('Room')}>
      <Button
        kind="quiet"
        icon={<UndoIcon />}
        aria-label={t('Undo')}
        disabled={!hasPast}
        onClick={undoEdit}
      />
      <Button
        kind={dirty ? 'primary' : 'quiet'}
        icon={!dirty && !isSaving && <CheckIcon size={16} />}
        disabled={!dirty || isSaving}
        onClick={() => void saveRoom()}
      >
        {isSaving ? t('Saving…') : dirty ? t('Save') : t('Saved')}
      </Button>
      <Button kind="quiet" icon={<CloseIcon />} aria-label={t('Close')} onClick={requestClose} />
    </FloatBar>
  );
}
