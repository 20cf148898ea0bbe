import { kez } from '../../link/kez';
import type { Lifetime } from '../../link/lifetime';

const EVERY_MS = 2500;

/** Tells what the shared source shows, by its title. */
export async function followLabel(
  life: Lifetime,
  sourceId: string,
  onLabel: (title: string, isFirst: boolean) => void,
): Promise<void> {
  for (let isFirst = true; !life.isOver; ) {
    const title = await kez.backseatShareLabel(sourceId).catch(() => undefined);
    if (life.isOver) return;
    if (title) onLabel(title, isFirst);
    if (title !== undefined) isFirst = false;
    await life.sleep(EVERY_MS);
  }
}
