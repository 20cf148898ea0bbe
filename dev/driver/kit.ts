import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { findProgram } from '../../platform/browser-shell/browser';
import { serveKit } from '../kitServer';
import { MS_TO_ACT } from './program';

/** The pages of the kit, for one test. */
export async function startKit() {
  // Another that starts beside it would replace the libraries that both have packed.
  const packed = await mkdtemp(join(tmpdir(), 'kez-kit-'));
  const server = await serveKit(packed);
  return {
    url: server.resolvedUrls?.local[0] ?? '',
    async close(): Promise<void> {
      await server.close();
      await rm(packed, { recursive: true, force: true });
    },
  };
}

/** The kit beside an empty page to show it in, of a browser that no program runs. */
export async function openKit() {
  const kit = await startKit();
  const args = ['--no-sandbox', '--autoplay-policy=no-user-gesture-required'];
  const browser = await chromium.launch({ executablePath: findProgram(), args });
  const page = await browser.newPage();
  page.setDefaultTimeout(MS_TO_ACT);
  return {
    url: kit.url,
    page,
    async close(): Promise<void> {
      await browser.close();
      await kit.close();
    },
  };
}
