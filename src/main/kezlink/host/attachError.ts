import type { HostFailure } from '#shared/entrance/hostStatus';

/** Why the room could not take its place. */
export class AttachError extends Error {
  constructor(
    readonly failure: HostFailure,
    message: string,
  ) {
    super(message);
  }
}
