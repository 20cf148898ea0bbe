import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { THEMES } from '#shared/themes';

const page = readFileSync('src/renderer/src/components/theme.css', 'utf8');
const updateWindow = readFileSync('resources/update-progress/update-progress.ps1', 'utf8');

test.each(Object.entries(THEMES))('%s has colours in the window and in updates', (name, scheme) => {
  expect(page).toMatch(new RegExp(`\\[data-theme="${name}"\\] \\{\\s+color-scheme: ${scheme};`));
  expect(updateWindow).toMatch(new RegExp(`^ +${name} += @\\{`, 'm'));
});
