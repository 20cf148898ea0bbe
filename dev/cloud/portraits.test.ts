import sharp from 'sharp';
import { expect, test } from 'vitest';
import { startCloud } from './server';

test('a portrait is drawn as it was ordered, and another one when it is ordered again', async () => {
  const cloud = await startCloud();
  try {
    const { accounts } = cloud;
    const { access_token } = accounts.openSession(accounts.add('sam@example.com', 'correct horse'));
    const ask = async (route: string, body: unknown) => {
      const response = await fetch(`${cloud.apiUrl}/generate/portrait/${route}`, {
        method: 'POST',
        headers: { authorization: `Bearer ${access_token}`, 'content-type': 'application/json' },
        body: JSON.stringify(body),
      });
      return response.json();
    };
    const order = async () => {
      const { data } = await ask('create', {
        prompt: 'An old man with a beard.',
        style_id: '59',
        gender: 'male',
      });
      const result = () => ask('result', { task_id: data.task_id });
      await expect.poll(result).toMatchObject({ code: 0, data: { status: 'COMPLETED' } });
      const [image] = (await result()).data.result.images;
      return Buffer.from(await (await fetch(image.display_url)).arrayBuffer());
    };
    const [first, second] = [await order(), await order()];
    expect(await sharp(first).metadata()).toMatchObject({
      format: 'png',
      width: 768,
      height: 1024,
    });
    expect(first.equals(second)).toBe(false);
  } finally {
    await cloud.close();
  }
});
