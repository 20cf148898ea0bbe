/** The calls with which the room's page loads a companion's avatar. */
export const KEZLINK_HOST_AVATAR_METHODS = [
  'avatarGet',
  'avatarModelFiles',
  'facepackForCharacter',
  'facepackManifest',
  'facepackFile',
  'avatarShown',
  'animaCutout',
] as const;
export type AvatarMethod = (typeof KEZLINK_HOST_AVATAR_METHODS)[number];
