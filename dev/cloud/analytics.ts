import { gunzipSync } from 'node:zlib';
import { Hono } from 'hono';

export interface AnalyticsEvent {
  event: string;
  distinct_id: string;
  timestamp: string;
  properties: Record<string, unknown>;
}

interface Batch {
  batch: (AnalyticsEvent & { uuid: string })[];
}

/** A stand-in for the analytics service, which collects events in `events`. */
export function analyticsRoutes(events: AnalyticsEvent[]): Hono {
  const app = new Hono();
  app.post('/i/v1/analytics/events', async (c) => {
    const body = Buffer.from(await c.req.arrayBuffer());
    const isPacked = c.req.header('content-encoding') === 'gzip';
    const { batch } = JSON.parse((isPacked ? gunzipSync(body) : body).toString()) as Batch;
    events.push(...batch);
    return c.json({
      results: Object.fromEntries(batch.map(({ uuid }) => [uuid, { result: 'ok' }])),
    });
  });
  return app;
}
