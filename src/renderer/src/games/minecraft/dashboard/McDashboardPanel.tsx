import type { McSnapshot } from '#shared/minecraft/snapshot';
import { StatusLine } from '../../../components/StatusLine';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import { Controls } from '../../dashboard/Controls';
import { useDashboards, useSnapshot } from '../../dashboard/dashboards';
import { activityOf } from '../../dashboard/doing';
import { StatusStrip } from '../../dashboard/StatusStrip';
import { useHerTrouble } from '../../trouble';
import { Inventory } from './Inventory';
import styles from './McDashboardPanel.module.css';
import { Minimap } from './Minimap';

/** How a companion fares in Minecraft, while she is there. */
export function McDashboardPanel({ characterId }: { characterId: string }) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  const snapshot = useSnapshot(characterId) as McSnapshot | undefined;
  const activity = useDashboards((told) => activityOf(characterId, told));
  const trouble = useHerTrouble(characterId);
  return (
    <div className={styles.dashboard}>
      <div className={styles.words}>
        <h2>{t('{name} in Minecraft', { name })}</h2>
        {snapshot ? (
          <StatusStrip characterId={characterId} game="minecraft" activity={activity} />
        ) : (
          <StatusLine state="working">{t('Waiting for {name}...', { name })}</StatusLine>
        )}
        {trouble && <StatusLine state="failed">{trouble}</StatusLine>}
        {snapshot && <Controls characterId={characterId} game="minecraft" />}
      </div>
      {snapshot && <Inventory {...snapshot} />}
      {snapshot && <Minimap {...snapshot} />}
    </div>
  );
}
