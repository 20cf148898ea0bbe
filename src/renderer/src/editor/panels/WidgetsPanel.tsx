import { useEffect, useRef, useState } from 'react';
import { addWidget, removeWidget } from '#shared/rooms/widgets/edits';
import {
  type RoomWidget,
  WIDGET_KINDS,
  WIDGET_MAX,
  type WidgetKind,
} from '#shared/rooms/widgets/widget';
import { Button } from '../../components/Button';
import { PlusIcon, TrashIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import { KindIcon } from '../../room/icons';
import { edit, selectWidget, useEditorStore, useRoom } from '../editorStore';
import { WidgetSettings } from './WidgetSettings';
import styles from './WidgetsPanel.module.css';

const KIND_NAMES = {
  clock: 'Clock',
  date: 'Date',
  text: 'Text',
  progress: 'Progress',
} as const satisfies Record<WidgetKind, string>;

/** A list of the clocks, dates and texts over the room. */
export function WidgetsPanel() {
  const t = useT();
  const { manifest, state } = useRoom();
  const { widgets = [] } = state;
  const selected = useEditorStore(({ widget }) => widget);
  const [isAdding, setAdding] = useState(false);
  // When a widget is selected in the room, close the list of kinds to add.
  const [lastSelected, setLastSelected] = useState(selected);
  if (selected !== lastSelected) {
    setLastSelected(selected);
    if (selected) setAdding(false);
  }
  const isFull = widgets.length >= WIDGET_MAX;
  const isEmpty = widgets.length === 0;

  function add(kind: WidgetKind) {
    const added = addWidget(manifest, state, kind);
    if (!added.id) return;
    edit(() => added.state);
    selectWidget(added.id);
  }
  return (
    <div className={styles.panel}>
      {!isEmpty && (
        <ul aria-label={t('On your desktop')} className={styles.widgets}>
          {widgets.map((widget) => (
            <WidgetRow key={widget.id} widget={widget} isOpen={widget.id === selected} />
          ))}
        </ul>
      )}
      {!isEmpty && !isFull && (
        <Button
          kind="quiet"
          fullWidth
          className={styles.add}
          icon={<PlusIcon size={16} />}
          aria-expanded={isAdding}
          onClick={() => {
            if (!isAdding) selectWidget(null);
            setAdding(!isAdding);
          }}
        >
          {t('Add')}
        </Button>
      )}
      {!isFull && (isAdding || isEmpty) && (
        // biome-ignore lint/a11y/useSemanticElements: a fieldset is for a form
        <div role="group" aria-label={t('Add')} className={styles.kinds}>
          {WIDGET_KINDS.map((kind) => (
            <button key={kind} type="button" className={styles.kind} onClick={() => add(kind)}>
              <KindIcon kind={kind} />
              {t(KIND_NAMES[kind])}
            </button>
          ))}
        </div>
      )}
      {isEmpty && <p className={styles.note}>{t('Drag them anywhere on your desktop.')}</p>}
    </div>
  );
}

/** A row for a widget. If selected, it shows the settings. */
function WidgetRow({ widget, isOpen }: { widget: RoomWidget; isOpen: boolean }) {
  const t = useT();
  const row = useRef<HTMLLIElement>(null);
  const wasShown = useRef(false);
  useEffect(() => {
    if (isOpen && wasShown.current) row.current?.scrollIntoView({ block: 'nearest' });
    wasShown.current = true;
  }, [isOpen]);
  return (
    <li ref={row}>
      <div className={styles.row} data-open={isOpen || undefined}>
        <Button
          kind="quiet"
          fullWidth
          icon={<KindIcon kind={widget.kind} size={16} />}
          aria-expanded={isOpen}
          onClick={() => selectWidget(isOpen ? null : widget.id)}
        >
          <span className={styles.name}>
            {(widget.kind === 'text' && widget.text) || t(KIND_NAMES[widget.kind])}
          </span>
        </Button>
        {isOpen && (
          <Button
            kind="quiet"
            icon={<TrashIcon size={16} />}
            aria-label={t('Remove')}
            onClick={() => {
              edit((room) => removeWidget(room, widget.id));
              selectWidget(null);
            }}
          />
        )}
      </div>
      {isOpen && <WidgetSettings widget={widget} name={t(KIND_NAMES[widget.kind])} />}
    </li>
  );
}
