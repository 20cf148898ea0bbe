import { type FocusEvent, type KeyboardEvent, memo, useRef, useState } from 'react';
import { useT } from '../i18n/lang';
import type { ShownMessage } from './chatStore';
import styles from './MessageList.module.css';
import { MessageRow, type RowTools } from './MessageRow';

const CHUNK_ROWS = 40;
/** The average height of a row, for chunks that were never drawn. */
const ROW_PX = 44;

interface ListProps {
  rows: readonly ShownMessage[];
  tools: RowTools;
}

/**
 * All rows, in chunks that the browser skips while they are out of sight. Tab reaches the list as a
 * whole, and the arrow keys move between its rows.
 */
export function MessageList({ rows, tools }: ListProps) {
  const t = useT();
  const [hasFocus, setHasFocus] = useState(false);
  const lastFocused = useRef<Element>(null);
  // Rows are added at both ends. Counting from a fixed row keeps each chunk's rows together.
  const [originId, setOriginId] = useState(rows[0]?.id);
  const origin = rows.findIndex(({ id }) => id === originId);
  // The fixed row is gone: long chats drop their oldest rows.
  if (origin < 0 && rows[0]) setOriginId(rows[0].id);
  const starts = [];
  for (let index = (origin % CHUNK_ROWS) - CHUNK_ROWS; index < rows.length; index += CHUNK_ROWS) {
    if (index > -CHUNK_ROWS) starts.push(index);
  }

  const onFocus = ({ target, currentTarget }: FocusEvent) => {
    setHasFocus(true);
    if (target !== currentTarget) {
      lastFocused.current = target.closest('article');
      return;
    }
    const row = lastFocused.current?.isConnected ? lastFocused.current : rowsIn(target).at(-1);
    if (row instanceof HTMLElement) row.focus();
  };
  return (
    <div
      role="feed"
      aria-label={t('Messages')}
      tabIndex={hasFocus ? -1 : 0}
      onFocus={onFocus}
      onBlur={({ currentTarget, relatedTarget }) =>
        setHasFocus(currentTarget.contains(relatedTarget))
      }
      onKeyDown={moveFocus}
    >
      {starts.map((index) => (
        <Chunk
          key={index - origin}
          rows={rows.slice(Math.max(0, index), index + CHUNK_ROWS)}
          before={rows[index - 1]}
          tools={tools}
        />
      ))}
    </div>
  );
}

const Chunk = memo(
  function Chunk({ rows, before, tools }: ListProps & { before?: ShownMessage }) {
    return (
      <div
        className={styles.chunk}
        style={{ containIntrinsicHeight: `auto ${rows.length * ROW_PX}px` }}
      >
        {rows.map((message, i) => (
          <MessageRow
            key={message.id}
            message={message}
            before={rows[i - 1] ?? before}
            tools={tools}
          />
        ))}
      </div>
    );
  },
  (a, b) =>
    a.tools === b.tools &&
    a.before === b.before &&
    a.rows.length === b.rows.length &&
    a.rows.every((row, i) => row === b.rows[i]),
);

const rowsIn = (list: Element) => [...list.querySelectorAll('article')];

function moveFocus(event: KeyboardEvent) {
  const { target, currentTarget, key } = event;
  const rows = rowsIn(currentTarget);
  const index = rows.indexOf(target as HTMLElement);
  if (index < 0) return;
  const next = { ArrowUp: index - 1, ArrowDown: index + 1, Home: 0, End: rows.length - 1 }[key];
  const row = next === undefined ? undefined : rows[next];
  if (!row) return;
  event.preventDefault();
  row.focus();
}
