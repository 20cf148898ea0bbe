import { dstItemLabel } from '#shared/dontstarve/items';
import type { DstItem, DstSnapshot } from '#shared/dontstarve/snapshot';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import styles from './Inventory.module.css';

/** So many fit into a row, and whoever carries more has another one. */
const ROW = 15;

export const slotCount = (items: number): number => ROW * Math.max(Math.ceil(items / ROW), 1);

/** What she carries, and in her hand. */
export function Inventory({ characterId, items, held }: DstSnapshot) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  return (
    <section className={styles.inventory} aria-label={t("{name}'s inventory", { name })}>
      <div className={styles.slots}>
        {Array.from({ length: slotCount(items.length) }, (_, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a slot is its place
          <Slot key={i} item={items[i]} />
        ))}
      </div>
      <div className={styles.hand}>
        <Slot item={held ? { prefab: held, count: 1 } : undefined} />
        <small>{t('Hand')}</small>
      </div>
    </section>
  );
}

function Slot({ item }: { item?: DstItem }) {
  if (!item) return <div className={styles.slot} />;
  const { prefab, count } = item;
  const label = dstItemLabel(prefab);
  const words = count > 1 ? `${label} x${count}` : label;
  return (
    <div className={styles.slot} role="img" aria-label={words} data-tip={words}>
      <span>{label}</span>
      {count > 1 && <b>{count}</b>}
    </div>
  );
}
