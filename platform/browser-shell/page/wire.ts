/** Converts bytes to text and back, which differs between the browser and Node. */
interface Base64 {
  encode(bytes: Uint8Array): string;
  decode(text: string): Uint8Array<ArrayBuffer>;
}

export interface Wire {
  encode(value: unknown): unknown;
  decode(value: unknown): unknown;
}

/**
 * Writes values as JSON, and reads them back as a structured clone would copy them. Also runs in
 * pages, so it can't use anything from outside.
 */
export function createWire(base64: Base64): Wire {
  const kindOf = (value: unknown): string => Object.prototype.toString.call(value).slice(8, -1);
  const record = (value: object, convert: (member: unknown) => unknown) =>
    Object.fromEntries(Object.entries(value).map(([key, member]) => [key, convert(member)]));
  const tagged = (kind: string, value?: unknown) => ({ $: kind, value });

  function encode(value: unknown): unknown {
    switch (typeof value) {
      case 'string':
      case 'boolean':
        return value;
      case 'number':
        return Number.isFinite(value) && !Object.is(value, -0)
          ? value
          : tagged('number', Object.is(value, -0) ? '-0' : String(value));
      case 'undefined':
        return tagged('undefined');
      case 'bigint':
        return tagged('bigint', String(value));
      case 'object':
        return value === null ? null : encodeObject(value);
      default:
        throw new Error('An object could not be cloned.');
    }
  }

  function encodeObject(value: object): unknown {
    if (Array.isArray(value)) return value.map(encode);
    if (ArrayBuffer.isView(value)) {
      const bytes = new Uint8Array(value.buffer, value.byteOffset, value.byteLength);
      return tagged(kindOf(value), base64.encode(bytes));
    }
    switch (kindOf(value)) {
      case 'ArrayBuffer':
        return tagged('ArrayBuffer', base64.encode(new Uint8Array(value as ArrayBuffer)));
      case 'Date':
        return tagged('Date', Number(value));
      case 'Map':
      case 'Set':
        return tagged(kindOf(value), [...(value as Iterable<unknown>)].map(encode));
      case 'RegExp':
        return tagged('RegExp', [(value as RegExp).source, (value as RegExp).flags]);
      case 'Error':
        return tagged('Error', [(value as Error).name, (value as Error).message]);
      case 'Promise':
      case 'WeakMap':
      case 'WeakSet':
        throw new Error('An object could not be cloned.');
      default:
        return '$' in value ? tagged('object', record(value, encode)) : record(value, encode);
    }
  }

  function decode(value: unknown): unknown {
    if (typeof value !== 'object' || value === null) return value;
    if (Array.isArray(value)) return value.map(decode);
    if (!('$' in value)) return record(value, decode);
    return revive(value as unknown as { $: string; value: unknown });
  }

  function revive({ $: kind, value }: { $: string; value: unknown }): unknown {
    switch (kind) {
      case 'undefined':
        return undefined;
      case 'number':
        return Number(value);
      case 'bigint':
        return BigInt(value as string);
      case 'object':
        return record(value as object, decode);
      case 'Date':
        return new Date(value as number);
      case 'Map':
        return new Map(decode(value) as [unknown, unknown][]);
      case 'Set':
        return new Set(decode(value) as unknown[]);
      case 'RegExp':
        return new RegExp(...(value as [string, string]));
      case 'Error': {
        const [name, message] = value as [string, string];
        return Object.defineProperty(new Error(message), 'name', { value: name });
      }
      case 'ArrayBuffer':
        return base64.decode(value as string).buffer;
      default:
        return view(kind, base64.decode(value as string).buffer);
    }
  }

  function view(kind: string, buffer: ArrayBuffer): unknown {
    const types = globalThis as unknown as Record<string, new (buffer: ArrayBuffer) => unknown>;
    const View = /(Array|DataView)$/.test(kind) ? types[kind] : undefined;
    if (!View) throw new Error('An object could not be cloned.');
    return new View(buffer);
  }

  return { encode, decode };
}
