import type { VisionFlag } from '#shared/models';
import type { ToolOutcome } from '../../models/toolOutcome';
import { lookAtRoom } from '../look/lookAtRoom';
import type { Together } from './session';
import { changesSince } from './snapshot';

const PICTURE_GAP_MS = 20_000;

/**
 * On a call, shows the companion how her room has changed. Returns `null` if there is nothing new.
 */
export async function glance(session: Together, vision: VisionFlag): Promise<ToolOutcome | null> {
  if (vision === 'no') return null;
  const { live } = session;
  if (changesSince(session.pictureSeen, live).length === 0) {
    session.count('call_picture_skipped_unchanged');
    return null;
  }
  if (performance.now() - session.pictureAt < PICTURE_GAP_MS) {
    session.count('call_picture_rate_limited');
    return null;
  }
  const seen = await lookAtRoom(live, vision);
  if (!seen.picture) return null;
  session.pictureSeen = live;
  session.pictureAt = performance.now();
  session.count('call_pictures');
  return seen;
}
