import type { MouseEvent } from 'react';

/** Leaves the second click of a double click out, for a button that does something else by then. */
export const onSingleClick =
  (act: () => void) =>
  ({ detail }: MouseEvent): void => {
    if (detail < 2) act();
  };
