import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { findProgram } from '../../platform/browser-shell/browser';
import { serveKit } from '../kitServer';
import { MS_TO_ACT } from './program';

/** Serves a page of the kit for one test. */
export async function startKit(page: string) {
  // Use a separate cache: servers that start at the same time would replace each other's packed
  // libraries.
  const packed = await mkdtemp(join(tmpdir(), 'kez-kit-'));
  const server = await serveKit({ cacheDir: packed, logLevel: 'warn' }, page);
  return {
    url: `${server.resolvedUrls?.local[0]}${page}`,
    async close(): Promise<void> {
      await server.close();
      await rm(packed, { recursive: true, force: true });
    },
  };
}

/** Serves a page of the kit, and opens a browser without Kez for it. */
export async function openKit(name: string) {
  const kit = await startKit(name);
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
