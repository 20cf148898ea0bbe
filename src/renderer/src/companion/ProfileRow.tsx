import type { ReactNode } from 'react';
import { Row } from '../components/Row';
import { useT } from '../i18n/lang';
import type { RowKey } from './access';
import { useProfile } from './profile';

interface ProfileRowProps {
  row: RowKey;
  label: string;
  /** An explanation of the label, shown on hover. */
  tip?: string;
  value?: ReactNode;
  hint?: ReactNode;
  error?: ReactNode;
  tall?: boolean;
  danger?: boolean;
  /** The controls at the right. A locked row shows a lock instead. */
  children?: ReactNode;
}

/** A row on a companion's page. */
export function ProfileRow({ row, ...rest }: ProfileRowProps) {
  const { access, trackTip } = useProfile();
  const lock = useLockText();
  return (
    <Row
      {...rest}
      grouped
      data-row={row}
      lock={access[row] === 'locked' ? lock : null}
      onTipOpen={() => trackTip(row)}
      onLockTipOpen={() => trackTip('locked')}
    />
  );
}

/** Explains the lock. Only companions cast by Kez have visible rows that are locked. */
function useLockText(): string {
  const t = useT();
  const { name } = useProfile().companion;
  return t(
    '{name} was awakened by Kez, so the look, voice and personality stay as cast. Companions you create can change all of it.',
    { name },
  );
}
