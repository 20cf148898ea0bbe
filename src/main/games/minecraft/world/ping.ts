import { connect } from 'node:net';

/** What a world tells of itself to whoever asks. */
export interface PingStatus {
  port: number;
  motd: string;
  versionName: string;
  protocol: number | null;
  /** Null where it announces no Forge. */
  forgeModCount: number | null;
}

/** The message of a ping that nobody has answered. */
export const LATE = 'LAN_PING_TIMEOUT';
const PING_TIMEOUT_MS = 700;
/** The game's own limit for a packet. */
const PACKET_MAX = 2 ** 21;
const HOST = '127.0.0.1';

/** Asks a port of this computer whether it is a Minecraft world; rejects where it isn't one. */
export async function pingWorld(port: number, timeoutMs = PING_TIMEOUT_MS): Promise<PingStatus> {
  const socket = connect(port, HOST);
  const late = setTimeout(() => socket.destroy(new Error(LATE)), timeoutMs);
  try {
    socket.write(question(port));
    let answer: Buffer = Buffer.alloc(0);
    for await (const chunk of socket) {
      answer = Buffer.concat([answer, chunk]);
      const text = statusText(answer);
      if (text !== null) return { port, ...readStatus(JSON.parse(text)) };
    }
    throw new Error('not minecraft');
  } finally {
    clearTimeout(late);
    socket.destroy();
  }
}

/** A greeting that leads to the status, and the request for it. */
function question(port: number): Buffer {
  const host = Buffer.from(HOST);
  const portBytes = Buffer.alloc(2);
  portBytes.writeUInt16BE(port);
  const anyVersion = varInt(0);
  const toStatus = varInt(1);
  return Buffer.concat([
    packet(varInt(0), anyVersion, varInt(host.length), host, portBytes, toStatus),
    packet(varInt(0)),
  ]);
}

function packet(...parts: Buffer[]): Buffer {
  const body = Buffer.concat(parts);
  return Buffer.concat([varInt(body.length), body]);
}

/** The protocol's numbers take seven bits of each byte, the lowest first. */
function varInt(value: number): Buffer {
  const bytes: number[] = [];
  let rest = value;
  for (; rest > 0x7f; rest >>>= 7) bytes.push((rest & 0x7f) | 0x80);
  return Buffer.from([...bytes, rest]);
}

/** Null while the number isn't whole. */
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

/** The status in the answer's first packet; null while that isn't whole. */
function statusText(answer: Buffer): string | null {
  const length = readVarInt(answer, 0);
  if (!length) return null;
  if (length.value > PACKET_MAX) throw new Error('not minecraft');
  const body = answer.subarray(length.end, length.end + length.value);
  // Whoever speaks otherwise has given itself away by now.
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

/** The game writes texts plainly, or in pieces with their colours. */
function textOf(description: unknown): string {
  if (typeof description === 'string') return description;
  const { text, extra } = Object(description) as { text?: unknown; extra?: unknown };
  const rest = Array.isArray(extra) ? extra.map(textOf) : [];
  return [typeof text === 'string' ? text : '', ...rest].join('');
}
