import { type RefObject, useEffect, useRef, useState } from 'react';
import styles from './CodeInput.module.css';
import { backspaceAt, typedInto, writeAt } from './codeCells';
import { isEnter } from './enterKey';
import { useAutoFocus } from './useAutoFocus';

const LENGTH = 6;

interface CodeInputProps {
  value: string;
  onChange: (code: string) => void;
  /** Called each time the code becomes complete. */
  onComplete?: (code: string) => void;
  /** Refuses changes but keeps the focus. */
  disabled?: boolean;
  autoFocus?: boolean;
  invalid?: boolean;
  'aria-label': string;
}

const hasFocus = ({ current }: RefObject<(HTMLInputElement | null)[]>) =>
  current.some((cell) => cell === document.activeElement);

/** An input for a mailed code, with one box for each digit. */
export function CodeInput({
  value,
  onChange,
  onComplete,
  disabled = false,
  autoFocus = false,
  invalid = false,
  'aria-label': label,
}: CodeInputProps) {
  const cells = useRef<(HTMLInputElement | null)[]>([]);
  /** What an input method is composing. It must stay in its box until it is complete. */
  const [composed, setComposed] = useState<{ cell: number; text: string } | null>(null);
  useAutoFocus(autoFocus, () => cells.current[0]);
  const focus = (cell: number) => {
    cells.current[cell]?.focus();
    cells.current[cell]?.select();
  };

  useEffect(() => {
    // After a refused code was cleared, start again in the first box. A button that submitted it has
    // lost the focus, because it is disabled without a code.
    if (!value && (invalid || hasFocus(cells))) cells.current[0]?.focus();
  }, [value, invalid]);

  const apply = (edit: { code: string; cell: number }) => {
    if (disabled) return;
    if (edit.code !== value) {
      onChange(edit.code);
      if (edit.code.length === LENGTH) onComplete?.(edit.code);
    }
    focus(edit.cell);
  };

  const onInput = (cell: number, text: string) =>
    apply(writeAt(value, cell, typedInto(text, value[cell]), LENGTH));

  const onKeyDown = (event: React.KeyboardEvent, cell: number) => {
    if (event.nativeEvent.isComposing) return;
    if (isEnter(event) && value.length === LENGTH) {
      event.preventDefault();
      if (!disabled) onComplete?.(value);
    } else if (event.key === 'Backspace') {
      event.preventDefault();
      apply(backspaceAt(value, cell));
    } else if (event.key === 'ArrowLeft' || event.key === 'ArrowRight') {
      event.preventDefault();
      focus(cell + (event.key === 'ArrowLeft' ? -1 : 1));
    }
  };

  return (
    <fieldset className={styles.code} aria-label={label}>
      {Array.from({ length: LENGTH }, (_, cell) => (
        <input
          // biome-ignore lint/suspicious/noArrayIndexKey: a box is identified by its position
          key={cell}
          ref={(element) => {
            cells.current[cell] = element;
          }}
          inputMode="numeric"
          autoComplete={cell === 0 ? 'one-time-code' : 'off'}
          aria-label={`${label} ${cell + 1}`}
          aria-invalid={invalid || undefined}
          readOnly={disabled}
          value={composed?.cell === cell ? composed.text : (value[cell] ?? '')}
          onFocus={(event) => event.target.select()}
          onChange={({ target, nativeEvent }) => {
            const isComposing = 'isComposing' in nativeEvent && nativeEvent.isComposing;
            if (isComposing) setComposed({ cell, text: target.value });
            else onInput(cell, target.value);
          }}
          onCompositionEnd={({ currentTarget }) => {
            setComposed(null);
            onInput(cell, currentTarget.value);
          }}
          onPaste={(event) => {
            event.preventDefault();
            apply(writeAt(value, cell, event.clipboardData.getData('text'), LENGTH));
          }}
          onKeyDown={(event) => onKeyDown(event, cell)}
        />
      ))}
    </fieldset>
  );
}
