import { join, relative } from 'node:path';
import { VOICES } from 'lorewright';
import type { CallExpression, Node, SourceFile } from 'typescript/ast';
import { isCallExpression } from 'typescript/ast/is';
import { API, type Checker } from 'typescript/sync';
import { COLOUR_NAMES, paletteWords } from '#shared/rooms/colourWords';
import { slotLabel } from '#shared/rooms/description';
import { ROOM_PRESET_IDS } from '#shared/rooms/names';
import { swatchesFor } from '#shared/rooms/palette';
import { packPatterns, slotEntries } from '#shared/rooms/resolve';
import { readPack } from '../../art/rooms/preview';

const root = join(import.meta.dirname, '../..');
const folders = ['src/shared', 'src/main', 'src/bot', 'src/renderer'].map((folder) =>
  join(root, folder),
);

/** Every English text that needs a translation, with the files that use it. */
export const texts = new Map<string, Set<string>>();
/** Texts that are passed to the translator without a type that lists them. */
export const unmarked: string[] = [];

const note = (text: string, from: string) => {
  const files = texts.get(text) ?? new Set();
  texts.set(text, files.add(from));
};

const api = new API({ cwd: root });
const configs = folders.map((folder) => join(folder, 'tsconfig.json'));
const snapshot = api.createSnapshot({ openProjects: configs });
for (const [i, config] of configs.entries()) {
  const project = snapshot.getConfiguredProject(config);
  if (!project) throw new Error(`${config} doesn't open`);
  for (const name of project.program.getSourceFileNames()) {
    if (!name.startsWith(`${folders[i]}/`) || /\.test\.tsx?$/.test(name)) continue;
    const file = project.program.getSourceFile(name);
    if (file) collect(file, project.checker);
  }
}
api.close();

// The names of furniture and patterns, from the packs of the rooms.
for (const id of ROOM_PRESET_IDS) {
  const manifest = readPack(id);
  const from = `rooms/${id}`;
  for (const { name } of [...manifest.components, ...packPatterns(manifest)]) note(name, from);
  for (const { adjective } of packPatterns(manifest)) note(adjective, from);
  for (const { word } of manifest.components.flatMap((piece) => paletteWords(swatchesFor(piece)))) {
    note(word, from);
  }
  note(manifest.place, from);
  for (const [slot] of slotEntries(manifest)) note(slotLabel(manifest, slot), from);
}

for (const name of COLOUR_NAMES) note(name, 'rooms');

for (const { vibe } of VOICES) note(vibe, 'lorewright/voices.ts');

function collect(file: SourceFile, checker: Checker): void {
  const calls = callsIn(file);
  const callees = checker.getTypeAtLocation(calls.map((call) => call.expression));
  for (const [i, call] of calls.entries()) {
    const [text] = call.arguments;
    const translates = callees[i]?.getAliasSymbol()?.name === 'Translate';
    if (!text || !(translates || call.expression.getText(file) === 'msg')) continue;
    // The type of a variable lists its possible texts.
    const type = checker.getTypeAtLocation(text);
    for (const one of type.isUnionType() ? type.getTypes() : [type]) {
      if (one.isStringLiteralType()) note(one.value, relative(root, file.fileName));
      else if (!one.getProperty('marked')) unmarked.push(place(text, file));
    }
  }
}

function callsIn(node: Node): CallExpression[] {
  const calls = isCallExpression(node) ? [node] : [];
  node.forEachChild((child) => {
    calls.push(...callsIn(child));
  });
  return calls;
}

function place(node: Node, file: SourceFile): string {
  const { line } = file.getLineAndCharacterOfPosition(node.getStart(file));
  return `${relative(root, file.fileName)}:${line + 1}: ${node.getText(file)}`;
}
