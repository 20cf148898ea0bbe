import type { McSnapshot } from '#shared/minecraft/snapshot';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import { Dashboard } from '../../dashboard/Dashboard';
import { useSnapshot } from '../../dashboard/dashboards';
import { Inventory } from './Inventory';
import styles from './McDashboardPanel.module.css';
import { Minimap } from './Minimap';

export function McDashboardPanel({ characterId }: { characterId: string }) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  const snapshot = useSnapshot(characterId) as McSnapshot | undefined;
  return (
    <Dashboard
      characterId={characterId}
      game="minecraft"
      title={t('{name} in Minecraft', { name })}
      className={styles.ground}
    >
      {snapshot && <Inventory {...snapshot} />}
      {snapshot && <Minimap {...snapshot} />}
    </Dashboard>
  );
}
