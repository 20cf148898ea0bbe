import { DST_DISCOVERY_PORTS } from '#shared/dontstarve/world';

// Kez, with any free port for Don't Starve Together: other tests may use all the ports at which the
// game looks for it. The test tells its game which one.
(DST_DISCOVERY_PORTS as unknown as number[]).push(0);
await import('../../src/main/app/index');
