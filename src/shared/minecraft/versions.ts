/**
 * What texts say of Minecraft's versions: the oldest and the newest that a companion can join, and
 * the one that the setup installs.
 */
export const MC_RANGE_VARS = { oldest: '1.8', newest: '26.3', recommended: '26.1' } as const;
