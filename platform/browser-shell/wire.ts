import { createWire } from './page/wire';

export const wire = createWire({
  encode: (bytes) => Buffer.from(bytes.buffer, bytes.byteOffset, bytes.length).toString('base64'),
  decode: (text) => new Uint8Array(Buffer.from(text, 'base64')),
});
