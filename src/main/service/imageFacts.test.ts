import sharp from 'sharp';
import { expect, test } from 'vitest';
import { avatarImageProblem, imageFacts, isUnsupportedImage } from './imageFacts';

const picture = (alpha = 1) =>
  sharp({
    create: { width: 30, height: 20, channels: 4, background: { r: 200, g: 9, b: 9, alpha } },
  });

test.each([
  ['PNG', () => picture().png()],
  ['JPEG', () => picture().jpeg()],
  ['progressive JPEG', () => picture().jpeg({ progressive: true })],
  ['WebP', () => picture().webp()],
  ['clear WebP', () => picture(0.5).webp()],
  ['lossless WebP', () => picture().webp({ lossless: true })],
])('measures a %s', async (_, make) => {
  const bytes = await make().toBuffer();
  expect(imageFacts(bytes)).toEqual({ width: 30, height: 20, animated: false });
  expect(avatarImageProblem(bytes, 30)).toBeUndefined();
  expect(avatarImageProblem(bytes, 29)).toBe('image_too_large');
  for (let end = 0; end < 30; end++) imageFacts(bytes.subarray(0, end));
});

test('distinguishes animations from pictures', async () => {
  const frames = await Promise.all([picture(), picture(0.5)].map((it) => it.png().toBuffer()));
  const film = await sharp(frames, { join: { animated: true } })
    .webp()
    .toBuffer();
  expect(avatarImageProblem(film, 30)).toBe('animated_image');
});

test('recognises pictures that pages can’t show', async () => {
  const gif = await picture().gif().toBuffer();
  const tiff = await picture().tiff().toBuffer();
  const avif = await picture().avif().toBuffer();
  expect([gif, tiff, avif].every((bytes) => isUnsupportedImage('a.txt', bytes))).toBe(true);
  expect(isUnsupportedImage('a.PNG', Buffer.from('text'))).toBe(true);
  expect(isUnsupportedImage('a.txt', Buffer.from('BMW, an icon'))).toBe(false);
});
