import { DST_DISCOVERY_PORTS } from '#shared/dontstarve/world';

// Kez where others have all the ports at which Don't Starve Together looks for it, as other tests may:
// it takes any, and a test's game knows which.
(DST_DISCOVERY_PORTS as unknown as number[]).push(0);
await import('../../src/main/app/index');
