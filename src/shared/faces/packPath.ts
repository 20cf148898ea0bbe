/** Whether a path stays inside a face pack and has an allowed type. */
export const isSafePackPath = (path: unknown): path is string =>
  typeof path === 'string' &&
  path.length <= 300 &&
  !/[\\\0]/.test(path) &&
  path.split('/').every((segment) => !['', '.', '..'].includes(segment)) &&
  /\.(webp|png|json)$/i.test(path);
