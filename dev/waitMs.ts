/**
 * Returns how long a test waits for an expected event. The usual time is long, because a busy
 * machine is slow. `KEZ_WAIT_MS` shortens it while a test is being written.
 */
export const waitMs = (usual: number): number => Number(process.env.KEZ_WAIT_MS) || usual;
