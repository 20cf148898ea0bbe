import { strToU8, type ZipOptions, type Zippable, zipSync } from 'fflate';

/** Returns the header of a picture: the program reads no more of it. */
export function testPng({ side = 8, animated = false } = {}): Uint8Array {
  const chunk = (type: string, data: Buffer) => {
    const length = Buffer.alloc(4);
    length.writeUInt32BE(data.length);
    return Buffer.concat([length, Buffer.from(type), data, Buffer.alloc(4)]);
  };
  const header = Buffer.alloc(13);
  header.writeUInt32BE(side, 0);
  header.writeUInt32BE(side, 4);
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header),
    ...(animated ? [chunk('acTL', Buffer.alloc(8))] : []),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

export type TestFiles = Record<string, Uint8Array | string | object>;

/** Returns an archive of these files. Objects become JSON. */
export const zipOf = (files: TestFiles, options: ZipOptions = {}): Uint8Array =>
  zipSync(
    Object.fromEntries(
      Object.entries(files).map(([path, content]): [string, Zippable[string]] => {
        if (content instanceof Uint8Array) return [path, content];
        return [path, strToU8(typeof content === 'string' ? content : JSON.stringify(content))];
      }),
    ),
    options,
  );

export const live2dFiles = (refs: object = {}): TestFiles => ({
  'Mira/Mira 1.model3.json': {
    Version: 3,
    FileReferences: { Moc: 'mira.moc3', Textures: ['tex/a b.png', 'tex/A_b.png'], ...refs },
  },
  'Mira/mira.moc3': 'moc',
  'Mira/tex/a b.png': testPng({ side: 8 }),
  'Mira/tex/A_b.png': testPng({ side: 16 }),
  'Mira/faces/笑.exp3.json': {},
  'Mira/faces/cat ears.exp3.json': {},
});
