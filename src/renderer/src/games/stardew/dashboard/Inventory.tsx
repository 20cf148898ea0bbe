import type { StardewSnapshot } from '#shared/stardew/snapshot';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import styles from './Inventory.module.css';

const SLOTS = 36;

/** The companion's inventory, in the rows of the game's backpack. */
export function Inventory({ characterId, items, held }: StardewSnapshot) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  const bySlot = new Map(items.map((item) => [item.slot, item]));
  return (
    <section className={styles.inventory} aria-label={t("{name}'s inventory", { name })}>
      {Array.from({ length: SLOTS }, (_, slot) => {
        const item = bySlot.get(slot);
        // biome-ignore lint/suspicious/noArrayIndexKey: a slot is identified by its position
        if (!item) return <div key={slot} className={styles.slot} />;
        const words = item.count > 1 ? `${item.name} x${item.count}` : item.name;
        return (
          <div
            // biome-ignore lint/suspicious/noArrayIndexKey: a slot is identified by its position
            key={slot}
            className={styles.slot}
            role="img"
            aria-label={words}
            data-tip={words}
            data-held={item.name === held || undefined}
          >
            <span>{item.name}</span>
            {item.count > 1 && <b>{item.count}</b>}
          </div>
        );
      })}
    </section>
  );
}
