import type { AxNode, WindowInfo } from '../helper/protocol';

/** In points. Some programs round the position of a window. */
const TOLERANCE = 2;

/**
 * Whether an element is one of the windows, judging by position and title. Some programs add their
 * name to the title for assistive technology.
 */
export const isOneOf = (
  { frame, title = '' }: Pick<AxNode, 'frame' | 'title'>,
  windows: readonly Pick<WindowInfo, 'bounds' | 'title'>[],
): boolean =>
  frame !== undefined &&
  windows.some(
    ({ bounds, title: name = '' }) =>
      (['x', 'y', 'w', 'h'] as const).every(
        (side) => Math.abs(frame[side] - bounds[side]) <= TOLERANCE,
      ) &&
      (title.startsWith(name) || name.startsWith(title)),
  );
