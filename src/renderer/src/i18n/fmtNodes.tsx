import { Fragment, type ReactNode } from 'react';

/** Replaces the `{name}` placeholders of a translated text with elements. */
export const fmtNodes = (text: string, nodes: Readonly<Record<string, ReactNode>>): ReactNode =>
  text.split(/\{([a-z]+)\}/i).map((piece, i) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a piece is identified by its position
    <Fragment key={i}>{i % 2 ? (nodes[piece] ?? `{${piece}}`) : piece}</Fragment>
  ));
