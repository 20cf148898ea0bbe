/** Whether it names a file inside of a face pack, and one that a pack may hold. */
export const isSafePackPath = (path: unknown): path is string =>
  typeof path === 'string' &&
  path.length <= 300 &&
  !/[\\\0]/.test(path) &&
  path.split('/').every((segment) => !['', '.', '..'].includes(segment)) &&
  /\.(webp|png|json)$/i.test(path);
