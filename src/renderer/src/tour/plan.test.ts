import { expect, test } from 'vitest';
import { firstMomentButtons, firstMomentCompanion, planFirstMoment, visionBlocked } from './plan';

test.each([
  [{ lanOpen: true }, 'no', 'minecraft, chess, call'],
  [{ lanOpen: true }, 'yes', 'minecraft, backseat, chess, call'],
  [{ mcInstalled: true }, 'unknown', 'backseat, minecraft, chess, call'],
  [{ mcInstalled: true }, 'no', 'chess, minecraft, call'],
  [{}, 'no', 'chess, call'],
] as const)('with %o and a model that sees: %s, the offers are %s', (minecraft, vision, offers) => {
  const plan = planFirstMoment({ ...minecraft, backseatOk: !visionBlocked(vision) });
  expect(firstMomentButtons(plan).join(', ')).toBe(offers);
});

test('only the tour leads to a first chat, with the guide if there is no new companion', () => {
  expect(firstMomentCompanion({ tutorial: true, characterId: 'mira' }, 'juk')).toBe('mira');
  expect(firstMomentCompanion({ tutorial: true, characterId: null }, 'juk')).toBe('juk');
  expect(firstMomentCompanion({ tutorial: false, characterId: 'mira' }, 'juk')).toBeNull();
});
