/** What the room's page asks of the main process to draw her. */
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
