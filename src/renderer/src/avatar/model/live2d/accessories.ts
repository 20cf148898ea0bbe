import { isRecord, parseObjectText } from '#shared/json';
import type { StoredModel } from '../model';

/** A change of a model's parameter by an expression. */
interface Change {
  id: string;
  value: number;
  blend: 'Add' | 'Multiply' | 'Overwrite';
}

/** Returns the values of all parameters that the worn accessories change. */
export function accessoryValues(
  { manifest, files }: StoredModel,
  defaultOf: (id: string) => number,
): Map<string, number> {
  const values = new Map<string, number>();
  const { expressions, accessories = {} } = manifest;
  const worn = expressions.filter(({ name }) => Object.hasOwn(accessories, name));
  for (const { file } of worn) {
    const bytes = files.find(({ path }) => path === file)?.bytes;
    for (const { id, value, blend } of bytes ? changesOf(bytes) : []) {
      const before = values.get(id) ?? defaultOf(id);
      const after = { Add: before + value, Multiply: before * value, Overwrite: value };
      values.set(id, after[blend]);
    }
  }
  return values;
}

function changesOf(bytes: Uint8Array): Change[] {
  const parameters = parseObjectText(new TextDecoder().decode(bytes))?.Parameters;
  return (Array.isArray(parameters) ? parameters : []).filter(isRecord).flatMap((parameter) => {
    const { Id: id, Value: value, Blend } = parameter;
    if (typeof id !== 'string' || typeof value !== 'number' || !Number.isFinite(value)) return [];
    const blend = Blend === 'Multiply' || Blend === 'Overwrite' ? Blend : 'Add';
    return [{ id, value, blend }];
  });
}
