/** The start of the line in a persona that describes the companion's appearance. */
export const LOOKS = 'Appearance: ';

export const looksIn = (persona: string): string | undefined =>
  persona
    .split('\n')
    .find((line) => line.startsWith(LOOKS))
    ?.slice(LOOKS.length);
