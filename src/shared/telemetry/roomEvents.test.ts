import { expect, test } from 'vitest';
import { roomEventProps } from './roomEvents';

test.each([
  [
    'kezlink_entry',
    { character_id: 'Ann', folder: '/home/ann' },
    { character_id: null, source: 'button', action: 'sheet' },
  ],
  [
    'kezlink_intro_link',
    { line_3_ms: 4_000_000, line_10_ms: 5, slowest_ms: 7 },
    { outcome: 'abandoned', trigger: 'first_link', reduced_motion: false, line_3_ms: 1_800_000 },
  ],
  [
    'kezlink_tour',
    { offer_n: '12', snoozed: 'no' },
    { action: 'offered', audience: 'existing', offer_n: 9 },
  ],
  ['kezlink_tour', { offer_n: -1 }, { action: 'offered', audience: 'existing' }],
  [
    'kezlink_lighting',
    { brightness: 23, dim: 85, warmth: -25 },
    {
      character_id: null,
      surface: 'app',
      brightness: 20,
      dim: 90,
      warmth: -20,
      character: false,
      reset: false,
    },
  ],
  [
    'kezlink_widget',
    { changed: 'size,own words,color', widgets: 250 },
    {
      character_id: null,
      action: 'edited',
      kind: 'clock',
      surface: 'app',
      changed: 'color,size',
      widgets: 99,
    },
  ],
  [
    'kezlink_setup_step',
    { step: 'colours', enabled: true },
    { character_id: null, step: 'colours', action: 'shown', resumed: false },
  ],
  [
    'kezlink_setup_step',
    { step: 'login', enabled: true },
    { character_id: null, step: 'login', action: 'shown', resumed: false, enabled: true },
  ],
])('%s reports only allowed values of %j', (event, props, said) => {
  expect(roomEventProps(event, props)).toEqual(said);
});

test('an unknown event has no properties', () => {
  expect(roomEventProps('kezlink_unknown', {})).toBeNull();
  expect(roomEventProps('constructor', {})).toBeNull();
});
