import { Fragment } from 'react';
import { CodeBlock } from './CodeBlock';
import styles from './MessageText.module.css';
import { PARTS } from './messageParts';

interface MessageTextProps {
  id: string;
  text: string;
  /** For links and code blocks. */
  tabIndex: number;
}

/** A message's text, with its code, links and emphasis. */
export function MessageText({ id, text, tabIndex }: MessageTextProps) {
  const parts = [...text.matchAll(PARTS)];
  const ends = parts.map((part) => part.index + part[0].length);
  return (
    <div id={id} className={styles.text}>
      {parts.map(([, block, code, link, strong, emphasised], i) => (
        <Fragment key={ends[i]}>
          {text.slice(ends[i - 1] ?? 0, parts[i]?.index)}
          {block && <CodeBlock code={block} tabIndex={tabIndex} />}
          {code && <code>{code}</code>}
          {link && (
            <a
              href={link.startsWith('www.') ? `https://${link}` : link}
              target="_blank"
              rel="noreferrer"
              tabIndex={tabIndex}
            >
              {link}
            </a>
          )}
          {strong && <strong>{strong}</strong>}
          {emphasised && <em>{emphasised}</em>}
        </Fragment>
      ))}
      {text.slice(ends.at(-1) ?? 0)}
    </div>
  );
}
