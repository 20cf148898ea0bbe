import { dstItemLabel } from '#shared/dontstarve/items';
import type { DstItem, DstSnapshot } from '#shared/dontstarve/snapshot';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import styles from './Inventory.module.css';

/** The number of slots in a row. Larger inventories have more rows. */
const ROW = 15;

export const slotCount = (items: number): number => ROW * Math.max(Math.ceil(items / ROW), 1);

/** The companion's inventory, with a slot for the item in her hand. */
export function Inventory({ characterId, items, held }: DstSnapshot) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  return (
    <section className={styles.slots} aria-label={t("{name}'s inventory", { name })}>
      {Array.from({ length: slotCount(items.length) }, (_, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a slot is identified by its position
        <Slot key={i} item={items[i]} />
      ))}
      <Slot item={held ? { prefab: held, count: 1 } : undefined} caption={t('Hand')} />
    </section>
  );
}

/** Only the slot for her hand has a caption. */
function Slot({ item, caption }: { item?: DstItem; caption?: string }) {
  const { prefab, count } = item ?? { prefab: '', count: 0 };
  const label = dstItemLabel(prefab);
  const words = count > 1 ? `${label} x${count}` : label;
  return (
    <div className={styles.slot} data-tip={words || undefined} data-hand={caption && ''}>
      {label}
      {count > 1 && <b>{count}</b>}
      {caption && <small>{caption}</small>}
    </div>
  );
}
