import { expect, test } from 'vitest';
import { missingPrefQuestions, UserPreferencesPatchSchema } from './preferences';

test('asks only the questions that were never answered', () => {
  expect(missingPrefQuestions(null)).toEqual([
    'companion_age_range',
    'companion_dynamics',
    'art_style',
  ]);
  expect(missingPrefQuestions({ companion_dynamics: [] })).toEqual([
    'companion_age_range',
    'art_style',
  ]);
});

test('accepts some of the answers, and ignores the time of completion', () => {
  expect(UserPreferencesPatchSchema.parse({ art_style: null, completed_at: 'now' })).toEqual({
    art_style: null,
  });
});
