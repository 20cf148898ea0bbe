import { basename } from 'node:path/posix';
import { isRecord, parseObjectText } from '#shared/json';
import { mapEmotions } from './emotions';
import type { Model, ModelParts } from './modelParts';
import { EXPRESSION, folderOf } from './modelPaths';

const SETTINGS = /\.model3\.json$/i;

/** Fields of the settings that name one file each. */
const SINGLE_REFS = ['Moc', 'Physics', 'Pose', 'DisplayInfo', 'UserData'];

interface Settings extends Record<string, unknown> {
  FileReferences: Record<string, unknown>;
}

export function readLive2d(parts: ModelParts): Model | undefined {
  const found = findSettings(parts);
  if (!found) return undefined;
  const { entry, settings } = found;
  const refs = settings.FileReferences;
  if (!parts.find(entry, refs.Moc)) {
    throw new Error(`model references missing moc3 file: ${refs.Moc}`);
  }
  checkTextures(parts, entry, refs.Textures);

  const { safe, fromEntry, follow, withEntry } = parts.rename(entry);
  const expressions = findExpressions(parts, entry, refs.Expressions);
  for (const key of SINGLE_REFS) if (key in refs) refs[key] = follow(refs[key]);
  if (Array.isArray(refs.Textures)) refs.Textures = refs.Textures.map(follow);
  for (const motion of motionsOf(refs.Motions)) {
    for (const key of ['File', 'Sound']) if (key in motion) motion[key] = follow(motion[key]);
  }
  refs.Expressions = expressions.map(({ name, path }) => ({ Name: name, File: fromEntry(path) }));
  settings.Groups = withEyeBlink(settings.Groups);

  return {
    name: basename(entry).replace(SETTINGS, ''),
    entry: safe(entry),
    expressions: expressions.map(({ name, path }) => ({ name, file: safe(path) })),
    emotions: mapEmotions(expressions.map(({ name }) => name)),
    files: withEntry(settings),
  };
}

function findSettings({ files }: ModelParts): { entry: string; settings: Settings } | undefined {
  for (const [entry, bytes] of files) {
    if (!SETTINGS.test(entry)) continue;
    const settings = parseObjectText(new TextDecoder().decode(bytes));
    const refs = settings?.FileReferences;
    if (isRecord(refs) && refs.Moc) return { entry, settings: settings as Settings };
  }
  return undefined;
}

function checkTextures(parts: ModelParts, entry: string, textures: unknown): void {
  if (textures === undefined) return;
  if (!Array.isArray(textures)) throw new Error('model Textures is not a list');
  for (const texture of textures) {
    parts.requirePicture(entry, texture, {
      missing: 'model references missing texture',
      other: 'model texture is not a PNG, JPEG or WebP',
    });
  }
}

/** Returns the expressions that the settings list, and others from the same folder. */
function findExpressions(parts: ModelParts, entry: string, listed: unknown) {
  const expressions = (Array.isArray(listed) ? listed : []).filter(isRecord).flatMap((item) => {
    const path = parts.find(entry, item.File);
    return path === undefined ? [] : [{ name: String(item.Name || item.File), path }];
  });
  const known = new Set(expressions.map(({ path }) => path));
  const folder = folderOf(entry);
  for (const path of parts.files.keys()) {
    const isBeside = !folder || path.startsWith(`${folder}/`);
    if (!EXPRESSION.test(path) || !isBeside || known.has(path)) continue;
    expressions.push({ name: basename(path).replace(EXPRESSION, ''), path });
  }
  return withOwnNames(expressions);
}

/** Numbers expressions of the same name, since each is switched by its name. */
function withOwnNames<T extends { name: string }>(expressions: readonly T[]): T[] {
  const taken = new Set<string>();
  return expressions.map((expression) => {
    let { name } = expression;
    for (let n = 2; taken.has(name); n++) name = `${expression.name} ${n}`;
    taken.add(name);
    return { ...expression, name };
  });
}

const motionsOf = (motions: unknown) =>
  Object.values(isRecord(motions) ? motions : {})
    .flatMap((group) => (Array.isArray(group) ? group : []))
    .filter(isRecord);

function withEyeBlink(groups: unknown): unknown[] {
  const all = Array.isArray(groups) ? groups : [];
  const hasEyeBlink = all.some((it) => it?.Target === 'Parameter' && it.Name === 'EyeBlink');
  if (hasEyeBlink) return all;
  const Ids = ['ParamEyeLOpen', 'ParamEyeROpen'];
  return [...all, { Target: 'Parameter', Name: 'EyeBlink', Ids }];
}
