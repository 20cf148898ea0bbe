import { type TestFiles, testPng } from '../testModel';

/** Returns the files of a small face pack. `manifest` replaces fields of its manifest. */
export const packFiles = (manifest: object = {}): TestFiles => ({
  'facepack.json': {
    format: 'kez-facepack',
    version: 1,
    character: 'mia',
    canvas: [8, 8],
    expressions: { neutral: { poses: { c: { base: 'c/base.png' } } } },
    ...manifest,
  },
  'c/base.png': testPng(),
});
