import type { Block } from 'prismarine-block';
import type { Vec3 } from 'vec3';
import type { Ground } from './ground';
import type { SquidPlayer } from './squid';

const FACINGS = ['south', 'west', 'north', 'east'];

/** Returns the direction in which a player looks. */
export const facingOf = ({ yaw }: SquidPlayer): string =>
  FACINGS[Math.round((yaw || 0) / 64) & 3] ?? 'south';

/**
 * Lets players open doors and gates, and gives doors two halves. Returns a function that opens or
 * closes one.
 */
export function addDoors(ground: Ground): (door: Vec3) => Promise<void> {
  const { server, registry } = ground;
  const toggle = (block: Block) => {
    const now = block.getProperties();
    const open = !(now.open === true || now.open === 'true');
    return ground.put(block.position, block.name, { ...now, open });
  };
  const use = async (place: Vec3) => {
    const touched = await ground.at(place);
    await toggle(touched);
    if (!touched.name.endsWith('_door')) return;
    const up = touched.getProperties().half === 'lower' ? 1 : -1;
    const other = await ground.at(touched.position.offset(0, up, 0));
    if (other.name === touched.name) await toggle(other);
  };
  for (const name of Object.keys(registry.blocksByName)) {
    const isDoor = name.endsWith('_door');
    if (name.startsWith('iron') || !(isDoor || name.endsWith('_fence_gate'))) continue;
    server.onBlockInteraction(name, async ({ block }) => {
      await use(block.position);
      return true;
    });
    if (!isDoor) continue;
    server.onItemPlace(
      name,
      ({ player, placedPosition }) => {
        const door = { facing: facingOf(player), hinge: 'left', open: false, powered: false };
        const above = placedPosition.offset(0, 1, 0);
        setTimeout(() => ground.put(above, name, { ...door, half: 'upper' }), 20);
        return ground.placed(name, { ...door, half: 'lower' });
      },
      false,
    );
  }
  return use;
}
