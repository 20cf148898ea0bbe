import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { beforeAll, describe, expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';

describe('a drawn face in its preview', () => {
  let kez: Program;
  let preview: Page;

  beforeAll(async () => {
    kez = await startKez({
      env: { KEZ_FACEPACK_DIR: join(import.meta.dirname, '../resources/facepacks') },
      prepare: (_userData, cloud) => cloud.reply('[laugh]\na witness, at last'),
    });
    await kez.page.getByRole('button', { name: 'Settings' }).click();
    await kez.page.getByRole('button', { name: 'Open: Face preview (dev)' }).click();
    preview = await kez.window('facepack');
    await preview.locator('canvas[data-renderer=webgl]').waitFor();
  });

  const readout = () => preview.locator('output').textContent();

  test('shows the expression that a reply names', async () => {
    const cues = await preview.evaluateHandle(() => {
      const cues: unknown[] = [];
      window.kez.onFaceCue((cue) => cues.push(cue));
      return cues;
    });
    await kez.page.getByRole('button', { name: 'Home' }).click();
    await kez.page.getByRole('button', { name: 'Open Juk' }).click();
    await expect
      .poll(() => cues.evaluate(([first]) => first))
      .toMatchObject({ expression: 'laugh', at: 'start', text: 'a witness, at last' });
    await expect.poll(readout).toContain('laugh');
  });

  test('moves its mouth while she speaks', async () => {
    const speaks = preview.getByRole('switch', { name: 'Speaks' });
    await speaks.click();
    await expect.poll(readout).toMatch(/mouth (aa|ee|oo)/);
    await speaks.click();
    await expect.poll(readout).toContain('mouth rest');
  });

  test('draws nothing while it is hidden', async () => {
    const drawn = await preview.evaluate(async () => {
      const face = document.querySelector('canvas')?.parentElement;
      if (!face) throw new Error('no face');
      const { prototype } = WebGL2RenderingContext;
      const { drawElements } = prototype;
      let count = 0;
      prototype.drawElements = function (...args) {
        count++;
        drawElements.apply(this, args);
      };
      const frames = async () => {
        const before = count;
        for (let i = 0; i < 10; i++) await new Promise(requestAnimationFrame);
        return count - before;
      };
      const seen = await frames();
      face.style.display = 'none';
      await frames();
      const hidden = await frames();
      face.style.display = '';
      await frames();
      return { seen, hidden, again: await frames() };
    });
    expect(drawn.hidden).toBe(0);
    expect(Math.min(drawn.seen, drawn.again)).toBeGreaterThan(0);
  });

  test('continues without WebGL if its context is lost', async () => {
    await preview.locator('canvas').evaluate((canvas: HTMLCanvasElement) => {
      canvas.getContext('webgl2')?.getExtension('WEBGL_lose_context')?.loseContext();
    });
    await preview.locator('canvas[data-renderer="2d"]').waitFor();
    await preview.getByRole('button', { name: 'happy' }).click();
    await expect.poll(readout).toContain('happy');
  });
});
