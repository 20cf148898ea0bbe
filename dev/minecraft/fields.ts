import type { Ground } from './ground';
import { heldBy } from './items';

const CROPS = {
  wheat_seeds: 'wheat',
  beetroot_seeds: 'beetroots',
  carrot: 'carrots',
  potato: 'potatoes',
};

/** Lets players till soil with a hoe, and plant seeds in it. */
export function addFields(ground: Ground) {
  const { server } = ground;
  for (const earth of ['grass_block', 'dirt']) {
    server.onBlockInteraction(earth, async ({ block, player }) => {
      if (!heldBy(player)?.name.endsWith('_hoe')) return false;
      await ground.put(block.position, 'farmland', { moisture: '7' });
      return true;
    });
  }
  for (const [seed, crop] of Object.entries(CROPS)) {
    server.onItemPlace(seed, () => ground.placed(crop, { age: '0' }), false);
  }
}
