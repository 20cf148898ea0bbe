/** The names of files with a Live2D expression. */
export const EXPRESSION = /\.exp3\.json$/i;

/** Returns the path of an archive's entry, or `undefined` if it leads out of the archive. */
export function sanitizeEntryPath(name: string): string | undefined {
  const path = name.replaceAll('\\', '/');
  if (/^(\/|[a-z]:)/i.test(path)) return undefined;
  const segments = path.split('/').filter(Boolean);
  if (segments.length === 0 || segments.some((it) => it === '.' || it === '..')) return undefined;
  return segments.join('/');
}

/** Files that macOS adds to its archives. */
export const isJunkEntry = (path: string) =>
  path.split('/').some((it) => it === '__MACOSX' || it === '.DS_Store' || it.startsWith('._'));

/** Removes the outermost folder from the paths if all files are in it. */
export function withoutCommonRoot<T>(files: ReadonlyMap<string, T>): Map<string, T> {
  const [first = ''] = files.keys();
  const root = first.slice(0, first.indexOf('/') + 1);
  if (!root || ![...files.keys()].every((path) => path.startsWith(root))) return new Map(files);
  return new Map([...files].map(([path, file]) => [path.slice(root.length), file]));
}

export const folderOf = (path: string) => path.slice(0, Math.max(0, path.lastIndexOf('/')));

/** Returns the path that a reference in this folder means. With "..", it matches no file. */
export const resolveRef = (folder: string, ref: string) =>
  `${folder}/${ref}`
    .split('/')
    .filter((segment) => segment && segment !== '.')
    .join('/');

/** Windows reserves these names for devices, with any extension. */
export const DEVICE_NAME = /^(con|prn|aux|nul|com\d|lpt\d)(\.|$)/i;

const safeSegment = (segment: string) =>
  segment
    .replace(/[^A-Za-z0-9._-]+/g, '_')
    .replace(/^\.+/, '')
    .replace(/\.+$/, '_')
    .replace(DEVICE_NAME, '_$&') || '_';

/** Maps paths to names that every system can store, and that differ even if case is ignored. */
export function buildSafePathMap(
  paths: Iterable<string>,
  reserved: readonly string[] = [],
): Map<string, string> {
  const folders = new Map([['', { names: new Map<string, string>(), taken: new Set(reserved) }]]);
  const safe = new Map<string, string>();
  for (const path of [...paths].sort()) {
    let folder = '';
    const segments = path.split('/').map((segment) => {
      const { names, taken } = folders.get(folder) ?? { names: new Map(), taken: new Set() };
      folders.set(folder, { names, taken });
      folder += `${segment}/`;
      const name = names.get(segment) ?? freeName(safeSegment(segment), taken);
      names.set(segment, name);
      taken.add(name.toLowerCase());
      return name;
    });
    safe.set(path, segments.join('/'));
  }
  return safe;
}

function freeName(name: string, taken: ReadonlySet<string>): string {
  let free = name;
  for (let n = 2; taken.has(free.toLowerCase()); n++) free = name.replace(/(?=\.)|$/, `-${n}`);
  return free;
}
