/**
 * Returns how long a test waits for what should happen. The usual time is long, since a busy machine
 * is slow, not wrong. `KEZ_WAIT_MS` replaces it while somebody writes a test.
 */
export const waitMs = (usual: number): number => Number(process.env.KEZ_WAIT_MS) || usual;
