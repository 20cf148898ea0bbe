import type { Entity } from 'prismarine-entity';
import type { Item } from 'prismarine-item';

/**
 * Returns the item of an entity; `undefined` for other entities. Servers send a dropped item first,
 * and then which one it is. Until then, the library throws.
 */
export const droppedItem = (entity: Entity): Item | undefined =>
  entity.metadata.length > 0 ? (entity.getDroppedItem() ?? undefined) : undefined;
