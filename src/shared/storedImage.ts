import { z } from 'zod';

/** The name of a file in the portraits folder. Records never contain the image itself. */
export const storedImage = (field: string) =>
  z
    .string()
    .refine(
      (value) => !value.startsWith('data:'),
      `${field} must be a path reference, not a data URL`,
    )
    .nullable();
