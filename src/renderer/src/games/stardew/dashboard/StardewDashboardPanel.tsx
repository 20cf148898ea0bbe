import type { StardewSnapshot } from '#shared/stardew/snapshot';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import { Dashboard } from '../../dashboard/Dashboard';
import { useSnapshot } from '../../dashboard/dashboards';
import { StatusPanel } from '../../dashboard/StatusPanel';
import { Clock } from './Clock';
import { CompanionStatus } from './CompanionStatus';
import { seasonOf } from './calendar';
import { Inventory } from './Inventory';
import styles from './StardewDashboardPanel.module.css';
import { Vitals } from './Vitals';

export function StardewDashboardPanel({ characterId }: { characterId: string }) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  const snapshot = useSnapshot(characterId) as StardewSnapshot | undefined;
  // Until she has a body, the snapshot has no items.
  const body = snapshot?.items ? snapshot : null;
  return (
    <Dashboard
      characterId={characterId}
      game="stardew"
      title={t('{name} in Stardew Valley', { name })}
      className={styles.ground}
      data-season={body && seasonOf(body.season)}
    >
      {body && (
        <StatusPanel
          characterId={characterId}
          details={<CompanionStatus {...body} />}
          inventory={<Inventory {...body} />}
        >
          <Vitals {...body} />
          <Clock {...body} />
        </StatusPanel>
      )}
    </Dashboard>
  );
}
