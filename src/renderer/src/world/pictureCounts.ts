const counts = { thumb_loads: 0, thumb_fallbacks: 0 };

/** Counts loaded and failed thumbnails, for analytics. */
export const countPicture = (what: keyof typeof counts): void => void counts[what]++;

/** Returns the counts since the last call. */
export function takePictureCounts(): typeof counts {
  const taken = { ...counts };
  counts.thumb_loads = 0;
  counts.thumb_fallbacks = 0;
  return taken;
}
