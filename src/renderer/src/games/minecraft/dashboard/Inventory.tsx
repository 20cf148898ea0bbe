import { useState } from 'react';
import type { McItem, McSnapshot } from '#shared/minecraft/snapshot';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import { useWorld } from '../../worlds';
import { Figure } from '../Figure';
import { mcItemIconUrl, skinAddress } from '../pictures';
import styles from './Inventory.module.css';
import { FoodRow, HeartsRow } from './vitals';

const slots = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => from + index);

const ARMOR_SLOTS = slots(5, 8);
const MAIN_SLOTS = slots(9, 35);
const HOTBAR_SLOTS = slots(36, 44);
const OFFHAND_SLOT = 45;

/** What a companion wears and carries, and her health and hunger, in the game's layout. */
export function Inventory({ characterId, items, held, health, food }: McSnapshot) {
  const t = useT();
  const companion = useCompanion(characterId);
  const name = companion?.name ?? t('Companion');
  const version = String(useWorld('minecraft')?.versionName ?? '');
  const itemBySlot = new Map(items.map((item) => [item.slot, item]));
  const slot = (number: number) => {
    const item = itemBySlot.get(number);
    const icon = item ? mcItemIconUrl(version, item.name) : null;
    const isHeld = HOTBAR_SLOTS.includes(number) && item !== undefined && item.name === held;
    return <Slot key={number} item={item} icon={icon} isHeld={isHeld} />;
  };
  return (
    <section className={styles.inventory} aria-label={t("{name}'s inventory", { name })}>
      <div className={styles.her}>
        <div className={styles.armour}>{ARMOR_SLOTS.map(slot)}</div>
        <Figure
          skin={companion ? skinAddress(companion) : null}
          name={name}
          width={112}
          height={144}
        />
        <div className={styles.state}>
          <HeartsRow health={health} />
          <FoodRow food={food} />
          {slot(OFFHAND_SLOT)}
        </div>
      </div>
      <h3>{t('Inventory')}</h3>
      <div className={styles.slots}>{MAIN_SLOTS.map(slot)}</div>
      <div className={styles.slots}>{HOTBAR_SLOTS.map(slot)}</div>
    </section>
  );
}

interface SlotProps {
  item?: McItem;
  icon: string | null;
  isHeld: boolean;
}

function Slot({ item, icon, isHeld }: SlotProps) {
  const [missing, setMissing] = useState<string | null>(null);
  if (!item) return <div className={styles.slot} />;
  const label = itemLabel(item.name);
  const words = `${label} x${item.count}`;
  return (
    <div
      className={styles.slot}
      role="img"
      aria-label={words}
      data-tip={words}
      data-held={isHeld || undefined}
    >
      {icon && icon !== missing ? (
        <img src={icon} alt="" onError={() => setMissing(icon)} />
      ) : (
        <small>{label}</small>
      )}
      {item.count > 1 && <b>{item.count}</b>}
    </div>
  );
}

/** Converts "oak_log" to "Oak Log". */
export const itemLabel = (name: string) =>
  name.replaceAll('_', ' ').replace(/\b[a-z]/g, (letter) => letter.toUpperCase());
