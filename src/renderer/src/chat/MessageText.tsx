import { Fragment } from 'react';
import styles from './MessageText.module.css';

/** A block of code, code within a line, and an address that may be opened; each has its own group. */
const PARTS =
  /```(?:[\w+-]*\n)?([\s\S]+?)\n?```\n?|`([^`\n]+)`|(https:\/\/[^\s<>"`]*[^\s<>"`.,:;!?'…)\]。、，！？）」])/g;

interface MessageTextProps {
  id: string;
  text: string;
  /** Of its links. */
  tabIndex: number;
}

/** A line of the talk as it was written, with its code and its links told apart. */
export function MessageText({ id, text, tabIndex }: MessageTextProps) {
  const parts = [...text.matchAll(PARTS)];
  const ends = parts.map((part) => part.index + part[0].length);
  return (
    <div id={id} className={styles.text}>
      {parts.map(([, block, code, link], i) => (
        <Fragment key={ends[i]}>
          {text.slice(ends[i - 1] ?? 0, parts[i]?.index)}
          {block && <pre>{block}</pre>}
          {code && <code>{code}</code>}
          {link && (
            <a href={link} target="_blank" rel="noreferrer" tabIndex={tabIndex}>
              {link}
            </a>
          )}
        </Fragment>
      ))}
      {text.slice(ends.at(-1) ?? 0)}
    </div>
  );
}
