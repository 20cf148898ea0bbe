import type { ReactNode } from 'react';
import { Row } from '../components/Row';
import { useT } from '../i18n/lang';
import type { RowKey } from './access';
import { useProfile } from './profile';

interface ProfileRowProps {
  row: RowKey;
  label: string;
  /** Explains the label when it is pointed at. */
  tip?: string;
  value?: ReactNode;
  hint?: ReactNode;
  error?: ReactNode;
  tall?: boolean;
  danger?: boolean;
  /** The controls, at the right; a locked row has a lock in their place. */
  children?: ReactNode;
}

/** One thing about the companion whose page this is. */
export function ProfileRow({ row, ...rest }: ProfileRowProps) {
  const { access, tipOpened } = useProfile();
  const lock = useLockText();
  return (
    <Row
      {...rest}
      grouped
      data-row={row}
      lock={access[row] === 'locked' ? lock : null}
      onTipOpen={() => tipOpened(row)}
      onLockTipOpen={() => tipOpened('locked')}
    />
  );
}

/** Only what was cast for the user is in sight and stays as it is. */
function useLockText(): string {
  const t = useT();
  const { name } = useProfile().companion;
  return t(
    '{name} was awakened by Kez, so the look, voice and personality stay as cast. Companions you create can change all of it.',
    { name },
  );
}
