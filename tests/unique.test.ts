import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { arrival, sam, signIn, withAccounts } from './people';

test('a companion is created on request, and others can find her once she is public', async () => {
  const kez = await startKez({ prepare: withAccounts });
  const { page } = kez;
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  await page.evaluate(() => window.kez.tosAccept());

  const { first, second, stages } = await page.evaluate(async () => {
    const stages: string[] = [];
    const stop = window.kez.onGenProgress(({ requestId, stage, status }) =>
      stages.push(`${requestId} ${stage} ${status}`),
    );
    const ask = (requestId: string) => window.kez.generateUnique({ requestId, gender: 'other' });
    const [first, second] = await Promise.all([ask('one'), ask('two')]);
    stop();
    return { first, second, stages };
  });
  expect(first).toMatchObject({ ok: true });
  expect(second).toEqual(first);
  expect(stages.at(-1)).toBe('two saving done');

  const id = first.ok ? first.characterId : '';
  const art = await page.evaluate(async (id) => {
    const image = new Image();
    image.src = `kez-portrait://local/${id}.png`;
    await image.decode();
    return { width: image.naturalWidth, height: image.naturalHeight };
  }, id);
  expect(art.height).toBeGreaterThan(art.width);

  await page.evaluate((id) => window.kez.charsSetShared({ id, shared: true }), id);
  const query = { query: '', limit: 10, offset: 0 };
  const world = await page.evaluate((query) => window.kez.browseList(query), query);
  expect(world.entries).toMatchObject([{ id, inMyLibrary: true }]);
  const widthOf = (url = '') =>
    page.evaluate(async (url) => {
      const image = new Image();
      image.src = `./cloud-picture?from=${encodeURIComponent(url)}`;
      return image.decode().then(
        () => image.naturalWidth,
        () => 0,
      );
    }, url);
  const [entry] = world.entries;
  expect(await widthOf(entry?.portraitUrl ?? '')).toBe(art.width);
  // The thumbnail is made after the companion has become public.
  await expect.poll(() => widthOf(`${entry?.thumbUrl}&t=${Date.now()}`)).toBe(360);
});
