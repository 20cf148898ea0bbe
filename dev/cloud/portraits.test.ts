import { characterToSkin } from 'mosaicer';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { startCloud } from './server';

test('a portrait is ordered and downloaded, and becomes a skin', {
  timeout: 60_000,
}, async () => {
  const cloud = await startCloud();
  try {
    const { accounts } = cloud;
    const { access_token } = accounts.openSession(accounts.add('sam@example.com', 'correct horse'));
    const ask = async (route: string, body: unknown) => {
      const response = await fetch(`${cloud.apiUrl}/generate/${route}`, {
        method: 'POST',
        headers: { authorization: `Bearer ${access_token}`, 'content-type': 'application/json' },
        body: JSON.stringify(body),
      });
      return response.json();
    };
    const order = { prompt: 'An old man with a beard.', style_id: '59', gender: 'male' };
    const { data } = await ask('portrait/create', order);
    const result = () => ask('portrait/result', { task_id: data.task_id });
    expect(await result()).toMatchObject({ code: 41006 });
    await expect
      .poll(result, { timeout: 50_000 })
      .toMatchObject({ code: 0, data: { status: 'COMPLETED' } });
    const [image] = (await result()).data.result.images;
    const picture = await (await fetch(image.display_url)).arrayBuffer();
    expect(await sharp(picture).metadata()).toMatchObject({ format: 'jpeg', height: 800 });

    const png = await sharp(picture).png().toBuffer();
    const { png_base64 } = await ask('skin', { character_png_base64: png.toString('base64') });
    const atlas = Buffer.from(png_base64, 'base64');
    const way = { branch: 'panel', atlas, variant: 'slim' } as const;
    expect((await characterToSkin(png, way)).valid).toBe(true);
  } finally {
    await cloud.close();
  }
});
