import { z } from 'zod';

/** An image of a record is the name of a file in the portraits folder, never its bytes. */
export const storedImage = (field: string) =>
  z
    .string()
    .refine(
      (value) => !value.startsWith('data:'),
      `${field} must be a path reference, not a data URL`,
    )
    .nullable();
