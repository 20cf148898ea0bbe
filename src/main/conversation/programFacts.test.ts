import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { guidePage } from './programFacts';

test('every text of the window that the guide quotes is there', () => {
  const pages = join(import.meta.dirname, '../../renderer/src');
  const files = readdirSync(pages, { recursive: true, encoding: 'utf8' });
  const screens = files
    .filter((file) => file.endsWith('.tsx'))
    .map((file) => readFileSync(join(pages, file), 'utf8'))
    .join('\n');
  const quoted = [...guidePage(['Mira']).matchAll(/"([^"]+)"/g)].map(([, text]) => text);
  expect(quoted).toContain('Home');
  expect(quoted.filter((text) => !screens.includes(`t('${text}')`))).toEqual([]);
});
