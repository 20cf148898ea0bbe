/** Begins the line of a persona that tells what somebody looks like. */
export const LOOKS = 'Appearance: ';

export const looksIn = (persona: string): string | undefined =>
  persona
    .split('\n')
    .find((line) => line.startsWith(LOOKS))
    ?.slice(LOOKS.length);
