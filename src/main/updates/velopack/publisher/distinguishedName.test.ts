import { expect, test } from 'vitest';
import { parseDn, publisherMatches } from './distinguishedName';

test.each([
  ['CN=Kez, O=Kez GmbH, C=DE', { CN: 'Kez', O: 'Kez GmbH', C: 'DE' }],
  ['CN="Kez, Inc.", C=US', { CN: 'Kez, Inc.', C: 'US' }],
  ['CN=Kez\\, Inc.;C=US', { CN: 'Kez, Inc.', C: 'US' }],
  ['CN=K\\65z + OU = a  b , C = " x "', { CN: 'Kez', OU: 'a  b', C: ' x ' }],
  ['CN="ООО ""Кез"", Тверь", C=RU', { CN: 'ООО "Кез", Тверь', C: 'RU' }],
  ['CN=a=b, nothing, CN=last', { CN: 'last' }],
  ['CN="never closed, C=US', { CN: 'never closed, C=US' }],
  ['Kez', {}],
])('parses the name %s', (text, attributes) => {
  expect(Object.fromEntries(parseDn(text))).toEqual(attributes);
});

const SUBJECT = 'CN="Kez, Inc.", O="Kez, Inc.", L=Berlin, C=DE';

test.each([
  ['CN="A=B, Inc.", C=US', 'A=B, Inc.'],
  ['CN="Kez GmbH ", C=DE', 'Kez GmbH '],
])('the certificate of %s names the publisher %j', (subject, name) => {
  expect(publisherMatches(subject, name)).toBe(true);
});

test.each([
  ['CN=Kez\\, Inc., C=DE', true],
  ['Kez, Inc.', true],
  ['CN=Kez\\, Inc., C=de', false],
  ['CN=Kez\\, Inc., S=Berlin', false],
  ['Kez', false],
  [' ', false],
])('the publisher %j signed it: %s', (publisher, matches) => {
  expect(publisherMatches(SUBJECT, publisher)).toBe(matches);
});
