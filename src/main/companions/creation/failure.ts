const OUT_OF_REACH =
  /enotfound|enetunreach|getaddrinfo|dns|econnrefused|econnreset|offline|fetch failed|network|timed? ?out|aborted/i;

/** Whether a part of making a companion failed on the way to a service, or there. */
export const classifyGenError = (error: unknown): 'network' | 'generation_failed' =>
  OUT_OF_REACH.test(error instanceof Error ? error.message : String(error))
    ? 'network'
    : 'generation_failed';
