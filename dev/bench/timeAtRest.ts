import type { Page } from 'playwright-core';

const REST_MS = 4000;

/** Measures the processor time that the page uses while nothing happens. */
export async function timeAtRest(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  const used = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return 1000 * (metrics.find(({ name }) => name === 'ProcessTime')?.value ?? Number.NaN);
  };
  const before = await used();
  await page.waitForTimeout(REST_MS);
  return (await used()) - before;
}
