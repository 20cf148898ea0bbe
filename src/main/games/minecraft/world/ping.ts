import { connect } from 'node:net';

/** A world's answer to a ping. */
export interface PingStatus {
  port: number;
  motd: string;
  versionName: string;
  protocol: number | null;
  /** `null` for a world without Forge. */
  forgeModCount: number | null;
}

/** The error message of a ping without an answer. */
export const LATE = 'LAN_PING_TIMEOUT';
const PING_TIMEOUT_MS = 700;
/** The game's limit for a packet. */
const PACKET_MAX = 2 ** 21;
const HOST = '127.0.0.1';

/** Pings a port of this computer. Rejects if no Minecraft world answers. */
export async function pingWorld(port: number, timeoutMs = PING_TIMEOUT_MS): Promise<PingStatus> {
  const socket = connect(port, HOST);
  const timeout = setTimeout(() => socket.destroy(new Error(LATE)), timeoutMs);
  try {
    socket.write(statusRequest(port));
    let answer: Buffer = Buffer.alloc(0);
    for await (const chunk of socket) {
      answer = Buffer.concat([answer, chunk]);
      const text = statusText(answer);
      if (text !== null) return { port, ...readStatus(JSON.parse(text)) };
    }
    throw new Error('not minecraft');
  } finally {
    clearTimeout(timeout);
    socket.destroy();
  }
}

/** Builds a handshake and a status request. */
function statusRequest(port: number): Buffer {
  const host = Buffer.from(HOST);
  const portBytes = Buffer.alloc(2);
  portBytes.writeUInt16BE(port);
  const anyVersion = varInt(0);
  const statusIntent = varInt(1);
  return Buffer.concat([
    packet(varInt(0), anyVersion, varInt(host.length), host, portBytes, statusIntent),
    packet(varInt(0)),
  ]);
}

function packet(...parts: Buffer[]): Buffer {
  const body = Buffer.concat(parts);
  return Buffer.concat([varInt(body.length), body]);
}

/** Encodes a number with seven bits in each byte, the lowest first. */
function varInt(value: number): Buffer {
  const bytes: number[] = [];
  let rest = value;
  for (; rest > 0x7f; rest >>>= 7) bytes.push((rest & 0x7f) | 0x80);
  return Buffer.from([...bytes, rest]);
}

/** Returns `null` while the number is incomplete. */
function readVarInt(buffer: Buffer, offset: number): { value: number; end: number } | null {
  let value = 0;
  for (let i = 0; i < 5; i++) {
    const byte = buffer[offset + i];
    if (byte === undefined) return null;
    value += (byte & 0x7f) * 2 ** (7 * i);
    if (byte < 0x80) return { value, end: offset + i + 1 };
  }
  throw new Error('not minecraft');
}

/** Returns the status in the first packet, or `null` while it is incomplete. */
function statusText(answer: Buffer): string | null {
  const length = readVarInt(answer, 0);
  if (!length) return null;
  if (length.value > PACKET_MAX) throw new Error('not minecraft');
  const body = answer.subarray(length.end, length.end + length.value);
  // Check the packet's id before the rest: other protocols fail here at once.
  const id = readVarInt(body, 0);
  if (id && id.value !== 0) throw new Error('not a status response');
  if (!id || body.length < length.value) return null;
  const size = readVarInt(body, id.end);
  return size && body.toString('utf8', size.end, size.end + size.value);
}

interface Status {
  version?: { name?: unknown; protocol?: unknown };
  description?: unknown;
  forgeData?: { mods?: unknown };
  modinfo?: { modList?: unknown };
}

function readStatus(answer: unknown): Omit<PingStatus, 'port'> {
  const { version, description, forgeData, modinfo } = Object(answer) as Status;
  if (!version && description == null) throw new Error('not minecraft');
  const mods = [forgeData?.mods, modinfo?.modList].find(Array.isArray);
  return {
    motd: textOf(description),
    versionName: typeof version?.name === 'string' ? version.name : '',
    protocol: typeof version?.protocol === 'number' ? version.protocol : null,
    forgeModCount: mods?.length ?? ((forgeData ?? modinfo) == null ? null : 0),
  };
}

/** Texts are plain strings, or objects with parts and colours. */
function textOf(description: unknown): string {
  if (typeof description === 'string') return description;
  const { text, extra } = Object(description) as { text?: unknown; extra?: unknown };
  const rest = Array.isArray(extra) ? extra.map(textOf) : [];
  return [typeof text === 'string' ? text : '', ...rest].join('');
}
