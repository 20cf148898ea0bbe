import { type DOMAttributes, type PointerEvent, useState } from 'react';

/**
 * Returns whether the pointer is close to the lower edge of an element, and the attributes with
 * which the element reports that.
 */
export function useNearLowerEdge(px: number): [boolean, DOMAttributes<HTMLElement>] {
  const [isNear, setNear] = useState(false);
  const follow = ({ currentTarget, clientY }: PointerEvent) =>
    setNear(currentTarget.getBoundingClientRect().bottom - clientY <= px);
  return [
    isNear,
    {
      onPointerMove: follow,
      // A finger taps without moving first.
      onPointerDown: follow,
      // A finger leaves when it is lifted, and before the click.
      onPointerLeave: ({ pointerType }) => pointerType !== 'touch' && setNear(false),
    },
  ];
}
