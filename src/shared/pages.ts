/**
 * The windows that show our interface, each with a root of its own in `app/main.tsx`. A page's query
 * tells which one it is, as in "index.html?overlay"; the main window's has none.
 */
export type PageName = 'main' | 'captions' | 'facepack' | 'kezlink' | 'kezlink-host' | 'overlay';

/** Where pages find a picture of the cloud; "from" in its query is the address there. */
export const CLOUD_PICTURE = 'cloud-picture';

/** Where pages find skins and the pictures of items in Minecraft; their paths there follow. */
export const MINECRAFT_PICTURE = 'minecraft-picture';
