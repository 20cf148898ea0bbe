import { createContext, type ReactNode, use, useId } from 'react';
import { createPortal } from 'react-dom';
import { HoverTip } from '../../components/HoverTip';
import { InfoIcon } from '../../components/icons';
import { SaveBar } from '../../components/SaveBar';
import { useT } from '../../i18n/lang';
import type { RowKey } from '../access';
import { useProfile } from '../profile';
import styles from './EditorBlock.module.css';
import type { Editor } from './useEditor';

/** The element at the foot of the page that holds the save bars of a tab. */
export const EditorFoot = createContext<HTMLElement | null>(null);

interface EditorBlockProps {
  row: RowKey;
  label: string;
  tip?: string;
  /** Content at the right of the label, such as a choice of modes. */
  beside?: ReactNode;
  editor: Omit<Editor<never>, 'value' | 'change'>;
  /** Replace "Save to apply, or discard.", "Save" and "Saving…". */
  hint?: string;
  saveLabel?: string;
  busyLabel?: string;
  saveDisabled?: boolean;
  children: ReactNode;
}

/** A row with fields to edit something of the companion directly. */
export function EditorBlock({
  row,
  label,
  tip,
  beside,
  editor,
  children,
  ...bar
}: EditorBlockProps) {
  const t = useT();
  const { trackTip } = useProfile();
  const id = useId();
  const foot = use(EditorFoot);
  return (
    <section className={styles.block} aria-labelledby={id} data-row={row}>
      <header className={styles.header}>
        <h2 id={id}>
          {tip ? (
            <HoverTip text={tip} onOpen={() => trackTip(row)}>
              {label} <InfoIcon size={14} />
            </HoverTip>
          ) : (
            label
          )}
        </h2>
        {beside}
      </header>
      {children}
      {foot &&
        createPortal(
          <SaveBar
            what={label}
            dirty={editor.dirty}
            busy={editor.busy}
            saved={editor.saved}
            error={editor.error}
            hint={bar.hint ?? t('Save to apply, or discard.')}
            saveLabel={bar.saveLabel ?? t('Save')}
            busyLabel={bar.busyLabel ?? t('Saving…')}
            saveDisabled={bar.saveDisabled}
            onSave={() => void editor.save()}
            onDiscard={editor.discard}
          />,
          foot,
        )}
    </section>
  );
}
