import { Fragment, type ReactNode } from 'react';

/** An article or a preposition before a `{name}`, which shouldn't end a line. */
const SHORT_WORD = /(?<!\p{L})(\p{L}{1,3}) (?=\{)/gu;

/** Puts elements in the place of a translated text's `{name}`s. */
export const fmtNodes = (text: string, nodes: Readonly<Record<string, ReactNode>>): ReactNode =>
  text
    .replace(SHORT_WORD, '$1\u00a0')
    .split(/\{([a-z]+)\}/i)
    .map((piece, i) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a piece is its place
      <Fragment key={i}>{i % 2 ? (nodes[piece] ?? `{${piece}}`) : piece}</Fragment>
    ));
