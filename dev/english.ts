import { join, relative } from 'node:path';
import type { CallExpression, Node, SourceFile } from 'typescript/ast';
import { isCallExpression } from 'typescript/ast/is';
import { API, type Checker } from 'typescript/sync';
import { COLOUR_NAMES, paletteWords } from '#shared/rooms/colourWords';
import { slotLabel } from '#shared/rooms/description';
import { ROOM_PRESET_IDS } from '#shared/rooms/names';
import { swatchesFor } from '#shared/rooms/palette';
import { packPatterns, slotEntries } from '#shared/rooms/resolve';
import { readPack } from '../art/rooms/preview';

// Prints every English text that the program can ask its dictionaries for, one JSON string a line.

const root = join(import.meta.dirname, '..');
const folders = ['src/shared', 'src/main', 'src/renderer'].map((folder) => join(root, folder));

const texts = new Set<string>();
const unmarked: string[] = [];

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

// What rooms are furnished with is called as the packs and their patterns say.
for (const id of ROOM_PRESET_IDS) {
  const manifest = readPack(id);
  for (const { name } of [...manifest.components, ...packPatterns(manifest)]) texts.add(name);
  for (const { adjective } of packPatterns(manifest)) texts.add(adjective);
  for (const { word } of manifest.components.flatMap((piece) => paletteWords(swatchesFor(piece)))) {
    texts.add(word);
  }
  texts.add(manifest.place);
  for (const [slot] of slotEntries(manifest)) texts.add(slotLabel(manifest, slot));
}

for (const name of COLOUR_NAMES) texts.add(name);

for (const text of texts) console.log(JSON.stringify(text));
if (unmarked.length) {
  console.error(`No msg('…') marks the texts that reach the translator here:`);
  console.error(unmarked.join('\n'));
  process.exitCode = 1;
}

function collect(file: SourceFile, checker: Checker): void {
  const calls = callsIn(file);
  const callees = checker.getTypeAtLocation(calls.map((call) => call.expression));
  for (const [i, call] of calls.entries()) {
    const [text] = call.arguments;
    const translates = callees[i]?.getAliasSymbol()?.name === 'Translate';
    if (!text || !(translates || call.expression.getText(file) === 'msg')) continue;
    // The type tells every text that a variable can hold, where it lists them.
    const type = checker.getTypeAtLocation(text);
    for (const one of type.isUnionType() ? type.getTypes() : [type]) {
      if (one.isStringLiteralType()) texts.add(one.value);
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
