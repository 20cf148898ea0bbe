/** What a companion can offer somebody new to do first. */
export const FIRST_MOMENTS = ['minecraft', 'backseat', 'chess', 'call'] as const;
export type FirstMoment = (typeof FIRST_MOMENTS)[number];
