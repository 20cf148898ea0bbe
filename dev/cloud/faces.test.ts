import { strFromU8, unzipSync } from 'fflate';
import sharp, { type Sharp } from 'sharp';
import { expect, test } from 'vitest';
import { drawPortrait } from '../../art/people/portrait';
import { rememberSitter } from './faces';
import { startCloud } from './server';

test('makes faces only from portraits that were drawn here', {
  timeout: 100_000,
}, async () => {
  const cloud = await startCloud();
  try {
    const { state } = cloud.accounts;
    const user = cloud.accounts.add('sam@example.com', 'correct horse');
    const { access_token } = cloud.accounts.openSession(user);
    const keep = async (id: string, picture: Sharp) => {
      const png = await picture.png({ palette: true }).toBuffer();
      const base64 = png.toString('base64');
      state.files[`portraits/${user.id}/${id}.png`] = {
        type: 'image/png',
        cacheControl: '',
        base64,
      };
      state.tables.characters = [...(state.tables.characters ?? []), { id, owner: user.id }];
    };
    const ask = async (id: string) => {
      const response = await fetch(`${cloud.apiUrl}/anima/v1/request`, {
        method: 'POST',
        headers: { authorization: `Bearer ${access_token}`, 'content-type': 'application/json' },
        body: JSON.stringify({ character_id: id }),
      });
      return response.json();
    };

    const sitter = { description: { gender: 'male', beard: 'full' }, seed: 'tom' } as const;
    const portrait = await drawPortrait(sitter.description, sitter.seed);
    const drawn = await portrait.removeAlpha().jpeg().toBuffer();
    await rememberSitter(state, drawn, sitter);
    await keep('tom', sharp(drawn).resize(512));
    await keep(
      'eve',
      sharp({ create: { width: 60, height: 80, channels: 3, background: '#a63' } }),
    );

    expect(await ask('nobody')).toMatchObject({ state: 'unavailable' });
    expect(await ask('eve')).toMatchObject({ state: 'running', created: true });
    await expect.poll(() => ask('eve')).toMatchObject({ state: 'no_pack' });
    await ask('tom');
    await expect.poll(() => ask('tom'), { timeout: 90_000 }).toMatchObject({ state: 'ready' });
    const { pack } = await ask('tom');
    const files = unzipSync(new Uint8Array(await (await fetch(pack.url)).arrayBuffer()));
    const { expressions } = JSON.parse(strFromU8(files['facepack.json'] ?? new Uint8Array()));
    expect(Object.keys(expressions)).toContain('laugh');
  } finally {
    await cloud.close();
  }
});
