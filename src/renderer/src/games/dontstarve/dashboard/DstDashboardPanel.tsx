/*
 * Puts together the dashboard of one companion from her latest snapshot. The panel remembers the
 * last snapshot that had a body and passes that same object to the status, inventory, vitals and
 * clock, so they agree with each other. Without a snapshot or a remembered body, only the titled
 * frame is shown.
 */
import { useState } from 'react';
import type { DstSnapshot } from '#shared/dontstarve/snapshot';
import { dstSurvivor } from '#shared/dontstarve/survivors';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import { Dashboard } from '../../dashboard/Dashboard';
import { useSnapshot } from '../../dashboard/dashboards';
import { StatusPanel } from '../../dashboard/StatusPanel';
import { phaseOf } from '../clock';
import { Clock } from './Clock';
import { CompanionStatus } from './CompanionStatus';
import styles from './DstDashboardPanel.module.css';
import { Inventory } from './Inventory';
import { Vitals } from './Vitals';

/** A companion's dashboard in Don't Starve Together. */
export function DstDashboardPanel({ characterId }: { characterId: string }) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  const snapshot = useSnapshot(characterId) as DstSnapshot | undefined;
  // After a death and on the way into a cave, she has no body. Keep showing the last one.
  const [last, setLast] = useState<DstSnapshot>();
  // Setting state while rendering makes React render again at once. The comparison with `last`
  // stops this from looping. An empty `prefab` means no body, so such a snapshot is not
  // remembered.
  if (snapshot?.prefab && snapshot !== last) setLast(snapshot);
  // The id is compared because `last` may still belong to the companion shown before. If the
  // current snapshot has no body, `body` differs from it, and that difference sets `isGone` below.
  const body = snapshot && last?.characterId === characterId ? last : null;
  return (
    <Dashboard
      characterId={characterId}
      game="dontstarve"
      title={
        <>
          {t("{name} in Don't Starve Together", { name })}
          {body && <small className={styles.survivor}>{dstSurvivor(body.prefab).name}</small>}
        </>
      }
      className={styles.ground}
      data-phase={body && phaseOf(body.phase)}
    >
      {body && (
        <StatusPanel
          characterId={characterId}
          details={<CompanionStatus {...body} />}
          inventory={<Inventory {...body} />}
          isGone={body !== snapshot}
        >
          <Vitals {...body} />
          <Clock {...body} />
        </StatusPanel>
      )}
    </Dashboard>
  );
}
