import { type FocusEvent, type KeyboardEvent, memo, useRef, useState } from 'react';
import { useT } from '../i18n/lang';
import type { ShownMessage } from './chatStore';
import styles from './MessageList.module.css';
import { MessageRow, type RowTools } from './MessageRow';

const CHUNK_ROWS = 40;
/** The height of a row that was never drawn, on average. */
const ROW_PX = 44;

interface ListProps {
  rows: readonly ShownMessage[];
  tools: RowTools;
}

/**
 * All rows, in chunks. A chunk out of sight costs nothing, and is still found, selected and read
 * aloud. For the Tab key the list is one stop; the arrow keys walk through its rows.
 */
export function MessageList({ rows, tools }: ListProps) {
  const t = useT();
  const [inside, setInside] = useState(false);
  const lastFocused = useRef<Element>(null);
  // Rows join at both ends: counted from the one that was first, the chunks keep their rows.
  const [originId, setOriginId] = useState(rows[0]?.id);
  const origin = rows.findIndex(({ id }) => id === originId);
  // A long chat lets its oldest rows go.
  if (origin < 0 && rows[0]) setOriginId(rows[0].id);
  const starts = [];
  for (let at = (origin % CHUNK_ROWS) - CHUNK_ROWS; at < rows.length; at += CHUNK_ROWS) {
    if (at > -CHUNK_ROWS) starts.push(at);
  }

  const onFocus = ({ target, currentTarget }: FocusEvent) => {
    setInside(true);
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
      tabIndex={inside ? -1 : 0}
      onFocus={onFocus}
      onBlur={({ currentTarget, relatedTarget }) =>
        setInside(currentTarget.contains(relatedTarget))
      }
      onKeyDown={walk}
    >
      {starts.map((at) => (
        <Chunk
          key={at - origin}
          rows={rows.slice(Math.max(0, at), at + CHUNK_ROWS)}
          before={rows[at - 1]}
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

function walk(event: KeyboardEvent) {
  const { target, currentTarget, key } = event;
  const rows = rowsIn(currentTarget);
  const at = rows.indexOf(target as HTMLElement);
  if (at < 0) return;
  const to = { ArrowUp: at - 1, ArrowDown: at + 1, Home: 0, End: rows.length - 1 }[key];
  const row = to === undefined ? undefined : rows[to];
  if (!row) return;
  event.preventDefault();
  row.focus();
}
