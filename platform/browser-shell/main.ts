import { homedir } from 'node:os';
import { join } from 'node:path';

const paths = new Map<string, string>();

export const app = {
  getPath: (name: string) => paths.get(name) ?? join(homedir(), '.config', 'kez', name),
  setPath: (name: string, path: string) => void paths.set(name, path),
  getVersion: () => '0.1.0',
  isPackaged: false,
};
