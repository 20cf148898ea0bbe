import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { labelTranslator } from './labelTranslator';
import { currentOptionsNote, guidePage } from './programFacts';

const pages = join(import.meta.dirname, '../../renderer/src');
const read = (file: string) => readFileSync(join(pages, file), 'utf8');

test('the guide quotes only texts that exist in the window', () => {
  const files = readdirSync(pages, { recursive: true, encoding: 'utf8' });
  const screens = files.filter((file) => file.endsWith('.tsx')).map(read);
  const page = guidePage([], { hasRooms: true, hasGames: true });
  const quoted = [...page.matchAll(/"([^"]+)"/g)].map(([, text]) => text);
  expect(quoted).toContain('Home');
  const isShown = (text?: string) =>
    screens.some((screen) => screen.includes(`t('${text}')`) || screen.includes(`msg('${text}')`));
  expect(quoted.filter((text) => !isShown(text))).toEqual([]);
});

test('a companion knows which other companion sees the screen', () => {
  const note = currentOptionsNote({ hasRoom: false, onCall: true, screenWatcher: 'Juk' });
  expect(note).toContain("showing their screen to Juk, and you can't see it");
  expect(note).not.toContain('Share screen');
});

test('the prompt names buttons in the user’s language', async () => {
  const note = currentOptionsNote({ hasRoom: false, canMoveIn: true, onCall: true });
  expect((await labelTranslator('en'))(note)).toBe(note);
  expect((await labelTranslator('es'))(note)).toContain('with "Compartir pantalla"');
});
