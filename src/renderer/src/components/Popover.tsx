import { Popover as Base } from '@base-ui/react/popover';
import { type ComponentProps, type ReactElement, type ReactNode, useState } from 'react';
import { Button } from './Button';
import floating from './floating.module.css';
import styles from './Popover.module.css';

interface PopoverProps {
  /** The button that opens it. */
  trigger: ReactElement;
  side?: 'top' | 'bottom' | 'right';
  /** The element that it is placed beside, if not the trigger. */
  anchor?: ComponentProps<typeof Base.Positioner>['anchor'];
  align?: 'start' | 'center' | 'end';
  /** In pixels. */
  width?: number;
  onOpen?: () => void;
  'aria-label': string;
  children: ReactNode;
}

/** A small panel of controls beside the button that opens it. */
export function Popover({
  trigger,
  side = 'bottom',
  anchor,
  align = 'start',
  width = 236,
  onOpen,
  children,
  ...rest
}: PopoverProps) {
  // Over a game or in a room, take over the colours of that surface.
  const [ground, setGround] = useState<HTMLElement | null>();
  return (
    <Base.Root
      onOpenChange={(open, { trigger: button }) => {
        if (!open) return;
        setGround(button?.closest<HTMLElement>('[data-tone]'));
        onOpen?.();
      }}
    >
      <Base.Trigger render={trigger} />
      <Base.Portal container={ground ?? undefined}>
        <Base.Positioner
          className={floating.positioner}
          side={side}
          anchor={anchor}
          align={align}
          sideOffset={8}
          collisionPadding={8}
        >
          <Base.Popup
            {...rest}
            className={`${floating.popup} ${styles.popover}`}
            style={{ width }}
            data-floating
          >
            {children}
          </Base.Popup>
        </Base.Positioner>
      </Base.Portal>
    </Base.Root>
  );
}

/** A button in a popover that closes it. */
export const PopoverButton = (button: ComponentProps<typeof Button>) => (
  <Base.Close render={<Button {...button} />} />
);
