import type { MouseEvent } from 'react';

/** Ignores the second click of a double click, for a button that the first click changes. */
export const onSingleClick =
  (act: () => void) =>
  ({ detail }: MouseEvent): void => {
    if (detail < 2) act();
  };
