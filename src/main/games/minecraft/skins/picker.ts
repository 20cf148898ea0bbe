import { readFile } from 'node:fs/promises';
import { dialog } from 'electron';
import { CodedError } from '#shared/codedError';
import type { PickedSkin } from '#shared/minecraft/skin';
import { checkSkinPng } from '../../../companions/skins/store';
import { sha256Of } from '../../../service/sha256';
import { windowNamed } from '../../../windows/named';

const invalid = (why: string) => new CodedError('SKIN_FILE_INVALID', why);

/** Has the user choose a skin; null when they don't. Nothing is stored yet. */
export async function openSkinPicker(): Promise<PickedSkin | null> {
  const window = windowNamed('main');
  const options = {
    title: 'Choose a 64x64 Minecraft skin PNG',
    properties: ['openFile' as const],
    filters: [{ name: 'PNG Images', extensions: ['png'] }],
  };
  const { canceled, filePaths } = await (window
    ? dialog.showOpenDialog(window, options)
    : dialog.showOpenDialog(options));
  const [path] = filePaths;
  if (canceled || !path) return null;
  const png = await readFile(path).catch((error) => {
    throw invalid(`could not read selected file: ${error.message}`);
  });
  try {
    checkSkinPng(png);
  } catch (error) {
    throw invalid((error as Error).message);
  }
  return { pngBase64: png.toString('base64'), sha256: sha256Of(png) };
}
