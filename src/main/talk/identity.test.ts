import { expect, test } from 'vitest';
import { renderIdentity } from './identity';

test.each([
  'You are Seraphina, sunny and loud.',
  'You are Seraphina. Your sister is called Sunny.',
])('after a new name, a companion is told about the old one in "%s"', (expanded) => {
  const persona = { name: 'Sunny', expanded };
  const prompt = renderIdentity({ persona, playerName: '', language: 'en', adopted: false });
  expect(prompt).toContain('Your name is Sunny. If your description calls you by another name');
});
