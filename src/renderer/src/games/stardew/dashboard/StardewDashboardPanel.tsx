import type { StardewSnapshot } from '#shared/stardew/snapshot';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import { Dashboard } from '../../dashboard/Dashboard';
import { useSnapshot } from '../../dashboard/dashboards';
import { Fare } from '../../dashboard/Fare';
import { Clock } from './Clock';
import { CompanionStatus } from './CompanionStatus';
import { seasonOf } from './calendar';
import { Inventory } from './Inventory';
import styles from './StardewDashboardPanel.module.css';
import { Vitals } from './Vitals';

/** How a companion fares in Stardew Valley, while she is there. */
export function StardewDashboardPanel({ characterId }: { characterId: string }) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  const snapshot = useSnapshot(characterId) as StardewSnapshot | undefined;
  // Before she has a body there is nothing to tell of it.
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
        <Fare
          characterId={characterId}
          her={<CompanionStatus {...body} />}
          inventory={<Inventory {...body} />}
        >
          <Vitals {...body} />
          <Clock {...body} />
        </Fare>
      )}
    </Dashboard>
  );
}
