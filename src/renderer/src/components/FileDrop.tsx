import { type DragEvent, type ReactNode, useRef, useState } from 'react';
import styles from './FileDrop.module.css';
import { UploadIcon } from './icons';

interface FileDropProps {
  /** File extensions or types, as in ".md,.txt". */
  accept: string;
  multiple?: boolean;
  onFiles: (files: File[]) => void;
  disabled?: boolean;
  compact?: boolean;
  /** The label; `over` is true while files are dragged over the area. */
  children: (over: boolean) => ReactNode;
  /** A control in the corner that doesn't open the file chooser. */
  corner?: ReactNode;
  'aria-label': string;
}

/** An area for files: drop them there, or click it to choose them. */
export function FileDrop({
  accept,
  multiple,
  onFiles,
  disabled = false,
  compact = false,
  children,
  corner,
  ...rest
}: FileDropProps) {
  const chooser = useRef<HTMLInputElement>(null);
  const [over, setOver] = useState(false);

  const acceptFiles = (list: FileList | null) => {
    const files = [...(list ?? [])];
    if (!disabled && files.length) onFiles(multiple ? files : files.slice(0, 1));
  };
  const drag = (event: DragEvent) => {
    event.preventDefault();
    event.dataTransfer.dropEffect = disabled ? 'none' : 'copy';
    setOver(!disabled);
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button inside does the same
    <div
      className={styles.zone}
      data-over={over ? '' : undefined}
      data-compact={compact ? '' : undefined}
      onDragEnter={drag}
      onDragOver={drag}
      onDragLeave={({ currentTarget, relatedTarget }) => {
        if (!currentTarget.contains(relatedTarget as Node | null)) setOver(false);
      }}
      onDrop={(event) => {
        event.preventDefault();
        setOver(false);
        acceptFiles(event.dataTransfer.files);
      }}
    >
      <UploadIcon size={compact ? 18 : 24} />
      <span role="status">{children(over)}</span>
      <button
        {...rest}
        type="button"
        className={styles.open}
        disabled={disabled}
        onClick={() => chooser.current?.click()}
      />
      <input
        ref={chooser}
        type="file"
        hidden
        accept={accept}
        multiple={multiple}
        onChange={(event) => {
          acceptFiles(event.target.files);
          // Allow choosing the same file again.
          event.target.value = '';
        }}
      />
      {corner && <div className={styles.corner}>{corner}</div>}
    </div>
  );
}
