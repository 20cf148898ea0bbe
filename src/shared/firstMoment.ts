/** What a companion can suggest as the first thing to do together. */
export const FIRST_MOMENTS = ['minecraft', 'backseat', 'chess', 'call'] as const;
export type FirstMoment = (typeof FIRST_MOMENTS)[number];
