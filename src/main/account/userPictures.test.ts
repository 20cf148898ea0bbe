import { mkdir, readFile, rm } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { loadConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { backgroundImage, profilePicture } from './userPictures';

freshUserData();

/** Returns the first bytes of an image, filled with zeros up to its size. */
function image(beginning: string, size = 1000): Buffer {
  const bytes = Buffer.alloc(size);
  bytes.write(beginning, 'latin1');
  return bytes;
}

const png = (width: number, height: number): Buffer => {
  const bytes = image('\x89PNG\r\n\x1a\n\0\0\0\x0dIHDR');
  bytes.writeUInt32BE(width, 16);
  bytes.writeUInt32BE(height, 20);
  return bytes;
};

test.each([
  ['profile_picture', '_user', profilePicture, [image('\xff\xd8\xff', 512_000), png(1024, 1024)]],
  ['background_image', '_bg', backgroundImage, [image('\xff\xd8\xff', 4_194_304), png(4096, 4096)]],
] as const)('%s is the last picture until it is removed', async (key, slot, picture, images) => {
  for (const bytes of images) {
    expect(await picture.apply(bytes)).toBe(`${slot}.png`);
    expect((await readFile(paths.portraitPath(slot))).equals(bytes)).toBe(true);
  }
  expect((await loadConfig())[key]).toBe(`${slot}.png`);
  await picture.remove();
  await picture.remove();
  expect((await loadConfig())[key]).toBeNull();
  await expect(readFile(paths.portraitPath(slot))).rejects.toThrow('ENOENT');
});

test.each([
  [profilePicture, image('\x89PNG', 512_001), 'PORTRAIT_TOO_LARGE: 512001 > 512000'],
  [profilePicture, image('\x89PNG', 23), 'PORTRAIT_TOO_SHORT'],
  [profilePicture, image('GIF89a'), 'PORTRAIT_BAD_MAGIC: must be PNG, JPEG, or WebP'],
  [profilePicture, png(2048, 2048), 'PORTRAIT_TOO_LARGE_DIM: 2048x2048 > 1024'],
  [backgroundImage, image('RIFF', 4_194_305), 'BACKGROUND_TOO_LARGE: 4194305 > 4194304'],
  [backgroundImage, png(4097, 10), 'BACKGROUND_TOO_LARGE_DIM: 4097x10 > 4096'],
])('a picture that can’t be shown is refused', async (picture, bytes, message) => {
  await expect(picture.apply(bytes)).rejects.toThrow(message);
  expect(await loadConfig()).toMatchObject({ profile_picture: null, background_image: null });
});

test("a picture whose file can't be deleted is still there", async () => {
  const file = await backgroundImage.apply(png(10, 10));
  await rm(paths.portraitPath('_bg'));
  await mkdir(paths.portraitPath('_bg'));
  await expect(backgroundImage.remove()).rejects.toThrow();
  expect((await loadConfig()).background_image).toBe(file);
});
