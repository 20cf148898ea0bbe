import { expect, test } from 'vitest';
import { t } from '../i18n/lang';
import { kindLineOf } from './kindLine';

test.each([
  ['Mira, a ski-lift attendant.', 'A ski-lift attendant'],
  ['Mira，夜里弹琴的人。', '夜里弹琴的人'],
  ['Mira、夜に弾く人。', '夜に弾く人'],
  ['Miraculous and kind', 'Miraculous and kind'],
  ['', 'Companion'],
])('says who the companion is, from the description "%s"', (description, kind) => {
  expect(kindLineOf({ name: 'Mira', description }, t)).toBe(kind);
});
