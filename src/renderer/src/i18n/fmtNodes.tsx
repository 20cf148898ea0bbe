import { Fragment, type ReactNode } from 'react';

/** Puts elements in the place of a translated text's `{name}`s. */
export const fmtNodes = (text: string, nodes: Readonly<Record<string, ReactNode>>): ReactNode =>
  text.split(/\{([a-z]+)\}/i).map((piece, i) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a piece is its place
    <Fragment key={i}>{i % 2 ? (nodes[piece] ?? `{${piece}}`) : piece}</Fragment>
  ));
