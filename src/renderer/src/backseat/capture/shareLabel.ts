import { kez } from '../../link/kez';
import type { Lifetime } from '../../link/lifetime';

const POLL_MS = 2500;

/** Reports the title of the shared source every few seconds. */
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
    await life.sleep(POLL_MS);
  }
}
