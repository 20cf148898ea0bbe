import type { HostFailure } from '#shared/entrance/hostStatus';

/** Thrown if the room's window can't be put on the desktop. */
export class AttachError extends Error {
  constructor(
    readonly failure: HostFailure,
    message: string,
  ) {
    super(message);
  }
}
