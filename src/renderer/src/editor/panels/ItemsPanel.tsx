import type { Placement } from '#shared/rooms/names';
import { placementOf } from '#shared/rooms/placement/regions';
import { PlusIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import { PartPicture } from '../controls/pictures';
import { addItemById, useRoom } from '../editorStore';
import { packWords } from '../packWords';
import { uncoveredRoom } from '../stage/usePanelSide';
import styles from './ItemsPanel.module.css';

/** The headings of the items by the place where they can stand. */
const GROUPS = [
  { placement: 'floor', heading: 'Floor' },
  { placement: 'surface', heading: 'Shelves' },
  { placement: 'wall', heading: 'Walls' },
] as const satisfies { placement: Placement; heading: string }[];

/** The items that can be added to the room. */
export function ItemsPanel() {
  const t = useT();
  const { manifest } = useRoom();
  const all = manifest.components.filter(({ slot }) => slot === 'item');
  const groups = GROUPS.map((group) => ({
    ...group,
    items: all.filter((component) => placementOf(component) === group.placement),
  })).filter(({ items }) => items.length > 0);
  return (
    <>
      {groups.map(({ placement, heading, items }) => (
        <div key={placement} className={styles.group}>
          {groups.length > 1 && <h3>{t(heading)}</h3>}
          <div
            // A toolbar, so that the arrow keys move the item that was just added.
            role="toolbar"
            aria-label={t(heading)}
            className={styles.items}
          >
            {items.map((component) => {
              const name = t(packWords(component.name));
              return (
                <button
                  key={component.id}
                  type="button"
                  aria-label={name}
                  data-tip={name}
                  onClick={() => addItemById(component.id, uncoveredRoom())}
                >
                  <PartPicture component={component} />
                  <span className={styles.plus}>
                    <PlusIcon size={11} />
                  </span>
                </button>
              );
            })}
          </div>
        </div>
      ))}
    </>
  );
}
